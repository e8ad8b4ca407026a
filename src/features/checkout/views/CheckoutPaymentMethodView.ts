/*
 * Draws one way to pay as a radio tile and keeps its look in step with the order. A change of the
 * method redraws the tile, while a change of the order's payment code or card token just moves the
 * active state. Taps are passed on as an event and the order is left alone here; two exported
 * predicates say whether a method is the current choice and whether it may become one.
 */
import { html, nothing } from 'lit-html';
import { __, BaseView, type BaseViewOptions, env } from '#framework';
import type { CartPaymentMethod } from '../../cart/models/CartPaymentMethods';
import type { PlaceOrder } from '../models/PlaceOrder';
import { expiration, expiredBadge, getLogoClass } from './paymentMethod';
import './CheckoutPaymentMethodView.css';

interface CheckoutPaymentMethodViewOptions extends BaseViewOptions<CartPaymentMethod> {
  model: CartPaymentMethod;
  order: PlaceOrder;
}

const savedCard = (card: CartPaymentMethod) => html`
  ${card.isExpired() ? nothing : html`<i class="icon-check"></i>`}
  <i class="payment-logo"></i>
  <span class="card">
    <b>${card.getName()}</b>
    <span>${card.get('owner')}</span>
    ${card.isExpired() ? expiredBadge(card) : expiration(card)}
    ${card.isDefault() ? html`<b class="payment-badge">${__('Preferita')}</b>` : nothing}
  </span>`;

const paymentMode = (mode: CartPaymentMethod) => html`
  <i class="payment-logo"></i>
  <small>${mode.getName()}</small>`;

/** A way to pay, or a saved card. Triggers "click" (method, tile). */
export class CheckoutPaymentMethodView extends BaseView<CartPaymentMethod> {
  declare options: CheckoutPaymentMethodViewOptions;
  declare model: CartPaymentMethod;

  preinitialize() {
    super.preinitialize();
    this.tagName = 'button';
    this.attributes = { role: 'radio' };
    this.events = { click: 'onClick' };
  }

  constructor(options: CheckoutPaymentMethodViewOptions) {
    super(options);
    const changes = 'change:paymentModeCode change:creditCardToken';
    this.listenTo(options.order, changes, this.checkIfActive);
    this.listenTo(this.model, 'change', this.render);
  }

  addClass() {
    return 'checkout-payment-method';
  }

  onRender() {
    const { model, el } = this;
    const logo = getLogoClass(model);
    el.classList.add(logo, `js-${logo}`);
    el.classList.toggle('expired', model.isExpired());
    el.classList.toggle('default', model.isDefault());
    // The button stays clickable when it can't be chosen, so a tap on an expired card still
    // triggers "click"; the list decides what to do with it.
    el.ariaDisabled = String(!canBeChosen(model));
    this.renderTemplate(model.isToken() ? savedCard(model) : paymentMode(model));
    this.checkIfActive();
  }

  activate(isActive: boolean) {
    this.el.classList.toggle('active', isActive);
    this.el.ariaChecked = String(isActive);
  }

  checkIfActive() {
    this.activate(isChosen(this.model, this.options.order));
  }

  onClick() {
    this.trigger('click', this.model, this);
  }
}

/**
 * A saved card and the plain card mode share one payment code, so the token tells them apart. With
 * the card code and token "card-2", the saved card whose id is card-2 is chosen and the plain mode
 * isn't; with a null token it is the other way round.
 */
export function isChosen(method: CartPaymentMethod, order: PlaceOrder) {
  const { paymentModeCode, creditCardToken } = order.attributes;
  const isCard = paymentModeCode === env.PAYMENT_METHODS.INGENICO_CARD;
  if (method.isToken()) return isCard && creditCardToken === method.id;
  return paymentModeCode === method.id && !(isCard && creditCardToken);
}

/**
 * Expiry counts for saved cards alone; a method without supportServices is refused whatever it is.
 */
export function canBeChosen(method: CartPaymentMethod) {
  return Boolean(method.get('supportServices')) && !(method.isToken() && method.isExpired());
}
