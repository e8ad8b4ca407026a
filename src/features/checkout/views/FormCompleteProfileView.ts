/*
 * Shows a form with the shopper's tax code and VAT number, filled with what the User model already
 * holds. Submitting runs both values through the two check functions at the end of the file. A
 * problem is stored on the model and announced there, and nothing else changes. Good values are
 * set on that same model before "complete" is triggered, so a listener can read them from the user
 * at once.
 */
import { html } from 'lit-html';
import { __, type FormValues, type FormViewOptions, type TextFieldOptions } from '#framework';
import { findErrors, isAlphanumeric } from '#shell';
import type { User } from '../../account/models/User';
import { ProfileFormView } from '../../profile';
import '../../../buttons/walletAction.css';

const fields: TextFieldOptions[] = [
  { field: 'taxCode', label: 'Codice fiscale', type: 'code', maxLength: 16, addClass: 'required' },
  { field: 'vatCode', label: 'Partita IVA', type: 'code', addClass: 'required' },
];

/** Asks a shopper for what a purchase by wallet needs. Triggers "complete" once they are known. */
export class FormCompleteProfileView extends ProfileFormView<User> {
  declare model: User;

  constructor(options: FormViewOptions<User>) {
    super(options);
    this.addTextFields(fields);
  }

  onRender(rendered: boolean) {
    if (rendered) return;
    const content = html`
      ${fields.map(({ field }) => this.draw(field))}
      <p>${__('Dati obbligatori.')}</p>
      <button class="wallet-action" aria-label="Continua"></button>`;
    this.renderTemplate(content);
    this.showValues(fields.map(({ field }) => field));
  }

  onSubmit({ taxCode, vatCode }: FormValues) {
    const errors = findErrors([
      ['taxCode', !taxCode && 'Il codice fiscale deve essere specificato!', findProblem(taxCode)],
      ['vatCode', vatCode && findVatProblem(vatCode)],
    ]);
    if (errors) {
      this.model.validationError = errors;
      // The "invalid" event carries the model and its errors, and returning here leaves the old
      // codes on the user.
      this.model.trigger('invalid', this.model, errors);
      return;
    }
    // An empty VAT number spreads nothing, so the one the user already has stays as it was.
    this.model.set({ taxCode: String(taxCode), ...(vatCode && { vatCode: String(vatCode) }) });
    this.trigger('complete');
  }
}

function findProblem(value: FormValues[string] | undefined) {
  // A missing value becomes the text "undefined", 9 characters long, and so fails the length check
  // like any other wrong length. Both 11 and 16 characters pass.
  const code = String(value);
  if (![11, 16].includes(code.length)) {
    return 'Il codice fiscale deve avere necessariamente 16 caratteri';
  }
  return !isAlphanumeric(code) && 'Il codice fiscale deve contenere solo caratteri alfanumerici';
}

function findVatProblem(value: string | true) {
  const code = String(value);
  if (code.length !== 11) return 'La partita IVA deve avere necessariamente 11 caratteri';
  return !isAlphanumeric(code) && 'La partita IVA deve contenere solo caratteri alfanumerici';
}
