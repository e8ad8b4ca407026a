/*
 * Draws a bar with a sum of the cart and one button, and shows or hides it by where the page's own
 * button stands. Changes of the cart, the field or the action draw it again, and each render
 * schedules a new look at the position, as scrolling does. That look ends in show or hide, which
 * only alter the element and don't render, so the cycle stops there. Whether the button can be
 * tapped is kept in the CSS classes of the element.
 */
import { html, nothing } from 'lit-html';
import { __, BaseView, type BaseViewOptions, guardTaps, money } from '#framework';
import type { Cart } from '../models/Cart';
import { getStepForwardLabel } from './getStepForwardLabel';
import './StickyCartButtonView.css';

type Status = 'shown' | 'hidden' | 'disabled' | 'enabled' | 'missing-invoice';
type Field = 'total' | 'subtotal';
type Action = 'step-forward' | 'reserve' | 'checkout' | 'login';

interface StickyCartButtonViewOptions extends BaseViewOptions<Cart> {
  model: Cart;
  status?: Status;
  /** The sum that it shows. */
  field?: Field;
  /** What its button leads to. */
  action?: Action;
}

interface StickyBar {
  cart: Cart;
  field: Field;
  label: string;
  isEnabled: boolean;
  onTap(event: Event): void;
}

const stickyBar = ({ cart, field, label, isEnabled, onTap }: StickyBar) => html`
  <div>
    ${field === 'total' ? total(cart) : html`<b>${money(cart.get('productSubTotal').value)}</b>`}
    <p>${__('IVA e servizi inclusi')}</p>
    ${field === 'subtotal' ? html`<p>${__('Spese di spedizione escluse')}</p>` : nothing}
  </div>
  <button class="main-action" ?disabled=${!isEnabled} @click=${onTap}>${label}</button>`;

/**
 * Strikes through the earlier sum only when it is higher: a subtotal of 100 and a total of 80 show
 * both, equal sums show one.
 */
const total = (cart: Cart) => {
  const [price, before] = [cart.get('totalPrice').value, cart.get('subTotal').value];
  return html`
    <b>${money(price)}</b> ${before > price ? html`<s>${money(before)}</s>` : nothing}`;
};

/** From how far below the screen on the page's own button counts as near, in pixels. */
const NEAR = 120;

/**
 * The sum of the cart and its main action at the bottom of the screen, while the page's own button
 * for it is out of sight. Triggers "checkout".
 */
export class StickyCartButtonView extends BaseView<Cart> {
  // Agreed names:
  static readonly STATUS_SHOWN = 'shown';
  static readonly STATUS_HIDDEN = 'hidden';
  static readonly STATUS_DISABLED = 'disabled';
  static readonly STATUS_ENABLED = 'enabled';
  static readonly STATUS_MISSING_INVOICE = 'missing-invoice';
  static readonly FIELD_TOTAL = 'total';
  static readonly FIELD_SUBTOTAL = 'subtotal';
  static readonly ACTION_STEP_FORWARD = 'step-forward';
  static readonly ACTION_RESERVE = 'reserve';
  static readonly ACTION_CHECKOUT = 'checkout';
  static readonly ACTION_LOGIN = 'login';

  declare options: StickyCartButtonViewOptions;
  declare model: Cart;

  private scroller?: HTMLElement;
  private target?: HTMLElement;
  private scrollTimer = 0;
  /**
   * Each call restarts the wait, so the position is measured once, 20 ms after the last scroll
   * event. As a field it stays the same function, which removeEventListener needs to find it.
   */
  private onScroll = () => {
    clearTimeout(this.scrollTimer);
    this.scrollTimer = window.setTimeout(() => this.showIfNeeded(), 20);
  };
  private checkOut = guardTaps(() => this.trigger('checkout'));

  constructor(options: StickyCartButtonViewOptions) {
    // The given options come last and win over these defaults.
    super({ status: 'shown', field: 'subtotal', action: 'checkout', ...options });
    this.listenTo(this.model, 'change update reset', this.render);
    this.changeStatus(this.options.status!);
  }

  protected kitClass() {
    return 'sticky-cart-button';
  }

  onRender() {
    const { model: cart, options } = this;
    const bar = stickyBar({
      cart,
      field: options.field!,
      label: this.getLabel(),
      isEnabled: !this.isDisabled(),
      onTap: event => this.onCheckoutButtonClick(event),
    });
    this.renderTemplate(bar);
  }

  /** The page around it may be drawn in the same frame. */
  onAfterRender() {
    this.onScroll();
  }

  /** Whether it can be seen and whether it can be tapped are two things. */
  changeStatus(status: Status) {
    // Holds just the latest status of either kind: after "disabled" and then "shown" it says
    // "shown", though the button is still disabled. That is why isDisabled reads the classes.
    this.status = status;
    const { classList } = this.el;
    if (status === 'shown' || status === 'hidden') {
      classList.toggle('hide', status === 'hidden');
      // An inert bar can't be focused or tapped while it is hidden.
      this.el.inert = status === 'hidden';
      return;
    }
    // Both blocking classes can be present together, and only "enabled" takes them away.
    if (status === 'enabled') classList.remove('disabled', 'missing-invoice');
    else classList.add(status);
    // The disabled attribute of the button is worked out from the classes during a render, so they
    // must be changed first.
    this.render();
  }

  /** Agreed name. */
  changeField(field: Field) {
    this.options.field = field;
    this.render();
  }

  changeAction(action: Action) {
    this.options.action = action;
    this.render();
  }

  show() {
    this.changeStatus('shown');
  }

  hide() {
    this.changeStatus('hidden');
  }

  /** Follows a scrolling page, whose own button is given as such or by its selector. */
  setScrollerAndTarget(scroller?: HTMLElement, target?: HTMLElement | string) {
    // Must come before the field is overwritten, or the old scroller would keep its listener.
    // Calling without arguments stops here, which is how onDestroy lets go of the page.
    this.scroller?.removeEventListener('scroll', this.onScroll);
    this.scroller = undefined;
    if (!scroller || !target) return;
    this.scroller = scroller;
    // A selector is looked up once, now. If the page later replaces that button, this must be
    // called again.
    this.target =
      typeof target === 'string'
        ? (scroller.querySelector<HTMLElement>(target) ?? undefined)
        : target;
    scroller.addEventListener('scroll', this.onScroll, { passive: true });
    this.showIfNeeded();
  }

  /**
   * The order matters: an empty cart hides the bar whatever the page looks like, and without a
   * scroller or a target there is nothing to compare, so the bar shows.
   */
  shouldShowStickyButton() {
    const { scroller, target } = this;
    if (this.model.isEmpty()) return false;
    if (!scroller || !target) return true;
    // At the very top of a page that can scroll, the bar shows even if the page's own button is
    // near.
    if (scroller.scrollTop === 0 && this.isOverflowing(scroller)) return true;
    // With a height of 600 the bar shows while the button's top is below 720. At 700 it hides, and
    // it stays hidden once the button has scrolled off above.
    return scroller.clientHeight + NEAR < target.getBoundingClientRect().top;
  }

  isOverflowing({ scrollHeight, clientHeight }: HTMLElement) {
    return scrollHeight > clientHeight;
  }

  onCheckoutButtonClick(event: Event) {
    event.preventDefault();
    event.stopPropagation();
    // The event is swallowed even when disabled; only the checkout depends on the state.
    if (!this.isDisabled()) this.checkOut();
  }

  onDestroy() {
    super.onDestroy();
    clearTimeout(this.scrollTimer);
    this.setScrollerAndTarget();
  }

  private showIfNeeded() {
    if (this.shouldShowStickyButton()) this.show();
    else this.hide();
  }

  private isDisabled() {
    const { classList } = this.el;
    return classList.contains('disabled') || classList.contains('missing-invoice');
  }

  private getLabel() {
    const labels = {
      'step-forward': getStepForwardLabel(this.model),
      reserve: __('Prenota'),
      checkout: __('Continua'),
      login: __('Accedi'),
    };
    return labels[this.options.action!];
  }
}
