import {
  __,
  type FormValues,
  FormView,
  TextField,
  type TextFieldOptions,
} from '../../../framework';

/** Asks for one password in a dialog. Triggers "submit" with its values. */
export class PasswordForm extends FormView {
  readonly field: TextField;

  constructor(options: Omit<TextFieldOptions, 'field'>) {
    super();
    this.field = new TextField({ ...options, field: 'pwd', type: 'password', invalid: true });
  }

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

  showError(message: string) {
    this.invalidateField('pwd', message);
  }
}
