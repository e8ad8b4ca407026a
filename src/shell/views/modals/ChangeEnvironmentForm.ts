import { __, type FormValues, FormView, TextField } from '../../../framework';

/** Asks for the code that opens the list of environments. Triggers "submit" with its values. */
export class ChangeEnvironmentForm extends FormView {
  readonly field = new TextField({
    field: 'pwd',
    fieldId: 'pwd',
    type: 'password',
    autocomplete: 'off',
    invalid: true,
  });

  onRender(rendered: boolean) {
    if (rendered) return;
    this.addSubView('pwd', this.field);
    this.field.input.ariaLabel = __('Password');
    this.el.append(this.field.el);
    this.field.render().focus(800); // once the dialog has come up
  }

  onSubmit(values: FormValues) {
    this.trigger('submit', values);
  }

  showError() {
    this.invalidateField('pwd', __('Password non valida'));
  }
}
