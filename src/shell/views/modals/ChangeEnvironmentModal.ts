/*
 * Leads through two steps in one dialog, told apart by `passwordVerified`: first a code is asked
 * for, then a server is chosen. Sending the form and pressing the confirm button both end in
 * `onConfirm`, which checks the code in the first step and hands the selected name to
 * `changeEnvironment` in the second. `onRender` draws both steps from the same template, with
 * title and container class following the flag.
 */
import { sha256 } from '@noble/hashes/sha2.js';
import { bytesToHex, utf8ToBytes } from '@noble/hashes/utils.js';
import { html } from 'lit-html';
import { __, context, env, ModalView, type ModalViewOptions } from '#framework';
import { changeEnvironment } from '../../changeEnvironment';
import * as configuration from '../../configuration';
import { PasswordForm } from './PasswordForm';
import './ChangeEnvironmentModal.css';

/**
 * The rows appear in this order, and each name serves both as the text of its row and as the value
 * passed on.
 */
const environments = [
  configuration.ENV_API_DEV,
  configuration.ENV_API_QUALITY,
  configuration.ENV_API_QUALITY_DEV,
  configuration.ENV_API_QUALITY_2,
  configuration.ENV_API_QUALITY_2_DEV,
  configuration.ENV_API_PRE_PROD,
  configuration.ENV_API_PRE_PROD_2,
  configuration.ENV_API_PRODUCTION,
];

interface Choice {
  title: string;
  form: HTMLElement;
  /**
   * Undefined until a row is tapped; then no row is marked.
   */
  selected?: string;
}

const choice = ({ title, form, selected }: Choice) => html`
  <h2 class="change-enviroment-title">${title}</h2>
  ${form}
  ${environments.map(
    name => html`
      <button
        type="button"
        class="row js-row ${name === selected ? 'active' : ''}"
        data-value=${name}
        aria-pressed=${name === selected}
      >
        ${name}
        <span class="balloon-checked-wrapper"><span class="balloon-checked"></span></span>
      </button>`,
  )}`;

/** Lets a tester who knows the access code point the app at other servers. */
export class ChangeEnvironmentModal extends ModalView {
  /**
   * Set once the code matches and not reset afterwards, so going back to the code takes a new
   * dialog.
   */
  passwordVerified = false;
  selectedEnviroment?: string;
  private form = new PasswordForm({ autocomplete: 'off' });

  /** Calls back when the dialog is closed by its button. */
  static show(callback: () => void = () => {}) {
    const modal = new ChangeEnvironmentModal();
    // The wrapper keeps arguments of the event away from the callback.
    modal.once('close', () => callback());
    context.viewstack.pushView(modal, { animated: true });
  }

  constructor(options: ModalViewOptions = {}) {
    const buttons = { close: __('Annulla'), confirm: __('Verifica') };
    // Buttons passed in replace both defaults together; they are not merged.
    super({ ...options, buttons: options.buttons ?? buttons });
    this.addSubView('form', this.form);
    this.listenTo(this.form, 'submit', this.onConfirm);
    this.addEvents({ 'click .js-row': 'onRowClick' });
  }

  addClass() {
    return 'change-environment-modal';
  }

  onRender(rendered: boolean) {
    super.onRender(rendered);
    const title = this.passwordVerified ? __("Seleziona l'ambiente") : __('Inserisci la password');
    this.el.ariaLabel = title;
    this.container.classList.toggle('password-verified', this.passwordVerified);
    this.renderTemplate(
      choice({ title, form: this.form.el, selected: this.selectedEnviroment }),
      this.content,
    );
    // The form is rendered only the first time. Later renders put the same element back, which
    // keeps what was typed.
    if (!rendered) this.form.render();
  }

  onRowClick(event: Event) {
    // `currentTarget` is the row even if the tap hit the check mark inside it; `target` might lack
    // the value.
    this.selectedEnviroment = (event.currentTarget as HTMLElement).dataset.value;
    this.render();
  }

  onConfirm() {
    if (this.passwordVerified) this.switchEnvironment();
    else this.verifyPassword();
  }

  private verifyPassword() {
    const { field } = this.form;
    field.blur();
    if (isAccessCode(field.getValue())) {
      this.passwordVerified = true;
      // The spread keeps the close button; only the label of the confirm button changes.
      this.setButtons({ ...this.buttons, confirm: __('Conferma') });
    } else {
      this.form.showError(__('Password non valida'));
    }
  }

  private async switchEnvironment() {
    // Without a selection the dialog simply stays open.
    if (!this.selectedEnviroment) return;
    // Closing waits for the change; if it rejects, `close()` is not reached.
    await changeEnvironment(this.selectedEnviroment);
    this.close();
  }
}

/**
 * Hashes the text exactly as typed, as UTF-8, and compares it in lower-case hex, so the configured
 * digest must be written that way too.
 */
function isAccessCode(text: string) {
  return bytesToHex(sha256(utf8ToBytes(text))) === env.ENVIRONMENT_CODE_DIGEST;
}
