import { html, render } from 'lit-html';
import { ProductSectionView } from './ProductSectionView';
import './ProductPriceView.css';

/** What the product costs. */
export class ProductPriceView extends ProductSectionView {
  addClass() {
    return 'product-price';
  }

  onRender() {
    const { price } = this.model;
    const [whole, decimals] = price.splitSellingPrice();
    const amount = html`
      <p class="selling-price">${price.get('currency')} ${whole}<small>,${decimals}</small></p>`;
    render(amount, this.el);
  }
}
