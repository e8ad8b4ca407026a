import { html, nothing } from 'lit-html';
import { __, context, ModalView } from '#framework';
import { credentialStore } from '#platform';
import { isSignedIn } from '../models/isSignedIn';
import { FormChangePasswordView } from './FormChangePasswordView';
import './accountForms.css';
import './ChangeTempPasswordModalView.css';

interface ChangeTempPasswordOptions {
  /** Also offers to stop asking. */
  showDone?: boolean;
}

type Callback = (isSettled: boolean) => void;

interface Prompt {
  form: HTMLElement;
  /** Otherwise the purchase has failed, and nobody may think that it hasn't. */
  hasOrdered: boolean;
  showDone?: boolean;
  onSave(): void;
  onLater(): void;
  onNever(): void;
}

const thanks =
  "Grazie del tuo ultimo acquisto, ti abbiamo creato un account per poter controllare lo stato dell'ordine.";
const explanation =
  'Per usare Apple Pay serve un account: te ne abbiamo creato uno, e ci trovi il tuo carrello.';

const prompt = ({ form, hasOrdered, showDone, onSave, onLater, onNever }: Prompt) => html`
  <h2>${__('Imposta una password')}</h2>
  <p>
    Benvenuto in Zelvaro!<br />${__(hasOrdered ? thanks : explanation)} Ora è sufficiente immettere
    una password!
  </p>
  ${form}
  <button class="main-action" @click=${onSave}>${__('Imposta')}</button>
  <button class="other-action" @click=${onLater}>${__('Imposta più tardi')}</button>
  ${
    showDone
      ? html`<button class="link" @click=${onNever}>${__('Non chiedere più')}</button>`
      : nothing
  }`;

/**
 * Invites a shopper whose account the app has made, for a purchase by wallet, to choose a password
 * in place of the one that was made up.
 */
export class ChangeTempPasswordModalView extends ModalView {
  /**
   * Asks once in a run of the app. Calls back once: false when it was too early to ask, as nobody is
   * signed in.
   */
  static open(
    options: ChangeTempPasswordOptions | Callback,
    callback: Callback = () => {},
  ): ChangeTempPasswordModalView | undefined {
    if (typeof options === 'function') return ChangeTempPasswordModalView.open({}, options);
    const { cache, user, viewstack } = context;
    const currentPassword = credentialStore.get('user_temp_password');
    if (!currentPassword || cache.get('check-temp-password')) return void callback(true);
    if (!user || !isSignedIn()) return void callback(false);

    cache.set('check-temp-password', true);
    const form = new FormChangePasswordView({
      model: user.makeNewPassword(),
      currentPassword,
      labelNewPassword: __('Password'),
    });
    const modal = new ChangeTempPasswordModalView(form, options);
    modal.once('pop', () => callback(true));
    viewstack.pushView(modal, { animated: true });
    return modal;
  }

  constructor(
    private form: FormChangePasswordView,
    private choices: ChangeTempPasswordOptions,
  ) {
    super({ buttons: {} });
    this.addSubView('form', form);
    this.listenTo(form, 'submit', this.save);
  }

  addClass() {
    return 'change-temp-password-modal';
  }

  onRender(rendered: boolean) {
    super.onRender(rendered);
    if (rendered) return;
    this.el.ariaLabel = __('Imposta una password');
    const content = prompt({
      form: this.form.render().el,
      hasOrdered: credentialStore.get('user_has_ordered') !== undefined,
      showDone: this.choices.showDone,
      onSave: () => this.save(),
      onLater: () => this.close(),
      onNever: () => {
        credentialStore.set({ user_temp_password: undefined });
        this.close();
      },
    });
    this.renderTemplate(content, this.content);
  }

  private async save() {
    if (this.form.takeValues() && (await this.form.save())) this.close();
  }
}
