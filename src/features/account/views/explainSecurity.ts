/*
 * Turns the verdicts of a password field into Italian advice and shows it through the field's own
 * security label, anew at each change event.
 */
import { __, PasswordField } from '#framework';

const securityLabels: Record<string, string> = {
  [PasswordField.PASSWORD_VALID]: 'La tua password è sicura!',
  [PasswordField.PASSWORD_SHORT]: 'La password deve contenere almeno 8 caratteri',
  [PasswordField.PASSWORD_NO_DIGIT]: 'Per migliorare la sicurezza aggiungi almeno un numero',
  [PasswordField.PASSWORD_NO_SPECIAL_CHARS]:
    'Per migliorare la sicurezza aggiungi almeno un carattere speciale',
  [PasswordField.PASSWORD_NO_UPPERCASE]:
    'Per migliorare la sicurezza aggiungi almeno un carattere maiuscolo',
  [PasswordField.PASSWORD_NO_LOWERCASE]:
    'Per migliorare la sicurezza aggiungi almeno un carattere minuscolo',
};

/** Tells below a new password, while it is typed, how to make it safer. */
export function explainSecurity(field: PasswordField) {
  field.on('change:password', (evaluation: string) => {
    // An evaluation that the table lacks gives undefined, and an empty label then replaces the
    // earlier advice; PASSWORD_SHORT gives the sentence about 8 characters.
    const label = securityLabels[evaluation];
    field.changeSecurityLabel(label ? __(label) : '');
  });
}
