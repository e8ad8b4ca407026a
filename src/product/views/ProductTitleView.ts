import { html, render, type TemplateResult } from 'lit-html';
import type { Product } from '../../catalogue/models/Product';
import { later } from '../../shell';
import { ProductSectionView } from './ProductSectionView';
import './ProductTitleView.css';

/** Nothing for a product without a model for this device. */
const createARButton: (product: Product) => TemplateResult | undefined = later(
  'engagement',
  'openARPage',
);

/** The name of the product. */
export class ProductTitleView extends ProductSectionView {
  addClass() {
    return 'product-title';
  }

  onRender() {
    const { model } = this;
    render(html`${createARButton(model)} <h1>${model.get('title')}</h1>`, this.el);
  }
}
