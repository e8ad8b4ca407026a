import { ChangedCartError } from '../../cart/models/agreement';
import type { Cart } from '../../cart/models/Cart';
import { CartOneClick } from '../../cart/models/CartOneClick';
import type { BaseProduct } from '../../catalogue/models/BaseProduct';
import { call } from '../../framework';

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
    const oneClick = call<CartOneClick>(done =>
      CartOneClick.createCartFromProductAndPayMethod(product, paymentModeCode, done),
    );
    return (await oneClick)!;
  }
  if (toHome && cart.isDeliveryModePickUpStoreSync()) {
    await call(done => cart.forceHomeDeliveryMethod({ reloadPaymentMethods: true }, done));
  } else {
    await call(done => cart.retrieveOrCreateRemoteCart(done)); // another device may have changed it
    await call(done => cart.fetchPaymentMethods(done));
  }
  if (cart.isEmpty()) throw new ChangedCartError();
  cart.choosePaymentMethod(paymentModeCode);
  return cart;
}
