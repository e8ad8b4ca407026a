/*
 * Draws the summary of the cart in two variants, chosen by the type option. The cart's variant
 * ends with a total, a checkout button and the quick payment buttons, while the checkout's variant
 * adds rows for delivery and total and leaves the button to its page. The templates are plain
 * functions that receive the cart, its lines and the handlers in one Summary object. Changes of
 * the cart, of the login and of the services each ask for a render, which builds that object anew.
 */
import { html, nothing, type TemplateResult } from 'lit-html';
import { repeat } from 'lit-html/directives/repeat.js';
import { ButtonPayPalView, LateApplePayView } from '#buttons';
import { __, AppView, type BaseViewOptions, context, guardTaps, money, pubsub } from '#framework';
import { getServerUrl, openDeliveryInformation, openLegalPage, openOutside } from '#shell';
import type { Money } from '../../catalogue/models/BaseProduct';
import type { Cart } from '../models/Cart';
import type { CartEntries, CartEntry } from '../models/CartEntries';
import { deliveryEstimate } from './deliveryEstimate';
import { getStepForwardLabel } from './getStepForwardLabel';
import './CartSummaryView.css';

interface CartSummaryViewOptions extends BaseViewOptions<Cart> {
  model: Cart;
  collection: CartEntries;
  /** The checkout has a button of its own, and shows the sum with the delivery. */
  type?: 'cart' | 'checkout';
}

interface Summary {
  cart: Cart;
  lines: CartEntry[];
  isCheckout: boolean;
  checkoutLabel: string;
  /** Buttons that pay the whole cart at once. */
  quickPurchases: HTMLElement[];
  onCheckout(event: Event): void;
  onExplainDelivery(): void;
  onOpenHelp(): void;
  onOpenReturns(): void;
}

const cartSummary = (summary: Summary) => {
  const { cart, lines, isCheckout, onOpenHelp, onOpenReturns } = summary;
  // The two discounts are read without a check, so the cart must hold them before the first
  // render, even when they are zero. Delivery cost and total price may be missing and then show as
  // zero.
  const { deliveryCost, loyaltyDiscount, totalDiscounts, totalPrice } = cart.attributes;
  return html`
    <h2>${__('Riepilogo')}</h2>
    <ul>
      ${repeat(
        lines,
        line => line.cid,
        line => summaryLine(line, summary),
      )}
    </ul>
    <dl>
      ${isCheckout ? sum(__('Spese di spedizione'), deliveryCost) : nothing}
      ${loyaltyDiscount!.value > 0 ? sum(__('Sconto loyalty'), loyaltyDiscount) : nothing}
      ${totalDiscounts!.value > 0 ? sum(__('Sconti'), totalDiscounts) : nothing}
      ${
        isCheckout
          ? sum(html`<b>${__('Totale')}</b> <small>${__('IVA inclusa')}</small>`, totalPrice)
          : nothing
      }
    </dl>
    <section class="customer-service">
      <h3>${__('Assistenza Clienti')}</h3>
      <button @click=${onOpenHelp}>${__('Maggiori informazioni qui')}</button>
      ${
        isCheckout
          ? nothing
          : html`<button @click=${onOpenReturns}>${__('Reso e diritto di recesso')}</button>`
      }
    </section>
    ${isCheckout ? nothing : totalBlock(summary)}`;
};

/**
 * One list item holds the line and the entries chosen with it: a line with two chosen entries
 * gives three blocks, each with its product, delivery and services.
 */
const summaryLine = (line: CartEntry, summary: Summary) => html`
  <li>${[line, ...line.listChosen()].map(entry => purchase(entry, summary))}</li>`;

const purchase = (entry: CartEntry, { cart, isCheckout, onExplainDelivery }: Summary) => {
  const { attributes, product } = entry;
  const { leadTimeMin, leadTimeMax } = attributes;
  // Days are passed on only at the checkout and only if both lead times are set; a lead time of 0
  // counts as not set, and the estimate then gets no days.
  const delivery = deliveryEstimate({
    cart,
    product,
    isKnown: true,
    days: isCheckout && leadTimeMin && leadTimeMax ? { leadTimeMin, leadTimeMax } : undefined,
    onExplain: onExplainDelivery,
  });
  return [
    productRow(entry),
    isCheckout && cart.isDeliveryModePickUpStoreSync() ? nothing : delivery,
    serviceRows(entry),
  ];
};

/**
 * Three pieces at a base price of 20 pass on 60, which summaryRow divides again to show "3 × 20"
 * beside the 60. A single piece gets no unit price, and a quantity of 0 is never divided by.
 */
const productRow = ({ product, attributes: { quantity = 0, basePrice } }: CartEntry) =>
  summaryRow(product.get('title'), quantity, quantity * (basePrice?.value ?? 0));

const serviceRows = ({ activeServices }: CartEntry) =>
  activeServices.map(({ attributes: { title, quantity, totalPrice } }) =>
    summaryRow(title, quantity, totalPrice?.value),
  );

/** Prices are those before the discounts, which have a row of their own. */
const summaryRow = (title = '', quantity = 0, total = 0) => html`
  <p class="title">${title}</p>
  <p class="amount">
    <span>
      ${quantity} ${__('Quantità')} ${quantity > 1 ? `× ${money(total / quantity)}` : ''}
    </span>
    ${money(total)}
  </p>`;

const sum = (name: string | TemplateResult, amount?: Money) => html`
  <div><dt>${name}</dt><dd>${money(amount?.value ?? 0)}</dd></div>`;

const totalBlock = ({ cart, checkoutLabel, quickPurchases, onCheckout }: Summary) => {
  const { productSubTotal, subTotal } = cart.attributes;
  // With a product subtotal of 100 and a subtotal of 120 the shopper sees 100 and a struck-through
  // 120. If both are equal, nothing is struck through.
  const total = productSubTotal!.value;
  return html`
    <div class="total">
      <p class="price">
        ${money(total)} ${subTotal!.value > total ? html`<s>${money(subTotal!.value)}</s>` : nothing}
      </p>
      <p>${__('IVA e servizi inclusi. Spese di spedizione escluse.')}</p>
      <button class="main-action js-button-checkout" @click=${onCheckout}>${checkoutLabel}</button>
      ${quickPurchases}
    </div>`;
};

/** What is in the cart and what it costs. On the cart's page it triggers "checkout". */
export class CartSummaryView extends AppView<Cart> {
  declare options: CartSummaryViewOptions;
  declare model: Cart;
  declare collection: CartEntries;

  /**
   * Built after super(), when the default type is already among the options. The checkout's
   * variant gets an empty list, so the loops over it need no check of the type.
   */
  private quickPurchases =
    this.options.type === 'cart'
      ? [
          new ButtonPayPalView({ cart: this.model, ignoreStep1: true }),
          new LateApplePayView({ cart: this.model }),
        ]
      : [];
  /**
   * Made once for each view and not on each render, so whatever guardTaps remembers between taps
   * outlasts a redraw.
   */
  private checkOut = guardTaps(() => this.trigger('checkout', { ignoreStep1: true }));

  constructor(options: CartSummaryViewOptions) {
    super({ type: 'cart', ...options });
    for (const button of this.quickPurchases) this.addSubView(button.cid, button);
    this.listenTo(this.model, 'change update reset', this.render); // also of its lines
    this.listenTo(pubsub, 'login logout', this.render);
    this.listenTo(pubsub, 'change:services', this.render);
    // These two methods are named by strings, so renaming one means changing it here as well.
    this.debounce('onInfoClick');
    this.debounce('onInfoResoRitiro');
  }

  addClass() {
    return 'cart-page-summary';
  }

  onRender(rendered: boolean) {
    const { model: cart, collection, options, quickPurchases } = this;
    const summary = cartSummary({
      cart,
      lines: collection.models,
      isCheckout: options.type === 'checkout',
      checkoutLabel: context.auth.isLoggedIn() ? getStepForwardLabel(cart) : __('Accedi'),
      quickPurchases: quickPurchases.map(({ el }) => el),
      onCheckout: event => this.onCheckout(event),
      onExplainDelivery: () => this.onDeliveryInfoClick(),
      onOpenHelp: () => this.onInfoClick(),
      onOpenReturns: () => this.onInfoResoRitiro(),
    });
    this.renderTemplate(summary);
    // The payment buttons are rendered once; later passes only put their elements back into the
    // template.
    if (!rendered) for (const button of quickPurchases) button.render();
  }

  onCheckout(event: Event) {
    // The tap is used up here, so listeners further up don't see it as well; the page learns of it
    // through "checkout".
    event.preventDefault();
    event.stopPropagation();
    this.checkOut();
  }

  onDeliveryInfoClick() {
    const isCart = this.options.type === 'cart';
    openDeliveryInformation(this.state!, isCart ? 'PDPCART' : 'CHECKOUT');
  }

  onInfoClick() {
    openOutside(getServerUrl('/online/assistenza-clienti'));
  }

  onInfoResoRitiro() {
    const title = 'Reso e diritto di recesso';
    openLegalPage('resoritiro', title, 'info/withdrawal-rights', this.state);
  }
}
