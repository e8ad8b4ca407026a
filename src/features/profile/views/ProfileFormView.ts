import {
  __,
  type FieldError,
  type FieldView,
  FormView,
  type FormViewOptions,
  type Model,
  pubsub,
  TextField,
  type TextFieldOptions,
} from '#framework';

/** A form that always says why it can't be saved: at a field, or in a notice where it has none. */
export class ProfileFormView<TModel extends Model = Model> extends FormView<TModel> {
  constructor(options: FormViewOptions<TModel>) {
    super({ scrollPan: 150, ...options });
  }

  addClass() {
    return 'profile-form';
  }

  /** Hook: the field that shows the messages about a value. */
  findFieldName(name: string) {
    return name;
  }

  /** Makes these fields, with their labels in the shopper's language. */
  protected addTextFields(fields: TextFieldOptions[], Field = TextField) {
    for (const options of fields) {
      const label = __(options.label as string);
      this.addSubView(options.field, new Field({ ...options, label, invalid: true }));
    }
  }

  protected draw(field: string) {
    return this.getSubView<FieldView>(field)!.render().el;
  }

  /** Writes what the record says into its text fields: by default what has just changed. */
  protected showValues(names = Object.keys(this.model!.changed)) {
    for (const name of names) {
      const view = this.getSubView(name);
      const value = this.model!.get(name) ?? '';
      if (view instanceof TextField) view.setValue(String(value), { silent: true });
    }
  }

  onInvalid(model: Model) {
    const errors: FieldError[] = [model.validationError ?? []].flat();
    const named = errors.map(error => ({ ...error, field: this.findFieldName(error.field) }));
    for (const { field } of named) this.revealField(field);
    super.onInvalid({ validationError: named } as Model);
    const homeless = named.find(({ field }) => this.findField(field).length === 0);
    if (homeless) pubsub.trigger('error', homeless.message);
  }

  /** What the shopper has told before is hidden until it turns out to be wrong. */
  private revealField(name: string) {
    for (const input of this.findField(name)) {
      input.closest('.ui-input[hidden]')?.removeAttribute('hidden');
    }
  }
}
