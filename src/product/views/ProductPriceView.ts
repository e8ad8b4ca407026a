/*
 * Shows the selling price of a product and, below it, the reference prices it is compared with.
 * Nothing is drawn while the selling price is not above zero.
 */
import { html, nothing } from 'lit-html';
import { listReferencePrices } from '../../catalogue/models/referencePrices';
import { __ } from '../../framework';
import { AccessibilityAriaLabelsValuesEnum, openPriceInformation } from '../../shell';
import { ProductSectionView } from './ProductSectionView';
import './ProductPriceView.css';

const price = (view: ProductPriceView) => {
  const { attributes, price: amount } = view.model;
  const [whole, decimals] = amount.splitSellingPrice();
  // The first reference is set apart because it alone carries the explanation button, and because
  // the chip appears only if there is one. Three references give one row that can hold the button
  // and two plain rows; an empty list gives neither rows nor chip.
  const [first, ...others] = listReferencePrices(attributes).map(
    ([text, percentage]) => html`${text} <b>${percentage}</b>`,
  );
  return html`
    <p class="selling-price">
      ${amount.get('currency')} ${whole}<small>,${decimals}</small>
      <span class="tax">${__('IVA inclusa')}</span>
    </p>
    ${
      first && attributes.chipLabel
        ? html`<p class="chip">${attributes.chipLabel} <i class="icon-heart"></i></p>`
        : nothing
    }
    ${first ? html`<p class="reference-price">${first} ${view.rendered ? explainButton(view) : nothing}</p>` : nothing}
    ${others.map(reference => html`<p class="reference-price">${reference}</p>`)}`;
};

/**
 * The price template adds this only once view.rendered is set, so the price itself can stand
 * earlier.
 */
const explainButton = (view: ProductPriceView) => html`
  <button
    aria-label=${AccessibilityAriaLabelsValuesEnum.CALCULATION_PRICE_ICON}
    @click=${() => openPriceInformation(view.state!, 'PDP')}
  ><i class="icon-info"></i></button>`;

/** What the product costs, and what that is compared with. */
export class ProductPriceView extends ProductSectionView {
  addClass() {
    return 'product-price';
  }

  onRender() {
    const hasPrice = this.model.price.getSellingPrice() > 0;
    this.renderTemplate(hasPrice ? price(this) : nothing);
  }
}
