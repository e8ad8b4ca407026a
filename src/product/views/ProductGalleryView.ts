import { html, render } from 'lit-html';
import { ProductSectionView } from './ProductSectionView';
import './ProductGalleryView.css';

/** The pictures of the product. */
export class ProductGalleryView extends ProductSectionView {
  addClass() {
    return 'product-gallery';
  }

  onRender() {
    render(html`<img src=${this.model.getProductImage()} alt="">`, this.el);
  }
}
