import { SidePanelModalView } from '#shell';

/** Beside the cart or the checkout on a tablet: a page that would cover them on a phone. */
export class CartDetailModalView extends SidePanelModalView {
  addClass() {
    return 'cart-detail-modal';
  }
}
