/*
 * Describes the fields of the express checkout's forms as plain data: shipping, billing, sign-in
 * and sign-up. Each entry joins the name of a value to its label and to hints for keyboard and
 * autofill. The names carry their form as a prefix, so that shippingTown and billingTown can stand
 * side by side.
 */
import type { TextFieldOptions } from '#framework';

/**
 * A class name that marks a field. It checks nothing by itself.
 */
const required = 'required';
/**
 * Spread into an entry, it locks the field and still marks it as required.
 */
const fixed = { disabled: true, addClass: required };

/** What PayPal has told stands fixed; the rest of the address the shopper completes. */
export const shippingFields: TextFieldOptions[] = [
  { field: 'shippingFirstName', label: 'Nome', ...fixed },
  { field: 'shippingLastName', label: 'Cognome', ...fixed },
  { field: 'shippingEmail', label: 'E-mail', ...fixed },
  { field: 'shippingTaxCode', label: 'Codice fiscale', type: 'code', addClass: required },
  { field: 'shippingTown', label: 'Città', ...fixed },
  { field: 'shippingStreetName', label: 'Indirizzo', ...fixed },
  { field: 'shippingPostalCode', label: 'CAP', ...fixed },
  { field: 'shippingPhone', label: 'Telefono', type: 'tel', addClass: required },
];

/**
 * Nothing is locked here. VAT code, PEC address and recipient code go without the mark. The postal
 * code is typed as "tel" and not as a number, which keeps leading zeros as in 00184.
 */
export const billingFields: TextFieldOptions[] = [
  {
    field: 'billingCompanyName',
    label: 'Nome e cognome o Ragione Sociale',
    autocomplete: 'organization',
    addClass: required,
  },
  { field: 'billingVatCode', label: 'Partita IVA', type: 'code', maxLength: 13 },
  { field: 'billingTaxCode', label: 'Codice Fiscale', type: 'code', addClass: required },
  { field: 'billingEmailPec', label: 'E-mail PEC', type: 'email', autocapitalize: 'off' },
  { field: 'billingCodDestinatario', label: 'Codice destinatario', type: 'code' },
  { field: 'billingTown', label: 'Città', addClass: required },
  { field: 'billingStreetName', label: 'Indirizzo', addClass: required },
  { field: 'billingStreetNumber', label: 'Numero civico', addClass: required },
  {
    field: 'billingPostalCode',
    label: 'CAP',
    type: 'tel',
    inputmode: 'numeric',
    addClass: required,
  },
];

/**
 * "current-password" lets a password manager offer the saved password, where "new-password" below
 * asks it for a fresh one.
 */
export const signInFields: TextFieldOptions[] = [
  { field: 'signInEmail', label: 'E-mail', type: 'email', addClass: required },
  {
    field: 'signInPassword',
    label: 'Password',
    type: 'password',
    autocomplete: 'current-password',
    addClass: required,
  },
];

export const signUpFields: TextFieldOptions[] = [
  { field: 'signUpEmail', label: 'E-mail', type: 'email', addClass: required },
  { field: 'signUpBirthDate', label: 'Data di nascita', type: 'date', addClass: required },
];

export const newPassword: TextFieldOptions = {
  field: 'signUpPassword',
  label: 'Password',
  autocomplete: 'new-password',
  addClass: required,
};

/**
 * The spread has to come first: the keys after it replace the first field's name and label, while
 * the autofill hint and the class are carried over.
 */
export const newPasswordAgain: TextFieldOptions = {
  ...newPassword,
  field: 'signUpPasswordConfirmation',
  label: 'Conferma password',
  type: 'password',
};
