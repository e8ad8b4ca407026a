import type { BaseProduct } from '../../catalogue/models/BaseProduct';
import { __, context } from '../../framework';
import { Cart } from './Cart';
import { type CartCallback, tell } from './Operations';

/** A cart for one purchase of one product. The shopper's own cart stays as it is. */
export class CartOneClick extends Cart {
  prefixNetwork = 'cartoneclick';

  /** After a failure the cart comes as well, for what it is. */
  static createCartFromProductAndPayMethod(
    product: BaseProduct | undefined,
    paymentMethodCode: string,
    callback: CartCallback<CartOneClick>,
  ) {
    if (!paymentMethodCode) throw new Error('The payment method is required');
    const cart = new CartOneClick();
    tell(cart.fill(product, paymentMethodCode), error => callback(error, cart));
  }

  constructor(...args: ConstructorParameters<typeof Cart>) {
    super(...args);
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

  /** Whoever got an account on the way takes along this cart alone. */
  joinAccount() {
    return this.operate(async () => {
      if (!this.isLogged()) throw new Error(__('È neccessario essere loggati'));
      const { paymentMethodCode } = this;
      await this.begin({ oldAnonymousCart: this.get('guid') ?? '' });
      this.setPaymentMethod(paymentMethodCode);
      await this.read();
    });
  }

  createRemoteCart(callback?: CartCallback) {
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

  /** There is only this one: it can't be looked for, nor begun anew. */
  protected find() {
    return this.read();
  }

  protected async remember() {}
}
