import { html, nothing } from 'lit-html';
import { __, context, env, money, type Price } from '#framework';
import { AccessibilityAriaLabelsValuesEnum, openUrlOrAppActionUrl } from '#shell';
import { ProductSectionView } from './ProductSectionView';
import './ProductInstalmentsView.css';

declare global {
  interface Window {
    /** The library that fills the banners of the instalment provider, once it is loaded. */
    KlarnaOnsiteService?: { push(event: { eventName: 'refresh-placements' }): void };
  }
}

const klarnaBanner = (price: Price) => html`
  <klarna-placement
    data-key="credit-promotion-auto-size"
    data-locale="it-IT"
    data-purchase-amount=${getPriceKlarna(price)}
  ></klarna-placement>`;

const paypalBanner = (price: Price, onClickPaypalBanner: () => void) => html`
  <p class="paypal">
    ${__('Paga in 3 rate da')} <b>${money(getPriceForPaypalCalculated(price.getSellingPrice()))}</b>
    ${__('senza interessi')} <span class="word-mark">Pay<span>Pal</span></span>
    <button aria-label=${AccessibilityAriaLabelsValuesEnum.PAYPAL_BANNER} @click=${onClickPaypalBanner}>
      ${__('Scopri di più')}
    </button>
  </p>`;

/** The ways to pay the product little by little. */
export class ProductInstalmentsView extends ProductSectionView {
  addClass() {
    return 'product-instalments';
  }

  onRender() {
    const { model } = this;
    const { price } = model;
    const hasPrice = model.hasPrice();
    const hasKlarna = hasPrice && model.isKlarnaEnabled();
    const hasPaypal = hasPrice && model.isPaypalEnabled();
    this.el.hidden = !hasKlarna && !hasPaypal;
    this.renderTemplate(html`
      ${hasKlarna ? klarnaBanner(price) : nothing}
      ${hasPaypal ? paypalBanner(price, () => this.onClickPaypalBanner()) : nothing}`);
    if (!hasKlarna) return;
    context.configuration.trigger('instalments');
    window.KlarnaOnsiteService?.push({ eventName: 'refresh-placements' });
  }

  onClickPaypalBanner() {
    openUrlOrAppActionUrl(env.BANNER_PAYPAL_REDIRECT_URL);
  }
}

/** The amount in cents, as the provider's element takes it. */
export function getPriceKlarna(price: Price) {
  return Math.round(price.getSellingPrice() * 100);
}

/** The first of three instalments: the provider rounds it down before the cents are rounded. */
export function getPriceForPaypalCalculated(amount: number) {
  return Math.round((amount * 0.33333 + Number.EPSILON) * 100) / 100;
}
