import { html, render } from 'lit-html';
import { ProductSectionView } from './ProductSectionView';
import './ProductTitleView.css';

/** The name of the product. */
export class ProductTitleView extends ProductSectionView {
  addClass() {
    return 'product-title';
  }

  onRender() {
    render(html`<h1>${this.model.get('title')}</h1>`, this.el);
  }
}
