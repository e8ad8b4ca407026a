import { __, type TextFieldOptions } from '#framework';
import { OneFieldForm } from './OneFieldForm';

/** Asks for one password in a dialog. */
export class PasswordForm extends OneFieldForm {
  constructor(options: Omit<TextFieldOptions, 'field'>) {
    super({ ...options, field: 'pwd', type: 'password' });
    this.field.input.ariaLabel = __('Password');
  }
}
