import { ChangedCartError } from '../../cart/models/agreement';
import type { Cart } from '../../cart/models/Cart';
import { CartOneClick } from '../../cart/models/CartOneClick';
import type { BaseProduct } from '../../catalogue/models/BaseProduct';

/** What is bought without the checkout: a cart, or else one piece of a product. */
export interface QuickPurchase {
  cart?: Cart;
  product?: BaseProduct;
}

/** Gives the cart to pay: that of the shopper, or one that only holds the product. */
export async function prepareCart(
  { cart, product }: QuickPurchase,
  paymentModeCode: string,
  { toHome = false } = {},
): Promise<Cart> {
  if (!cart) {
    const oneClick = new CartOneClick();
    await oneClick.fill(product, paymentModeCode);
    return oneClick;
  }
  if (toHome && cart.isDeliveryModePickUpStoreSync()) {
    await cart.leaveStore({ reloadPaymentMethods: true });
  } else {
    await cart.prepareQuickBuy(); // another device may have changed it
  }
  if (cart.isEmpty()) throw new ChangedCartError(cart);
  cart.choosePaymentMethod(paymentModeCode);
  return cart;
}
