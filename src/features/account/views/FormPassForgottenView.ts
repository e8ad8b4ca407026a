/*
 * Shows a form for the e-mail address of an account and has the server send a mail for a new
 * password. A submit goes through requestMail, which shows the server's answer as a notice or
 * turns a failure into an error for the shopper. Only a success triggers "sent" and is reported.
 */
import { html } from 'lit-html';
import {
  __,
  askForAnswer,
  type BaseViewOptions,
  type FormValues,
  FormView,
  pubsub,
  TextField,
} from '#framework';
import { report, whileBusy } from '#shell';
import { ForgottenPassword } from '../models/Password';

interface FormPassForgottenViewOptions extends BaseViewOptions {
  /**
   * Fills the field in advance. The report also takes its absence as a sign that the shopper came
   * from the menu.
   */
  userName?: string;
}

const recoveryForm = (email: HTMLElement) => html`
  <div>
    <h1>${__('Password dimenticata?')}</h1>
    <p>
      ${__(
        "Inserisci l'indirizzo e-mail usato per accedere al sito: riceverai una mail con la procedura per modificare la password di accesso.",
      )}
    </p>
  </div>
  ${email}
  <button class="main-action">${__('Invia')}</button>`;

/** Asks for the address of the account. Triggers "sent" when the mail is on its way. */
export class FormPassForgottenView extends FormView {
  declare options: FormPassForgottenViewOptions;

  private email: TextField;

  constructor(options: FormPassForgottenViewOptions = {}) {
    super(options);
    this.email = new TextField({
      field: 'email',
      type: 'email',
      label: __('EMAIL'),
      placeholder: 'Inserisci la tua email',
      value: options.userName,
      autocomplete: 'username',
      autocapitalize: 'off',
      addClass: 'required',
      invalid: true,
    });
    this.addSubView('email', this.email);
  }

  onRender(rendered: boolean) {
    // Renders once, so a later render doesn't touch an address being typed.
    if (!rendered) this.renderTemplate(recoveryForm(this.email.render().el));
  }

  async onSubmit(values: FormValues) {
    this.email.blur();
    const email = String(values.email);
    // An empty field sends nothing.
    if (!email) return;

    // Anything but the true of requestMail ends here, so a failed request neither moves the page
    // on nor counts as a reset.
    if (!(await whileBusy(requestMail(email)))) return;
    this.trigger('sent');
    report('requestResetPassword', {
      passwordPage: 'forgotten_password_page',
      passwordRequest: 'request_reset_password',
      pwdUserTypeFromMenu: !this.options.userName,
    });
  }
}

/**
 * Resolves to true or throws, and the notice appears before it resolves.
 */
async function requestMail(email: string) {
  const request = new ForgottenPassword({ userId: email });
  try {
    pubsub.trigger('notify', await askForAnswer(handlers => request.save({ email }, handlers)));
    return true;
  } catch (failure) {
    const { status } = failure as JQuery.jqXHR;
    // A status of 0 or 503 is thrown on unchanged, while a 400 or 404 becomes the message that the
    // address is unknown.
    if (status === 0 || status >= 500) throw failure; // nobody has looked for the address
    throw new Error(__('Indirizzo email non presente nel nostro database.'));
  }
}
