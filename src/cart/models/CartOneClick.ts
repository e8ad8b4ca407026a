import type { BaseProduct } from '../../catalogue/models/BaseProduct';
import { __, call, context } from '../../framework';
import { Cart } from './Cart';
import { type CartCallback, tell } from './Operations';

/** A cart for one purchase of one product. The shopper's own cart stays as it is. */
export class CartOneClick extends Cart {
  prefixNetwork = 'cartoneclick';

  /** Gives a cart that only waits to be paid. After a failure it comes as well, for what it is. */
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

  createRemoteCart(callback?: CartCallback) {
    tell(
      this.operate(() => this.begin()),
      callback,
    );
  }

  getDeliveryMethods() {
    return this.deliveryMethods;
  }

  /** Whoever got an account on the way takes along this cart alone. */
  migrateCartFromAnonymousToLoggedUser(callback?: CartCallback<this>) {
    const migrate = async () => {
      if (!this.isLogged()) throw new Error(__('È neccessario essere loggati'));
      const { paymentMethodCode } = this;
      await this.begin({ oldAnonymousCart: this.get('guid') ?? '' });
      this.setPaymentMethod(paymentMethodCode);
      await this.read();
    };
    tell(this.operate(migrate), error => callback?.(error, this));
    return this;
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

  private async fill(product: BaseProduct | undefined, paymentMethodCode: string) {
    await call(done => this.createRemoteCart(done));
    await call(done => this.addProduct(product, 1, done));
    await this.use(() => this.readPaymentMethods());
    await call(done => this.forceHomeDeliveryMethod({ reload: true }, done));
    this.choosePaymentMethod(paymentMethodCode);
  }
}
