import { __, askForAnswer, type FormView, type Model, pubsub } from '#framework';
import { whileBusy } from '#shell';
import { EditorPage } from './EditorPage';

/** Saves the record with what its form has changed, and closes. */
export abstract class RecordEditorPage<TModel extends Model = Model> extends EditorPage<TModel> {
  /** Something was typed that the server doesn't have yet. */
  private isUnsaved = false;

  async onSave() {
    const { model } = this;
    this.closeKeyboard();
    const changes = this.getSubView<FormView>('form')!.getFieldsValue();
    this.isUnsaved ||= Object.keys(changes).length > 0;
    model.set(changes);
    if (!model.isValid({ sendAnalytics: true })) return;
    const loss = __('le modifiche non sono state salvate');
    if (this.isUnsaved && !(await whileBusy(this.send(), { loss }))) return;
    this.close();
  }

  protected async send() {
    const answer = await askForAnswer<object>(handlers => this.model.save(null, handlers));
    await this.onSaved(answer);
    return true;
  }

  /** The server has what the form says. */
  protected async onSaved(answer: object) {
    await this.takeOver();
    pubsub.trigger('notify', answer);
  }
}
