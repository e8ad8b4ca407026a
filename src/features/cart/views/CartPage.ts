/*
 * Draws the cart's page and takes the shopper from there to the checkout. The cart model is the
 * shared state: its events, and some of pubsub, ask for a render, and onRender first brings the
 * line views in step with the entries and then lays out lines, coupon, discounts and summary in
 * one or two columns. onNavigate starts a reading of the cart, and while there are no lines the
 * content gives way to a placeholder, a retry or the empty view. Either checkout button leads
 * through sign-in, fingerprint and pending taps before an order is made and the checkout's code is
 * loaded.
 */
import { html, type TemplateResult } from 'lit-html';
import { repeat } from 'lit-html/directives/repeat.js';
import { __, context, device, type PageViewOptions, pubsub, RetryView } from '#framework';
import {
  AppSearchBarView,
  askFirst,
  loadCode,
  openPage,
  openSignIn,
  PageViewWithAriaHiddenHandler,
  report,
  requestFingerPrint,
  whileBusy,
} from '#shell';
import { ChangedCartError } from '../models/agreement';
import type { Cart } from '../models/Cart';
import type { CartEntry } from '../models/CartEntries';
import { changeCart } from '../models/changeCart';
import { CartCouponView } from './CartCouponView';
import { CartDiscountsView } from './CartDiscountsView';
import { CartEmptyView } from './CartEmptyView';
import { CartEntryView } from './CartEntryView';
import { CartSummaryView } from './CartSummaryView';
import { StickyCartButtonView } from './StickyCartButtonView';
import './CartPage.css';
import './purchasePage.css';

declare module '../../../framework/pubsub' {
  interface AppEvents {
    /** The shopper has given up the whole cart. */
    resetCart: [];
  }
}

/** "large" has two columns. */
type Layout = 'small' | 'large';

interface CartPageOptions extends PageViewOptions<Cart> {
  /** "large" on a tablet that lies on its side, unless given. */
  layout?: Layout;
}

interface CartScreen {
  layout: Layout;
  lines: HTMLElement[];
  coupon: HTMLElement;
  discounts: HTMLElement;
  summary: HTMLElement;
  /** Has the summary's button at hand while that is out of sight. */
  stickyButton: HTMLElement;
  /** Takes the place of all that while there is no line. */
  standIn?: HTMLElement | TemplateResult;
}

const cartScreen = (screen: CartScreen) => html`
  <div class="content" ?hidden=${screen.standIn !== undefined}>
    ${screen.layout === 'large' ? twoColumns(screen) : oneColumn(screen)}
  </div>
  ${screen.standIn}`;

const oneColumn = ({ lines, coupon, discounts, summary, stickyButton }: CartScreen) => html`
  <div class="scroller overflow-scroll">
    ${linesList(lines)} ${coupon} ${discounts} ${summary}
  </div>
  ${stickyButton}`;

const twoColumns = ({ lines, coupon, discounts, summary }: CartScreen) => html`
  <div class="scroller overflow-scroll">${linesList(lines)} ${discounts}</div>
  <div class="side overflow-scroll">${coupon} ${summary}</div>`;

/**
 * Each element is its own key, so repeat moves existing nodes when the order changes instead of
 * putting another line's element into an old list item.
 */
const linesList = (lines: HTMLElement[]) => html`
  <ul class="lines">
    ${repeat(
      lines,
      line => line,
      line => html`<li>${line}</li>`,
    )}
  </ul>`;

const placeholder = () => html`
  <div class="lines-placeholder" role="status" aria-label=${__('Caricamento in corso')}>
    <div></div>
    <div></div>
  </div>`;

/** How many lines are built in one frame. */
const LINES_AT_ONCE = 2;

/** The first page of the cart's tab. */
export class CartPage extends PageViewWithAriaHiddenHandler<Cart> {
  declare options: CartPageOptions;
  declare model: Cart;

  protected barColor = 'C0';
  private bar = new AppSearchBarView({
    state: this.state,
    popViewOnBackButton: false,
    addClass: 'cart-page-navigation-bar',
    left: html`<i class="button-cart-delete icon-trash" aria-label=${__('Svuota il carrello')}></i>`,
    center: __('Carrello'),
    hideBackButton: true,
  });
  private coupon = new CartCouponView({ collection: this.model.vouchers, cart: this.model });
  private discounts = new CartDiscountsView({ collection: this.model.cartDiscounts });
  private summary = new CartSummaryView({
    state: this.state,
    collection: this.model.entries,
    model: this.model,
  });
  private stickyButton = new StickyCartButtonView({
    state: this.state,
    model: this.model,
    status: 'hidden',
  });
  private empty = new CartEmptyView();
  private isDeleting = false;

  constructor(options: CartPageOptions) {
    // The app's cart comes after the spread, so it wins over a model in the options. The field
    // initialisers above run once super() has returned and can therefore use this.model and
    // this.state.
    super({ ...options, model: context.cart! });
    const isLandscape = device.getViewport().orientation === 'landscape';
    this.setDefaultOptions({ layout: this.isTablet && isLandscape ? 'large' : 'small' });
    this.el.classList.toggle('large', this.options.layout === 'large');

    this.addSubView('navigationBar', this.bar);
    this.addSubView('coupon', this.coupon);
    this.addSubView('discounts', this.discounts);
    this.addSubView('summary', this.summary);
    this.addSubView('stickyCartButton', this.stickyButton);
    this.addSubView('cartEmpty', this.empty);

    this.listenTo(this.model, 'change update reset idle', this.render);
    this.listenTo(pubsub, 'cart:reload', this.render);
    this.listenTo(this.bar, 'leftClick', this.onClickDeleteCart);
    this.listenTo(this.coupon, 'focus', this.onCouponFocus);
    this.listenTo(this.summary, 'checkout', this.proceedWithCheckout);
    this.listenTo(this.stickyButton, 'checkout', this.proceedWithCheckout);
    this.listenTo(this.state, 'clearStack', this.scrollTop);
    this.listenTo(this.model, 'end', this.scrollTop);
    this.listenTo(pubsub, 'login logout', this.onLoginLogout);
    this.el.addEventListener('touchmove', () => this.closeKeyboard(), { passive: true });
    this.onLoginLogout();
  }

  addClass() {
    return 'cart-page purchase-page';
  }

  get listName() {
    return 'cart';
  }

  /** The tab came to the front with this page on top. */
  onNavigate() {
    const { model } = this;
    // Not awaited: the reports below describe the cart as it is known before the reading ends.
    this.readCart();
    if (model.isEmpty()) {
      report('screenView', {
        event: 'openScreen',
        screenType: 'checkout',
        screenName: 'cart empty',
        productEntryNumber: model.get('productEntryNumber'),
      });
    } else {
      report('checkoutStep1', { ...model.toAnalytics(1, 'cart'), screenName: 'cart page' });
    }
    report('select_content', { content_type: 'footer', item_id: 'cart' });
  }

  onRender(rendered: boolean) {
    const { model, bar, coupon, discounts, summary, stickyButton, empty } = this;
    // Lines are brought up to date first, because getLines leaves out entries that have no view
    // yet.
    this.updateLines();
    const screen = cartScreen({
      layout: this.options.layout!,
      lines: this.getLines().map(line => line.el),
      coupon: coupon.el,
      discounts: discounts.el,
      summary: summary.el,
      stickyButton: stickyButton.el,
      standIn: this.getStandIn(),
    });
    this.renderTemplate(screen);
    if (model.isEmpty()) bar.hideBackButton();
    else bar.showBackButton();
    if (rendered) return;
    for (const view of [coupon, discounts, summary, empty]) view.render();
    if (this.options.layout === 'small') this.showStickyButton();
  }

  scrollTop() {
    const scroller = this.getScroller();
    if (scroller) this.scrollToElement(scroller, 0, false);
  }

  async onClickDeleteCart() {
    // The flag is up from the first tap until the question is answered and the deletion has been
    // tried, so further taps in between do nothing.
    if (this.isDeleting) return;
    this.isDeleting = true;
    const message = __('Sicuro di voler eliminare il carrello?');
    if (await askFirst({ title: __('Elimina'), message })) await this.deleteCart();
    this.isDeleting = false;
  }

  /** The field stays in sight above the keyboard. */
  onCouponFocus() {
    const { form } = this.coupon;
    // The scrolling ancestor is looked up from the form, because in two columns the coupon stands
    // in the side column and not in the element that getScroller finds.
    this.scrollToElement(form.el.closest<HTMLElement>('.overflow-scroll')!, form.el, true, 88);
    const field = form.input.input as HTMLInputElement;
    if (this.isIos) setTimeout(() => form.forceCarretRedraw(field), 200);
  }

  onLoginLogout() {
    this.stickyButton.changeAction(context.auth.isLoggedIn() ? 'step-forward' : 'login');
  }

  /** Whoever has to sign in first looks at the cart again: it may hold more by then. */
  async proceedWithCheckout() {
    // The second argument tells whether the shopper was signed in before the call. Someone who has
    // just signed in therefore stops here and has to tap again.
    const wasSignedIn = await new Promise<boolean>(resolve =>
      openSignIn((_isSignedIn, wasAlreadySignedIn) => resolve(wasAlreadySignedIn)),
    );
    // The checks run in this order and the first that fails ends the checkout, so no fingerprint
    // is asked for after a fresh sign-in and no taps are sent after a refused fingerprint.
    if (
      !wasSignedIn ||
      !(await new Promise<boolean>(requestFingerPrint)) ||
      !(await this.sendTaps())
    )
      return;

    const { state, model } = this;
    const order = await whileBusy(makeOrder(model));
    const code = order && (await loadCode(() => import('../../checkout')));
    if (code) openPage(place => new code.CheckoutPage({ ...place, model, order }), { state });
  }

  private getScroller() {
    return this.el.querySelector<HTMLElement>('.scroller') ?? undefined;
  }

  private async readCart() {
    const { model } = this;
    // Without the old retry view, getRetry has to build a new one if this reading fails too. The
    // render that follows shows the present state without waiting for the answer.
    this.removeSubView('retry');
    this.render();
    try {
      await model.open();
    } catch (failure) {
      if (!model.isEmpty()) tellTimeout(failure as JQuery.jqXHR);
    }
  }

  /** What the page shows without any line. */
  private getStandIn() {
    const { model } = this;
    if (!model.isEmpty()) return undefined;
    // A cart that was read and has no lines is really empty. One that isn't read yet gets the
    // retry if it is unreadable and the placeholder otherwise.
    if (model.isRead()) return this.empty.el;
    return model.isUnreadable() ? this.getRetry().el : placeholder();
  }

  private getRetry() {
    const known = this.getSubView<RetryView>('retry');
    if (known) return known;
    const retry = new RetryView({
      text: __('Non siamo riusciti a leggere il tuo carrello.'),
      retry: () => this.readCart(),
    });
    this.addSubView('retry', retry);
    return retry.render();
  }

  /** Each line keeps its view as long as its product is in the cart. */
  private updateLines() {
    const { entries } = this.model;
    for (const [name, view] of this.views) {
      // Entries are compared as objects: one replaced by a new object for the same product loses
      // its view here and counts as missing below.
      if (view instanceof CartEntryView && !entries.includes(view.model)) this.removeSubView(name);
    }
    const missing = entries.filter(entry => !this.getSubView(getName(entry)));
    // With five missing entries the passes build two, two and one; the last finds no more than two
    // missing and asks for no further render.
    for (const entry of missing.slice(0, LINES_AT_ONCE)) this.addLine(entry);
    if (missing.length > LINES_AT_ONCE) this.render(); // goes on in the next frame
  }

  /** In the order of the cart. */
  private getLines() {
    return this.model.entries
      .map(entry => this.getSubView<CartEntryView>(getName(entry)))
      .filter(line => line !== undefined);
  }

  private addLine(entry: CartEntry) {
    const { state, model: cart } = this;
    const line = new CartEntryView({ state, model: entry, cart });
    this.addSubView(getName(entry), line);
    line.render();
  }

  private showStickyButton() {
    this.stickyButton.render();
    // The page's own button is drawn in the next frame.
    setTimeout(() => {
      // The target is the button in the summary's template, so the class name has to stay the same
      // in both places.
      this.stickyButton.setScrollerAndTarget(this.getScroller(), '.js-button-checkout');
    }, 100);
  }

  private async deleteCart() {
    if (!(await changeCart(this.model.giveUp(), { isQuiet: true }))) return;
    pubsub.trigger('resetCart');
    report('removeFromCart');
  }

  /** What the shopper has tapped last belongs to the order. */
  private async sendTaps() {
    const answers = await Promise.all(this.getLines().map(line => line.sendTaps()));
    // Answers of true, false and true stop the checkout. every() is true for an empty list, so a
    // cart without lines needs a check of its own.
    return answers.every(Boolean) && !this.model.isEmpty();
  }
}

async function makeOrder(cart: Cart) {
  const order = await cart.createOrder();
  await cart.prepareOrder(order);
  // The cart may have changed during the two waits above; the error keeps an order for an empty
  // cart from reaching the checkout page.
  if (cart.isEmpty()) throw new ChangedCartError(cart);
  return order;
}

/** A line's number can become that of another one, its product stays. */
function getName({ product }: CartEntry) {
  // A product id of 42 gives "entry-42"; the prefix keeps lines apart from fixed names such as
  // "summary" and "retry".
  return `entry-${product.id}`;
}

/** With the last lines still on screen, any other failure is nothing to the shopper. */
function tellTimeout(failure: JQuery.jqXHR) {
  if (failure.statusText === 'timeout') pubsub.trigger('error', failure);
}
