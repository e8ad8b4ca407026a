import { AppModel, askForAnswer, context, pubsub, type SyncHandlers, unlessDone } from '#framework';
import {
  findErrors,
  findNameProblem,
  findTaxCodeProblem,
  findVatCodeProblem,
  isEmail,
} from '#shell';
import type { TokenCallback } from './HybrisAuth';
import { isTooYoung, tooYoung } from './profileChecks';
import type { UnfinishedSignIn } from './socialSignIn';

/** "false" until the shopper has chosen. */
type Consent = 'enabled' | 'disabled' | 'false';

export interface SignupAttributes {
  email: string;
  emailConfirmation: string;
  pwd: string;
  checkPwd: string;
  firstName: string;
  lastName: string;
  phone: string;
  /** "1990-05-31" */
  birthDate?: string;
  flagPrivacy: Consent;
  flagCessionThirdPart: Consent;
  flagProfilation: Consent;
  flagMarketing?: Consent;
  taxCode?: string;
  vatCode?: string;
  /** Made on the way through a purchase by wallet, which asks for less. */
  isApplePay?: boolean;
}

interface SignupOptions {
  validateTaxCode?: boolean;
  validateVatCode?: boolean;
}

const consents = [
  'flagPrivacy',
  'flagCessionThirdPart',
  'flagProfilation',
  'flagMarketing',
] as const;
const phonePattern = /^(\((00|\+)39\)|(00|\+)39)?(3[0-9]|0[0-9])(\d{4}\s?\d{3,5}|\d{6,7})$/;

/** A new account. */
export class Signup extends AppModel<SignupAttributes> {
  defaults(): SignupAttributes {
    return {
      email: '',
      emailConfirmation: '',
      pwd: '',
      checkPwd: '',
      firstName: '',
      lastName: '',
      phone: '',
      flagPrivacy: 'false',
      flagCessionThirdPart: 'false',
      flagProfilation: 'false',
    };
  }

  url() {
    return `${this.composeBaseURL()}/users`;
  }

  /** An account that opens with what was typed is the one that was asked for. */
  sync(method: string, account: this, options: SyncHandlers) {
    const credentials = { username: this.get('email'), password: this.get('pwd') };
    const request = unlessDone(options, () => context.auth.checkPassword(credentials));
    return super.sync(method, account, request);
  }

  validate(account: SignupAttributes, { validateTaxCode, validateVatCode }: SignupOptions = {}) {
    const { firstName, lastName, email, emailConfirmation, pwd, checkPwd, phone } = account;
    const { birthDate, isApplePay, taxCode, vatCode } = account;
    return findErrors([
      ['firstName', !firstName && 'Il nome è obbligatorio', findNameProblem(firstName)],
      ['lastName', !lastName && 'Il cognome è obbligatorio', findNameProblem(lastName)],
      ['email', !email && 'La email è obbligatoria', !isEmail(email) && 'La email non è valida'],
      ['emailConfirmation', email && !emailConfirmation && 'La email di conferma è obbligatoria'],
      [
        'emailConfirmation',
        email && !isEmail(emailConfirmation) && 'La email di conferma non è valida',
        email && emailConfirmation !== email && 'Le due email devono coincidere',
      ],
      ['birthDate', !isApplePay && !birthDate && 'La data di nascita è obbligatoria'],
      ['birthDate', !isApplePay && isTooYoung(birthDate) && tooYoung],
      [
        'pwd',
        !pwd && 'La password è obbligatoria',
        pwd.length < 8 && 'La password deve avere almeno 8 caratteri',
      ],
      [
        'checkPwd',
        !checkPwd && 'La password di conferma è obbligatoria',
        checkPwd.length < 8 && 'La password di conferma deve avere almeno 8 caratteri',
        checkPwd !== pwd && 'Le due password devono coincidere',
      ],
      [
        'phone',
        !phone && 'Il numero di telefono è obbligatorio',
        !phonePattern.test(phone.replace(/\s/g, '')) &&
          'Il numero di telefono ha un formato non valido',
      ],
      ...consents.map((name): [string, string | false] => [
        name,
        !isApplePay && account[name] === 'false' && 'Seleziona una opzione',
      ]),
      ['taxCode', validateTaxCode && findTaxCodeProblem(taxCode)],
      ['vatCode', validateVatCode && vatCode && findVatCodeProblem(vatCode)],
    ]);
  }
}

/** How a sign-in that lacked the date of birth went on. */
type Completion =
  /** What the grant of the social network has answered. */
  | { outcome: 'answered'; answer: Parameters<TokenCallback> }
  /** The server knows the date now: the same e-mail address and password will do. */
  | { outcome: 'signInAgain' }
  | { outcome: 'minor' }
  /** The shopper was told why. */
  | { outcome: 'failed' };

export type SignInType = 'standard' | 'facebook' | 'google' | 'apple' | 'paypal';

interface SocialRegistrationOptions {
  parent?: object;
  type?: SignInType;
}

interface SocialRegistrationAttributes extends Omit<UnfinishedSignIn, 'successfulLogin' | 'type'> {
  birthDate?: string;
}

/** Completes an account whose date of birth the server must know before it lets the shopper in. */
export class SocialRegistration extends AppModel<SocialRegistrationAttributes> {
  declare parent: object;
  declare type?: SignInType;
  /** The server takes the date once. What comes after it may have to be tried again. */
  private isSaved = false;

  preinitialize(_answer?: object, { parent, type }: SocialRegistrationOptions = {}) {
    if (!parent) throw new Error('SocialRegistration require user model');
    this.parent = parent;
    this.type = type;
  }

  url() {
    return `${this.composeBaseURL()}/users/anonymous/profileUpdate`;
  }

  params() {
    return { fields: 'FULL' };
  }

  validate({ birthDate }: SocialRegistrationAttributes) {
    return findErrors([['birthDate', !birthDate && 'Campo obbligatorio']]);
  }

  /** Sends the answer of the sign-in with the date as entered, and goes on with that sign-in. */
  async complete(signIn: Partial<UnfinishedSignIn>): Promise<Completion> {
    const { type: _type, successfulLogin: _isComplete, birthday = '', ...answer } = signIn;
    const profile = { ...answer, birthday: birthday.split('-').reverse().join('/') };
    try {
      // The server lets nobody in who is too young, and then has nothing to say.
      this.isSaved ||= Boolean(await askForAnswer(handlers => this.save(profile, handlers)));
      if (!this.isSaved) return { outcome: 'minor' };
    } catch (failure) {
      pubsub.trigger('error', failure as JQuery.jqXHR);
      return { outcome: 'failed' };
    }
    if (this.type === 'standard') return { outcome: 'signInAgain' };
    return new Promise(resolve => {
      context.auth.socialLogin({ type: this.type ?? '' }, (...answer) =>
        resolve({ outcome: 'answered', answer }),
      );
    });
  }

  /** Completes the sign-in, and calls back with (ok, sign in again, minor) or the network's answer. */
  async saveBirthDate(
    signIn: Partial<UnfinishedSignIn>,
    callback: (...answer: unknown[]) => void = () => {},
  ) {
    const completion = await this.complete(signIn);
    context.loadingScreen.hide();
    if (completion.outcome === 'answered') callback(...completion.answer);
    else if (completion.outcome === 'signInAgain') callback(true, true);
    else if (completion.outcome === 'minor') callback(false, false, true);
    else callback(false);
  }
}
