/*
 * Draws one notice, decides how long it stays and removes it. The constructor turns the model's
 * attributes into classes and a colour; rendering fills the notice through content() and
 * message(), which subclasses override or call. Once it is drawn, its size and text decide about
 * swipes and the hide timer. Tap, swipe and timer all end in hide(), which only marks the element;
 * the end of the animation then destroys the view.
 */
import { html, type TemplateResult } from 'lit-html';
import { unsafeHTML } from 'lit-html/directives/unsafe-html.js';
import { __, BaseView, type BaseViewOptions } from '#framework';
import { getColorFromCategoryId } from '../../colors';
import type { Notification } from '../../models/Notification';
import { stripTags } from '../../utils/stripTags';
import type { NotificationCenterView } from './NotificationCenterView';
import './NotificationView.css';

export interface NotificationViewOptions extends BaseViewOptions<Notification> {
  model: Notification;
  parent: NotificationCenterView;
}

/** How long a notice stays at least, and how long for each character of its text, in ms. */
const SHORTEST_TIME = 5000;
/**
 * 100 characters give 7000 ms. Up to 71 characters (4970 ms) the shortest time holds.
 */
const TIME_TO_READ = 70;

/** A plain notice. A tap or a swipe sends it away. */
export class NotificationView extends BaseView<Notification> {
  declare model: Notification;
  declare options: NotificationViewOptions;

  protected icon = 'icon-check';
  /**
   * 0 until a timer is set; clearTimeout ignores that value.
   */
  private hideTimer = 0;

  preinitialize() {
    super.preinitialize();
    this.events = { click: 'onClick', touchmove: 'onTouchMove', animationend: 'onAnimationEnd' };
  }

  constructor(options: NotificationViewOptions) {
    super(options);
    const { type, autohide, showIcon, customCss, categoryId } = this.model.attributes;
    const { classList, style } = this.el;
    classList.toggle('autohide', autohide);
    // Any category id but undefined hides the icon, even an empty one, which sets no colour below.
    classList.toggle('no-icon', !showIcon || categoryId !== undefined);
    classList.toggle('info-notify', type === 'info');
    if (customCss) classList.add(customCss);
    if (categoryId) {
      this.setCategoryColor(categoryId);
      style.setProperty('--category-color', getColorFromCategoryId(categoryId)!);
    }
  }

  protected kitClass() {
    return 'notification';
  }

  onRender() {
    // The type "info" wins over the icon of a subclass.
    const icon = this.model.get('type') === 'info' ? 'icon-info' : this.icon;
    const notice = html`
      <i class="notify-icon ${icon}"></i>
      <div class="content">${this.content()}</div>
      <button class="tool-button close" aria-label=${__('Chiudi')}><i class="icon-close"></i></button>`;
    this.renderTemplate(notice);
  }

  onAfterRender() {
    // Needs the drawn content, since both heights come from the layout. onTouchMove relies on the
    // result.
    this.el.classList.toggle('scrolls', this.el.scrollHeight > this.el.clientHeight);
    const { autohide, timeout } = this.model.attributes;
    const text = this.el.textContent.replace(/\s+/g, ' '); // without the blanks of the template
    const readingTime = Math.max(SHORTEST_TIME, text.length * TIME_TO_READ);
    // A timeout of the model wins even when it is 0 or below the shortest time.
    if (autohide) this.hideTimer = window.setTimeout(() => this.hide(), timeout ?? readingTime);
  }

  protected content(): TemplateResult {
    return this.message(this.model.get('message'));
  }

  /** Texts come from everywhere: no tag passes but those that this notice allows. */
  protected message(text: string) {
    // Tags are stripped after the translation, so those in a translated text are filtered too.
    // unsafeHTML inserts the result without escaping it.
    const markup = stripTags(__(text), this.model.get('allowedTags'));
    return html`<p class="message">${unsafeHTML(markup)}</p>`;
  }

  onClick(_event: Event) {
    this.hide();
  }

  onTouchMove(_event: Event) {
    // In a notice too long for its box a swipe scrolls the text, so it must not hide it.
    if (!this.el.classList.contains('scrolls')) this.hide();
  }

  /** Lets the notice slide out; then it is destroyed. */
  hide() {
    this.el.classList.add('hide');
  }

  isLeaving() {
    return this.el.classList.contains('hide');
  }

  onAnimationEnd() {
    // Other animations end here as well, and those must leave the notice in place.
    if (this.isLeaving()) this.destroy();
  }

  onDestroy() {
    super.onDestroy();
    clearTimeout(this.hideTimer);
    const { parent } = this.options;
    // A newer notice may already be the current one, and its reference must stay.
    if (parent.currentNotificationView === this) parent.currentNotificationView = undefined;
  }
}

export class NotificationErrorView extends NotificationView {
  protected icon = 'icon-alert';

  addClass() {
    return 'notification-error';
  }
}

/** What the shopper must know before going on, such as a new total. */
export class NotificationImportantView extends NotificationView {
  addClass() {
    return 'notification-important';
  }
}

export class NotificationAttentionView extends NotificationView {
  protected icon = 'icon-alert';

  addClass() {
    return 'notification-attention';
  }
}
