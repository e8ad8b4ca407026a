import { AppModel, context, encodeSegment, Model, type SyncHandlers, unlessDone } from '#framework';
import { findErrors } from '#shell';
import { type OwnedOptions, requireUser } from './requireUser';
import type { User } from './User';

interface LoginAttributes {
  username: string | null;
  password: string | null;
}

/** What the sign-in form asks for. */
export class Login extends Model<LoginAttributes> {
  defaults(): LoginAttributes {
    return { username: null, password: null };
  }

  validate({ username, password }: Partial<LoginAttributes>) {
    return findErrors([
      ['username', !username && "Lo username o l'indirizzo email è obbligatorio"],
      ['password', !password && 'La password è obbligatoria'],
    ]);
  }
}

interface ForgottenPasswordAttributes {
  /** The e-mail address, in both. */
  userId: string;
  email: string;
}

/** Asks for a mail with the way to a new password. */
export class ForgottenPassword extends AppModel<ForgottenPasswordAttributes> {
  url() {
    return `${this.composeBaseURL()}/users/${encodeSegment(this.get('userId'))}/forgotten-password`;
  }
}

interface PasswordAttributes {
  currentPassword?: string | null;
  newPassword?: string | null;
  checkNewPassword?: string | null;
}

/** A change of the signed-in shopper's password. */
export class Password extends AppModel<PasswordAttributes> {
  declare parent: User;

  preinitialize(_attributes?: object, { parent }: OwnedOptions = {}) {
    this.parent = requireUser(parent, 'Password');
  }

  url() {
    return this.parent.getResourceUrl('update-password');
  }

  params() {
    return { fields: 'FULL' };
  }

  /** Who is told of a failure goes on with the old password: the new one must not be in force. */
  sync(method: string, model: this, options: SyncHandlers) {
    const request = unlessDone(options, () => this.isInForce());
    return super.sync(method, model, request);
  }

  private async isInForce() {
    const { auth } = context;
    const password = this.get('newPassword');
    // Nobody is signed in any longer when the server has refused the token.
    if (!auth.userId || !password) return false;
    return auth.checkPassword({ username: auth.userId, password });
  }

  validate({ currentPassword, newPassword, checkNewPassword }: PasswordAttributes) {
    const tooShort = 'La password deve avere almeno 8 caratteri!';
    const isDifferent =
      (newPassword ?? null) !== (checkNewPassword ?? null) && 'Le due password devono coincidere';
    return findErrors([
      [
        'currentPassword',
        currentPassword == null && 'La password corrente deve essere specificata',
      ],
      ['newPassword', newPassword == null && 'La nuova password deve essere specificata!'],
      [
        'checkNewPassword',
        checkNewPassword == null && 'La password di conferma deve essere specificata!',
      ],
      ['newPassword', isShort(newPassword) && tooShort],
      ['checkNewPassword', isShort(checkNewPassword) && tooShort],
      ['newPassword', isDifferent],
      ['checkNewPassword', isDifferent],
    ]);
  }
}

function isShort(password: string | null | undefined) {
  return password != null && password.length < 8;
}
