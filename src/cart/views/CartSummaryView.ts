/*
 * Draws the lines of a cart with their sums, in one of two forms set by the type option. The cart
 * form leaves out the delivery cost and the final total, and ends with a price block, a checkout
 * button and the quick payment buttons. The checkout form shows those two sums and has no buttons
 * to pay. Changes of the cart, of the sign-in and of the services each render the whole template
 * again, while the payment buttons are made once and keep their elements. A tap on the checkout
 * button only triggers an event, so whoever listens decides what follows.
 */
import { html, nothing, render, type TemplateResult } from 'lit-html';
import { repeat } from 'lit-html/directives/repeat.js';
import { ButtonPayPalView, LateApplePayView } from '../../buttons';
import type { Money } from '../../catalogue/models/BaseProduct';
import {
  __,
  AppView,
  type BaseViewOptions,
  context,
  guardTaps,
  money,
  pubsub,
} from '../../framework';
import { getServerUrl, openDeliveryInformation, openLegalPage, openOutside } from '../../shell';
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

const summary = (view: CartSummaryView) => {
  const isCart = view.options.type === 'cart';
  // Both discounts must be set before a render, because their values are read without a check. The
  // delivery cost and the total may be missing, and then show as 0 through sum.
  const { deliveryCost, loyaltyDiscount, totalDiscounts, totalPrice } = view.model.attributes;
  return html`
    <h2>${__('Riepilogo')}</h2>
    <ul>
      ${repeat(
        view.collection.models,
        line => line.cid,
        line => summaryLine(line, view),
      )}
    </ul>
    <dl>
      ${isCart ? nothing : sum(__('Spese di spedizione'), deliveryCost)}
      ${loyaltyDiscount!.value > 0 ? sum(__('Sconto loyalty'), loyaltyDiscount) : nothing}
      ${totalDiscounts!.value > 0 ? sum(__('Sconti'), totalDiscounts) : nothing}
      ${
        isCart
          ? nothing
          : sum(html`<b>${__('Totale')}</b> <small>${__('IVA inclusa')}</small>`, totalPrice)
      }
    </dl>
    <section class="customer-service">
      <h3>${__('Assistenza Clienti')}</h3>
      <button @click=${view.onInfoClick}>${__('Maggiori informazioni qui')}</button>
      ${
        isCart
          ? html`
              <button @click=${view.onInfoResoRitiro}>${__('Reso e diritto di recesso')}</button>`
          : nothing
      }
    </section>
    ${isCart ? totalBlock(view) : nothing}`;
};

const summaryLine = (line: CartEntry, view: CartSummaryView) => {
  const { attributes, product, activeServices } = line;
  const { leadTimeMin, leadTimeMax, quantity, basePrice } = attributes;
  const isCheckout = view.options.type === 'checkout';
  // Passing isKnown as true skips the stock check that deliveryEstimate makes by default. The
  // line's own days count only at the checkout and only when both are there. Otherwise days is
  // undefined, and the estimate falls back to the days of the product.
  const delivery = deliveryEstimate({
    cart: view.model,
    product,
    isKnown: true,
    days: isCheckout && leadTimeMin && leadTimeMax ? { leadTimeMin, leadTimeMax } : undefined,
    onExplain: () => view.onDeliveryInfoClick(),
  });
  // One entry holds several rows: the product, then its active services, then the products chosen
  // with it. With store pickup the checkout drops the estimate, while the cart keeps it, since it
  // then names the store.
  return html`
    <li>
      ${summaryRow(product.get('title'), quantity, basePrice?.value)}
      ${isCheckout && view.model.isDeliveryModePickUpStoreSync() ? nothing : delivery}
      ${activeServices.map(({ attributes: service }) =>
        summaryRow(service.title, service.quantity, service.totalPrice?.value),
      )}
      ${line
        .listChosen()
        .map(({ product, attributes: { quantity } }) =>
          summaryRow(product.get('title'), quantity, product.price.getSellingPrice()),
        )}
    </li>`;
};

/** Prices are those before the discounts, which have a row of their own. */
const summaryRow = (title = '', quantity = 0, price = 0) => html`
  <p class="title">${title}</p>
  <p class="amount"><span>${quantity} ${__('Quantità')}</span> ${money(price)}</p>`;

const sum = (name: string | TemplateResult, amount?: Money) => html`
  <div><dt>${name}</dt><dd>${money(amount?.value ?? 0)}</dd></div>`;

const totalBlock = (view: CartSummaryView) => {
  const { productSubTotal, subTotal } = view.model.attributes;
  // The price shown large is productSubTotal, and subTotal is struck through beside it only when
  // it is higher. With 90 and 100 the shopper sees 90 and a struck 100; with 100 and 100 just one
  // price.
  const total = productSubTotal!.value;
  return html`
    <div class="total">
      <p class="price">
        ${money(total)} ${subTotal!.value > total ? html`<s>${money(subTotal!.value)}</s>` : nothing}
      </p>
      <p>${__('IVA e servizi inclusi. Spese di spedizione escluse.')}</p>
      <button class="main-action js-button-checkout" @click=${view.onCheckout}>${view.getCheckoutLabel()}</button>
      ${view.quickPurchases.map(button => button.el)}
    </div>`;
};

/** What is in the cart and what it costs. On the cart's page it triggers "checkout". */
export class CartSummaryView extends AppView<Cart> {
  /**
   * These three lines only narrow the inherited types. Without "declare" they could become real
   * fields, set to undefined after the parent constructor has filled them.
   */
  declare options: CartSummaryViewOptions;
  declare model: Cart;
  declare collection: CartEntries;

  /**
   * Field initialisers run as soon as super returns, so the options and the model are already
   * there, and the constructor can go through this list right after. At the checkout it is empty,
   * and the loops over it do nothing.
   */
  quickPurchases =
    this.options.type === 'cart'
      ? [
          new ButtonPayPalView({ cart: this.model, ignoreStep1: true }),
          new LateApplePayView({ cart: this.model }),
        ]
      : [];
  private checkOut = guardTaps(() => this.trigger('checkout', { ignoreStep1: true }));

  constructor(options: CartSummaryViewOptions) {
    // The default comes first so that the caller's type wins. Leave the key out to get "cart",
    // since an explicit undefined would replace it.
    super({ type: 'cart', ...options });
    for (const button of this.quickPurchases) this.addSubView(button.cid, button);
    this.listenTo(this.model, 'change update reset', this.render); // also of its lines
    // The label of the checkout button depends on the sign-in, which is read from the context and
    // not from the cart.
    this.listenTo(pubsub, 'login logout', this.render);
    this.listenTo(pubsub, 'change:services', this.render);
    this.debounce('onInfoClick');
    this.debounce('onInfoResoRitiro');
  }

  addClass() {
    return 'cart-page-summary';
  }

  onRender(rendered: boolean) {
    // The template passes methods such as onInfoClick unbound. The host option makes lit-html call
    // them with this view as "this"; without it they would lose the view.
    render(summary(this), this.el, { host: this });
    if (!rendered) for (const button of this.quickPurchases) button.render();
  }

  getCheckoutLabel() {
    // Only the label differs for a shopper who is signed out: onCheckout triggers the same event
    // in both cases.
    return context.auth.isLoggedIn() ? getStepForwardLabel(this.model) : __('Accedi');
  }

  onCheckout(event: Event) {
    // The event is stopped before the guarded function runs, so this holds for a repeated tap too,
    // whatever the guard does with it.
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
