import { type FormValues, FormView, TextField, type TextFieldOptions } from '#framework';

/** Asks for one thing in a dialog. Triggers "submit" with its values. */
export class OneFieldForm extends FormView {
  readonly field: TextField;

  constructor(options: TextFieldOptions) {
    super();
    this.field = new TextField({ ...options, invalid: true });
  }

  onRender(rendered: boolean) {
    if (rendered) return;
    this.addSubView('field', this.field);
    this.el.append(this.field.el);
    this.field.render().focus(800); // once the dialog has come up
  }

  onSubmit(values: FormValues) {
    this.trigger('submit', values);
  }

  showError(message: string) {
    this.invalidateField(this.field.options.field, message);
  }
}
