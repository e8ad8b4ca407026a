/*
 * Shows the selling price and, under it, the prices it is compared with. `onRender` decides how
 * much is drawn: nothing without a price, the figures alone on the first render, and the button
 * that explains the comparison from the next one on.
 */
import { html, nothing } from 'lit-html';
import { __ } from '#framework';
import { AccessibilityAriaLabelsValuesEnum, openPriceInformation } from '#shell';
import type { Product } from '../../catalogue/models/Product';
import { listReferencePrices } from '../../catalogue/models/referencePrices';
import { ProductSectionView } from './ProductSectionView';
import './ProductPriceView.css';

const productPrice = ({ attributes, price }: Product, onExplain?: () => void) => {
  // The template writes the comma itself, between the whole part and the smaller decimals.
  const [whole, decimals] = price.splitSellingPrice();
  // The first reference is set apart because the chip and the explaining button depend on it. Of
  // two references, the first carries the button and the second is a plain line. An empty list
  // leaves `first` undefined, so even a product with a `chipLabel` shows no chip.
  const [first, ...others] = listReferencePrices(attributes).map(
    ([text, percentage]) => html`${text} <b>${percentage}</b>`,
  );
  return html`
    <p class="selling-price">
      ${price.get('currency')} ${whole}<small>,${decimals}</small>
      <span class="tax">${__('IVA inclusa')}</span>
    </p>
    ${
      first && attributes.chipLabel
        ? html`<p class="chip">${attributes.chipLabel} <i class="icon-heart"></i></p>`
        : nothing
    }
    ${first ? html`<p class="reference-price">${first} ${onExplain ? explainButton(onExplain) : nothing}</p>` : nothing}
    ${others.map(reference => html`<p class="reference-price">${reference}</p>`)}`;
};

const explainButton = (onExplain: () => void) => html`
  <button
    aria-label=${AccessibilityAriaLabelsValuesEnum.CALCULATION_PRICE_ICON}
    @click=${onExplain}
  ><i class="icon-info"></i></button>`;

/** What the product costs, and what that is compared with. */
export class ProductPriceView extends ProductSectionView {
  addClass() {
    return 'product-price';
  }

  onRender(rendered: boolean) {
    const { model } = this;
    // While the page comes in, the price is enough.
    const onExplain = rendered ? () => openPriceInformation(this.state!, 'PDP') : undefined;
    this.renderTemplate(model.hasPrice() ? productPrice(model, onExplain) : nothing);
  }
}
