/*
 * Rates a password by its length and characters and shows the degree as a class on the field. At a
 * change `updateStatusFromInput` reads the text, `evaluatePassword` names the first rule it
 * breaks, and `getStatus` reduces that to one of three statuses for the inherited `changeStatus`.
 * `onEnterStatus` then swaps the class. The outcome is finer than the status, so listeners of
 * "change:password" learn what is lacking while the bar shows just how far the password is.
 */
import { html } from 'lit-html';
import { TextField, type TextFieldOptions } from './TextField';
import './PasswordField.css';

export interface PasswordFieldOptions extends TextFieldOptions {
  /** The shortest length that counts as a password; 0 allows any. */
  evaluateLenght?: number;
  evaluateDigit?: boolean;
  /**
   * One flag for two rules: the text then needs a lowercase letter and an uppercase one.
   */
  evaluateUppercaseLowercase?: boolean;
  evaluateSpecialChars?: boolean;
  /**
   * The patterns must not have the `g` or `y` flag: `test` would then go on from where the last
   * match ended and could give another answer for the same text.
   */
  digitRegexp?: RegExp;
  uppercaseRegexp?: RegExp;
  lowercaseRegexp?: RegExp;
  specialCharsRegexp?: RegExp;
}

/**
 * A password with a bar that shows how safe it is. Triggers "change:password" with what
 * `evaluatePassword` finds at every change, and "change:status" when the bar moves.
 */
export class PasswordField extends TextField {
  static readonly STATUS_INSECURE = 'insecure';
  static readonly STATUS_NOT_INSECURE = 'not_insecure';
  static readonly STATUS_SECURE = 'secure';

  static readonly PASSWORD_EMPTY = 'empty';
  static readonly PASSWORD_SHORT = 'short';
  static readonly PASSWORD_NO_DIGIT = 'no_digit';
  static readonly PASSWORD_NO_LOWERCASE = 'no_lowercase';
  static readonly PASSWORD_NO_UPPERCASE = 'no_uppercase';
  static readonly PASSWORD_NO_SPECIAL_CHARS = 'no_special_chars';
  static readonly PASSWORD_VALID = 'valid';

  // Agreed names:
  static readonly VISIBILITY_SHOWN = 'shown';
  static readonly VISIBILITY_HIDDEN = 'hidden';

  /**
   * `declare` gives the type alone. A real field could overwrite the options that the base
   * constructor has stored.
   */
  declare options: PasswordFieldOptions;
  private securityLabel = '';

  constructor(options: PasswordFieldOptions) {
    // The caller's options come last in the spread and replace these defaults.
    super({
      type: 'password',
      evaluateLenght: 8,
      evaluateDigit: true,
      evaluateUppercaseLowercase: false,
      evaluateSpecialChars: true,
      digitRegexp: /[0-9]/,
      uppercaseRegexp: /[A-Z]/,
      lowercaseRegexp: /[a-z]/,
      specialCharsRegexp: /[!#$%&? "]/,
      ...options,
    });
  }

  protected kitClass() {
    return `${super.kitClass()} password-field`;
  }

  protected template() {
    return html`
      ${super.template()}
      <div class="security-indicator">
        <span class="step insecure"></span>
        <span class="step not-insecure"></span>
        <span class="step secure"></span>
      </div>
      <div class="security-label" aria-live="polite">${this.securityLabel}</div>`;
  }

  onChange(event?: Event) {
    super.onChange(event);
    this.updateStatusFromInput();
  }

  onEnterStatus(previous: unknown, status: unknown) {
    // The old class has to go first, or the classes of two statuses would stand side by side.
    // Removing one that the element lacks, such as `status-undefined`, does nothing.
    this.el.classList.remove(toClass(previous));
    this.el.classList.add(toClass(status));
    this.trigger('change:status', status);
  }

  updateStatusFromInput() {
    const evaluation = this.evaluatePassword(this.getValue());
    this.changeStatus(getStatus(evaluation));
    this.trigger('change:password', evaluation);
  }

  /** What the password lacks, or that it is valid. */
  evaluatePassword(text: string) {
    const { options } = this;
    // Comes before the length, so an empty text is "empty" and not "short", even with a shortest
    // length of 0.
    if (!text) return PasswordField.PASSWORD_EMPTY;
    if (text.length < options.evaluateLenght!) return PasswordField.PASSWORD_SHORT;
    // Each row has whether the rule applies, its pattern and the outcome when no character
    // matches. Their order decides what is reported, as the first broken rule wins. With the
    // defaults "abcdefgh" is long enough but gives "no_digit", though it lacks a special character
    // too; "abcdefg1" gives "no_special_chars".
    const rules = [
      [options.evaluateDigit, options.digitRegexp, PasswordField.PASSWORD_NO_DIGIT],
      [
        options.evaluateUppercaseLowercase,
        options.lowercaseRegexp,
        PasswordField.PASSWORD_NO_LOWERCASE,
      ],
      [
        options.evaluateUppercaseLowercase,
        options.uppercaseRegexp,
        PasswordField.PASSWORD_NO_UPPERCASE,
      ],
      [
        options.evaluateSpecialChars,
        options.specialCharsRegexp,
        PasswordField.PASSWORD_NO_SPECIAL_CHARS,
      ],
    ] as const;
    const broken = rules.find(([applies, characters]) => applies && !characters!.test(text));
    return broken?.[2] ?? PasswordField.PASSWORD_VALID;
  }

  /** Writes a text below the bar. */
  changeSecurityLabel(text: string) {
    this.securityLabel = text;
    this.refresh();
  }
}

/**
 * An empty or short text is insecure, whatever its characters. Long enough with a broken rule,
 * such as "no_digit", is the middle step.
 */
function getStatus(evaluation: string) {
  if (evaluation === PasswordField.PASSWORD_VALID) return PasswordField.STATUS_SECURE;
  const isTooShort =
    evaluation === PasswordField.PASSWORD_EMPTY || evaluation === PasswordField.PASSWORD_SHORT;
  return isTooShort ? PasswordField.STATUS_INSECURE : PasswordField.STATUS_NOT_INSECURE;
}

/**
 * Turns "not_insecure" into "status-not-insecure". A string pattern replaces just the first
 * underscore, which is enough as no status has more than one.
 */
function toClass(status: unknown) {
  return `status-${String(status).replace('_', '-')}`;
}
