import type { FormValues, Model } from '#framework';
import { ProfileFormView } from './ProfileFormView';

/** The form of a `RecordEditorPage`: its values are the edited ones. Triggers "form-edit" at every edit. */
export class RecordFormView<TModel extends Model = Model> extends ProfileFormView<TModel> {
  /** The names of the fields that the shopper has touched. */
  protected edited = new Set<string>();

  /** What was left alone says nothing: an empty field may stand for a value that it can't show. */
  onAfterGetFieldsValue(values: FormValues) {
    const changes = Object.entries(values).filter(([name, value]) => {
      return this.edited.has(name) && value !== String(this.model!.get(name) ?? '');
    });
    const { district, ...record } = Object.fromEntries(changes);
    // The record completes the name by the letters.
    return district === undefined ? record : { ...record, district, districtName: '' };
  }

  findFieldName(name: string) {
    return name === 'districtName' ? 'district' : name;
  }

  onInputChange(event: Event) {
    super.onInputChange(event);
    this.edited.add((event.target as HTMLInputElement).dataset.field!);
    this.trigger('form-edit');
  }
}
