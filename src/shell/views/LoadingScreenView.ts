import { html, type TemplateResult } from 'lit-html';
import { __, BaseView, type BaseViewOptions } from '#framework';
import './LoadingScreenView.css';

export interface LoadingScreenViewOptions extends BaseViewOptions {
  template?: TemplateResult;
  templateSuccess?: TemplateResult;
  templateError?: TemplateResult;
}

type Alert = 'success' | 'error' | undefined;

/** How long after `hide` it has surely gone, in ms. */
const LEAVE_TIME = 900;

const sign = (icon: string, label: string) =>
  html`<i class=${icon} role="img" aria-label=${label}></i>`;

const busyContent = (options: LoadingScreenViewOptions, alert: Alert) => html`
  <div class="content">
    <div class="loading ${alert ? 'template-hidden' : ''}">${options.template}</div>
    <div class=${alert === 'success' ? 'success' : 'template-hidden'}>${options.templateSuccess}</div>
    <div class=${alert === 'error' ? 'error' : 'template-hidden'}>${options.templateError}</div>
  </div>`;

/**
 * Covers the whole screen while the app is busy, and takes all touches.
 * Triggers "screenAnimationEnd" with the animation event once it has gone.
 */
export class LoadingScreenView extends BaseView {
  declare options: LoadingScreenViewOptions;

  /** On its way out. */
  isHiding = false;
  private alert: Alert;
  private showTimer = 0;
  private hideTimer = 0;

  preinitialize() {
    super.preinitialize();
    this.attributes = { role: 'status' };
    this.events = { animationend: 'onAnimationEnd', touchmove: 'onTouchMove' };
  }

  constructor(options: LoadingScreenViewOptions = {}) {
    super(options);
    this.setDefaultOptions({
      template: sign('icon-zelvaro', __('Caricamento in corso')),
      templateSuccess: sign('icon-check', __('Operazione riuscita')),
      templateError: sign('icon-close', __('Operazione non riuscita')),
    });
  }

  addClass() {
    return 'loading-screen';
  }

  /** Above every view, whatever is pushed later. */
  setZindex() {
    return super.setZindex(50000);
  }

  onRender() {
    this.renderTemplate(busyContent(this.options, this.alert));
  }

  /**
   * Covers the screen after 200 ms and the offset, unless `hide` comes first. While the last cover is on
   * its way out, the next one waits for that. It may take touches at once: the second one of a double
   * tap would send a form again.
   */
  show(offset = 0, takesTouches = true) {
    clearTimeout(this.showTimer);
    this.el.classList.toggle('takes-touches', takesTouches);
    const wait = this.hideTimer ? LEAVE_TIME : 200;
    this.showTimer = window.setTimeout(() => {
      this.isHiding = false;
      this.el.classList.remove('hide');
      this.el.classList.add('show');
    }, wait + offset);
  }

  /** Uncovers it after 500 ms, also when `show` is called again meanwhile. */
  hide() {
    clearTimeout(this.showTimer);
    this.el.classList.remove('takes-touches');
    if (this.hideTimer || !this.isVisible()) return;
    this.hideTimer = window.setTimeout(() => {
      this.hideTimer = 0;
      this.isHiding = true;
      this.el.classList.replace('show', 'hide');
    }, 500);
  }

  isVisible() {
    return this.el.classList.contains('show');
  }

  /** Shows that all went well, and hides by itself. Agreed name. */
  success() {
    this.showAlert('success');
  }

  /** Shows that something failed, and hides by itself. Agreed name. */
  error() {
    this.showAlert('error');
  }

  /** Brings the normal content back. */
  reset() {
    this.isHiding = false;
    this.showAlert(undefined);
  }

  onAnimationEnd(event: Event) {
    if (this.isHiding) {
      this.trigger('screenAnimationEnd', event);
      this.reset();
    } else if (this.alert) {
      setTimeout(() => this.hide(), 500);
    }
  }

  /** Nothing behind it scrolls. */
  onTouchMove(event: Event) {
    event.preventDefault();
    event.stopPropagation();
  }

  private showAlert(alert: Alert) {
    this.alert = alert;
    this.render();
  }
}
