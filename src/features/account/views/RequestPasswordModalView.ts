/*
 * Asks the signed-in shopper for the password again and tells the caller whether it was right. The
 * check is a silent sign-in with the current user id. Its result is kept in `isConfirmed`, and the
 * callback reads it only when the dialog is popped, so that each way of closing gives an answer.
 */
import { html } from 'lit-html';
import { __, context, ModalView } from '#framework';
import { PasswordForm, whileBusy } from '#shell';
import { signIn } from '../models/signIn';
import './RequestPasswordModalView.css';

interface Question {
  userId?: string;
  form: HTMLElement;
}

const question = ({ userId, form }: Question) => html`
  <h2>${__('Accedi a Zelvaro')}</h2>
  <p>${__('Per continuare, inserisci la password del tuo account')} <b>${userId}</b></p>
  ${form}`;

/** Makes sure that it is still the signed-in shopper who holds the phone. */
export class RequestPasswordModalView extends ModalView {
  private form = new PasswordForm({ placeholder: 'Password', autocomplete: 'current-password' });
  private isConfirmed = false;

  /** Calls back once: whether the shopper knew the password. */
  static requestPassword(callback: (isConfirmed: boolean) => void) {
    const modal = new RequestPasswordModalView();
    // The flag is read at the pop, not now. It starts as false, so cancelling or going back counts
    // as a refusal without any code of its own.
    modal.once('pop', () => callback(modal.isConfirmed));
    context.viewstack.pushView(modal, { animated: true });
    return modal;
  }

  constructor() {
    super({ buttons: { cancel: __('Annulla'), confirm: __('Accedi') } });
    this.addSubView('form', this.form);
    this.listenTo(this.form, 'submit', this.onConfirm);
  }

  addClass() {
    return 'request-password-modal';
  }

  onRender(rendered: boolean) {
    super.onRender(rendered);
    this.el.ariaLabel = __('Accedi a Zelvaro');
    this.renderTemplate(
      question({ userId: context.auth.userId, form: this.form.el }),
      this.content,
    );
    // The form's element is placed by each render, but its content is built only the first time,
    // so a typed password isn't lost.
    if (!rendered) this.form.render();
  }

  onCancel() {
    this.close();
  }

  async onConfirm() {
    const password = this.form.field.getValue();
    if (!password) return this.form.showError(__('La password è obbligatoria.'));

    const credentials = { username: context.auth.userId!, password };
    const confirmation = signIn(credentials, { silent: true }).then(() => true);
    // When `whileBusy` yields no result, the flag becomes false and the dialog stays open for
    // another try.
    this.isConfirmed = (await whileBusy(confirmation)) ?? false;
    if (this.isConfirmed) this.close();
  }
}
