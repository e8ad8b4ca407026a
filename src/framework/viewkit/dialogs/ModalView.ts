import { html, nothing } from 'lit-html';
import type { Model } from '../../backbone';
import type { ViewStack } from '../../viewstack/ViewStack';
import { BaseView, type BaseViewOptions } from '../BaseView';
import './ModalView.css';

export interface ModalViewOptions<TModel extends Model = Model> extends BaseViewOptions<TModel> {
  /** The stack that the dialog is pushed on: its state's, or the root stack. */
  viewstack?: ViewStack;
  /** The labels of the toolbar's buttons by their names. Without any there is no toolbar. */
  buttons?: Record<string, string>;
  /** False switches a button off. */
  enables?: Record<string, boolean>;
  /** Whether the content scrolls. */
  scroll?: boolean;
}

interface Button {
  name: string;
  label: string;
  disabled: boolean;
}

const dialog = (buttons: Button[], contentClass: string) => html`
  <div class="js-overlay overlay"></div>
  <div class="js-container container">
    <div class="js-content content ${contentClass}"></div>
    ${buttons.length > 0 ? toolbar(buttons) : nothing}
  </div>`;

const toolbar = (buttons: Button[]) => html`
  <div class="toolbar">
    ${buttons.map(
      ({ name, label, disabled }) => html`
        <button
          type="button"
          class="button ${name}"
          data-button-name=${name}
          ?disabled=${disabled}
        >${label}</button>`,
    )}
  </div>`;

/**
 * A dialog at the bottom of the screen. A tap on a button calls the hook of its name, `onConfirm`
 * for "confirm", and triggers the event "confirm" unless the hook answers false. The dialog stays
 * until its owner calls `close`.
 *
 * Its stack waits for the end of the CSS animations in its style sheet.
 */
export class ModalView<TModel extends Model = Model> extends BaseView<TModel> {
  declare options: ModalViewOptions<TModel>;

  viewstack: ViewStack;
  buttons: Record<string, string>;
  enables: Record<string, boolean>;
  /** What the dialog shows goes here, once it was rendered. */
  content!: HTMLElement;
  container!: HTMLElement;
  private tapped = new Set<string>();

  preinitialize() {
    super.preinitialize();
    this.attributes = { role: 'dialog', 'aria-modal': 'true', tabindex: '-1' };
    this.events = { 'click .js-overlay': 'cancel', 'click .toolbar .button': 'onButtonClick' };
  }

  constructor(options: ModalViewOptions<TModel> = {}) {
    super(options);
    this.setDefaultOptions({
      buttons: { cancel: 'Cancel', confirm: 'Ok' },
      enables: { confirm: true, cancel: true },
      scroll: true,
    });
    this.viewstack = this.takeViewstack();
    this.buttons = this.options.buttons!;
    this.enables = this.options.enables!;
  }

  protected kitClass() {
    return 'ui-modal';
  }

  covers() {
    return true;
  }

  /** A screen reader reads the dialog's name when the focus comes in. */
  onActivate(isPush: boolean) {
    if (isPush && !this.el.contains(document.activeElement)) this.el.focus();
  }

  onRender(_rendered: boolean) {
    const buttons = Object.entries(this.buttons)
      .filter(([, label]) => label)
      .map(([name, label]) => ({ name, label, disabled: !this.isButtonEnabled(name) }));
    this.el.classList.toggle('has-toolbar', buttons.length > 0);
    this.renderTemplate(dialog(buttons, this.options.scroll ? 'overflow-scroll' : ''));
    this.container = this.el.querySelector('.js-container')!;
    this.content = this.el.querySelector('.js-content')!;
  }

  /** Replaces all buttons. */
  setButtons(buttons: Record<string, string>, enables = this.enables) {
    this.buttons = buttons;
    this.enables = enables;
    if (this.rendered) this.render();
  }

  /** Agreed name. */
  setButtonEnabled(name: string, enabled: boolean) {
    this.enables[name] = enabled;
    if (this.rendered) this.render();
  }

  isButtonEnabled(name: string) {
    return this.enables[name] !== false;
  }

  /** The tap beside the dialog. */
  cancel(event: Event) {
    event.preventDefault();
    this.onCancel?.(event);
    this.trigger('cancel');
  }

  /** Hook: the dialog was cancelled, by its button or by a tap beside it. */
  onCancel?(event: Event): unknown;

  /** Hook: the dialog was confirmed. False keeps the event "confirm" back. */
  onConfirm?(event: Event): unknown;

  /** Hook: the dialog's content asks it to close. */
  onClose(event?: Event) {
    event?.preventDefault();
    this.close();
  }

  close() {
    if (document.activeElement instanceof HTMLElement) document.activeElement.blur();
    this.viewstack.popView(this, { animated: true });
  }

  onButtonClick(event: Event) {
    event.preventDefault();
    const name = (event.currentTarget as HTMLElement).dataset.buttonName!;
    if (this.tapped.has(name)) return;
    this.tapped.add(name);
    setTimeout(() => this.tapped.delete(name), 300);

    const hooks = this as unknown as Record<string, ((event: Event) => unknown) | undefined>;
    const hook = `on${name.charAt(0).toUpperCase()}${name.slice(1)}`;
    if (hooks[hook]?.(event) !== false) this.trigger(name);
  }
}
