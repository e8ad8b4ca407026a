import { PageModalView, type PageModalViewOptions } from '../../shell';
import './CartDetailModalView.css';

export interface CartDetailModalViewOptions extends PageModalViewOptions {
  /** The class of the category that colours it. */
  categoryClass?: string;
}

/** Beside the cart or the checkout on a tablet: a page that would cover them on a phone. */
export class CartDetailModalView extends PageModalView {
  declare options: CartDetailModalViewOptions;

  constructor(options: CartDetailModalViewOptions) {
    super(options);
    this.el.classList.add(options.categoryClass ?? 'c0-category-color');
  }

  addClass() {
    return 'cart-detail-modal';
  }

  onCancel() {
    this.close();
  }
}
