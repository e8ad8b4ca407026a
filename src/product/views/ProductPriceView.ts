import { html, nothing, render } from 'lit-html';
import { readReferencePrices } from '../../catalogue/models/referencePrices';
import { __ } from '../../framework';
import { AccessibilityAriaLabelsValuesEnum, openPriceInformation } from '../../shell';
import { ProductSectionView } from './ProductSectionView';
import './ProductPriceView.css';

const price = (view: ProductPriceView) => {
  const { attributes, price: amount } = view.model;
  const [whole, decimals] = amount.splitSellingPrice();
  const references = listReferences(view);
  const [first, ...others] = references;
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

const explainButton = (view: ProductPriceView) => html`
  <button
    aria-label=${AccessibilityAriaLabelsValuesEnum.CALCULATION_PRICE_ICON}
    @click=${() => openPriceInformation(view.state!, 'PDP')}
  ><i class="icon-info"></i></button>`;

/** The earlier price and the list price, each with how much less this one is. */
function listReferences({ model }: ProductPriceView) {
  const prices = readReferencePrices(model.attributes as object);
  return [
    [prices.priorPrice, prices.priorPriceDiscountPercentageProvider],
    [prices.suggestedPrice, prices.suggestedDiscountPercentage],
  ].flatMap(([text, percentage]) => (text ? html`${text} <b>${percentage}</b>` : []));
}

/** What the product costs, and what that is compared with. */
export class ProductPriceView extends ProductSectionView {
  addClass() {
    return 'product-price';
  }

  onRender() {
    const hasPrice = this.model.price.getSellingPrice() > 0;
    render(hasPrice ? price(this) : nothing, this.el);
  }
}
