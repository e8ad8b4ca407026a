/*
 * Adds a custom icon to a notice and keeps the notice open while its link is used. The model names
 * that link by a class selector; taps and swipes outside it go on to the base class.
 */
import { html } from 'lit-html';
import { NotificationView, type NotificationViewOptions } from './NotificationView';

/** An explanation, which may hold a link that works without closing the notice. */
export class NotificationInformationView extends NotificationView {
  constructor(options: NotificationViewOptions) {
    super(options);
    const { customClass = 'notification-type-info', customIcon } = this.model.attributes;
    this.el.classList.add(customClass);
    // The base constructor has already set this class from showIcon; here the custom icon alone
    // has the last word.
    this.el.classList.toggle('no-icon', !customIcon);
  }

  protected content() {
    return html`${super.content()} ${this.model.get('customIcon')}`;
  }

  onClick(event: Event) {
    if (!this.isOnLink(event)) super.onClick(event);
  }

  onTouchMove(event: Event) {
    if (!this.isOnLink(event)) super.onTouchMove(event);
  }

  private isOnLink({ target }: Event) {
    // ".go" becomes "go". closest() then also finds the link when the tap hits an element inside
    // it.
    const className = this.model.get('classCSSWtoNavigate')?.replace('.', '');
    return Boolean(className && (target as Element).closest(`.${className}`));
  }
}
