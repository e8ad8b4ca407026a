import { type Callback, context, tell } from '#framework';
import type { BaseProduct } from '../../catalogue/models/BaseProduct';
import { Cart } from './Cart';
import type { CartFinder } from './FillableCart';

/** There is only this one: it can't be looked for, nor begun anew, and nobody remembers it. */
const singlePurchase: CartFinder = {
  find: cart => cart.read(),

  /** Whoever got an account on the way takes along this cart alone. */
  async join(cart, delivery) {
    const { paymentMethodCode } = cart;
    await cart.begin({ oldAnonymousCart: cart.get('guid') ?? '' });
    cart.paymentMethodCode = paymentMethodCode;
    await cart.read();
    if (delivery) await cart.keepChoices({ things: {}, delivery });
  },

  async remember() {},
  follow() {},
};

/** A cart for one purchase of one product. The shopper's own cart stays as it is. Agreed names. */
export class CartOneClick extends Cart {
  prefixNetwork = 'cartoneclick';

  /** After a failure the cart comes as well, for what it is. */
  static createCartFromProductAndPayMethod(
    product: BaseProduct | undefined,
    paymentMethodCode: string,
    callback: Callback<CartOneClick>,
  ) {
    if (!paymentMethodCode) throw new Error('The payment method is required');
    const cart = new CartOneClick();
    tell(cart.fill(product, paymentMethodCode), error => callback(error, cart));
  }

  constructor(...[attributes, options]: ConstructorParameters<typeof Cart>) {
    super(attributes, { ...options, finder: singlePurchase });
    // No store will hand it out. So nothing holds it when its purchase has ended.
    this.stopListening(context.configuration);
    this.deliveryStores.stopListening();
    this.deliveryStoresCloseToYou.stopListening();
  }

  /** Takes a product, and is ready to be paid then. */
  async fill(product: BaseProduct | undefined, paymentMethodCode: string) {
    await this.operate(() => this.begin());
    await this.add(product);
    await this.fetchPaymentMethods();
    await this.leaveStore();
    this.choosePaymentMethod(paymentMethodCode);
  }

  createRemoteCart(callback?: Callback) {
    tell(
      this.operate(() => this.begin()),
      callback,
    );
  }

  getDeliveryMethods() {
    return this.deliveryMethods;
  }

  retriveCartCodeFromUser(): never {
    throw new Error('This method is not enabled');
  }

  saveCartCodeToUser(): never {
    throw new Error('This method is not enabled');
  }
}
