import { __, type Backbone, type Callback, context, tell } from '#framework';
import type { BaseProduct } from '../../catalogue/models/BaseProduct';
import type { PlaceOrder } from '../../checkout/models/PlaceOrder';
import type { WalletAttempt, WalletPayment } from '../../checkout/models/walletPurchase';
import type { Address } from '../../profile/models/Address';
import { ChangedCartError, describeAgreement } from './agreement';
import type { CartEntry } from './CartEntries';
import { DeliveredCart, type HomeDeliveryOptions, isComplete } from './DeliveredCart';
import { describeProgress } from './describeProgress';
import type { LineReference } from './FillableCart';
import { takeAll } from './Operations';
import { createOrder, prepareOrder } from './prepareOrder';
import { readPieces } from './readPieces';
import { recall, shoppersCart } from './shoppersCart';

declare module '../../../framework/context' {
  interface Context {
    /** The shopper's cart, once somebody has needed it: `openCart` gives it. */
    cart?: Cart;
    /** The shopper was told that a store doesn't perform the services in the cart. */
    servicesOverallChecked?: boolean;
  }
}

/** Gets the order also after a failure, and what the server knows of the shopper's addresses. */
type OrderCallback = (error?: unknown, order?: PlaceOrder, addresses?: unknown) => void;

/** Few pay by the phone's wallet. */
const loadWalletPurchase = () => import('../../checkout/models/walletPurchase');

/**
 * The shopper's cart: how it becomes an order. What comes before that stands in the classes below,
 * one on the other: `DeliveredCart` gets to the shopper, `FillableCart` is found on the server and
 * takes products, and `ServerCart` holds what the server tells.
 *
 * Its operations answer by promises. The agreed names below them call back.
 */
export class Cart extends DeliveredCart {
  /** Gives an order of it, which the shopper fills in at the checkout. */
  async createOrder() {
    checkShopper();
    return createOrder(this);
  }

  /** Asks all that the checkout must know, and gives what the server knows of the addresses. */
  async prepareOrder(order: PlaceOrder) {
    checkShopper();
    const { billingAddress, shippingAddress } = this;
    Object.assign(order, { billingAddress, shippingAddress });
    try {
      return await this.askAtOnce(() => prepareOrder(this, order));
    } catch (failure) {
      order.checkDeliveryPayment = false; // it is prepared before the shopper goes on
      throw failure;
    }
  }

  /** Asks what a purchase without the checkout must know. */
  prepareQuickBuy() {
    return this.askAtOnce(() => takeAll([this.read(), this.readPaymentMethods()]));
  }

  /** Buys what is in the cart with what the phone's wallet has told. */
  async buyByWallet(payment: WalletPayment, attempt?: WalletAttempt) {
    const { buyByWallet } = await loadWalletPurchase();
    return buyByWallet(this, payment, attempt);
  }

  /** Gives the shopper an account if need be, and completes it by what the wallet has told. */
  async prepareAccount(payment?: WalletPayment) {
    const { prepareAccount } = await loadWalletPurchase();
    return prepareAccount(this, payment);
  }

  /** What the shopper sees of the purchase, and agrees to by paying. */
  describeAgreement() {
    return describeAgreement(this);
  }

  /** What the trackers hear at a step of the checkout. */
  toAnalytics(step = 1, option?: string, isOption = false, trackStep?: number) {
    return describeProgress(this, { step, option, isOption, trackStep });
  }

  // Agreed names, which call back:

  retrieveOrCreateRemoteCart(callback?: Callback<this>) {
    return this.tellWithCart(this.open(), callback);
  }

  createNewRemoteCart(callback?: Callback<this>) {
    return this.tellWithCart(this.beginAnew(), callback);
  }

  migrateCartFromAnonymousToLoggedUser(callback?: Callback<this>) {
    return this.tellWithCart(this.joinAccount(), callback);
  }

  reload(options: Backbone.ModelFetchOptions | Callback = {}, callback?: Callback): this {
    if (typeof options === 'function') return this.reload({}, options);
    return this.tell(this.readAgain(options), callback);
  }

  delete(callback?: Callback) {
    return this.tell(this.giveUp(), callback);
  }

  retriveCartCodeFromUser(callback: Callback<string | undefined>) {
    return this.tell(
      this.operate(() => recall(this)),
      callback,
    );
  }

  saveCartCodeToUser(code?: string | null, callback?: Callback) {
    const remember = () => shoppersCart.remember(this, code ?? this.getCode());
    return this.tell(this.operate(remember), callback);
  }

  addVoucher(code: string, callback?: Callback) {
    return this.tell(this.addCoupon(code), callback);
  }

  removeVoucher(code?: string, callback?: Callback) {
    if (code) return this.tell(this.removeCoupon(code), callback);
    callback?.();
    return this;
  }

  /** Does nothing: coupons are added and removed. */
  toggleVoucher() {}

  addProduct(
    product: BaseProduct | undefined,
    quantity: number,
    screenName?: string | Callback<CartEntry>,
    fromAR?: boolean | Callback<CartEntry>,
    callback?: Callback<CartEntry>,
    itemListName?: string,
  ): this {
    if (typeof screenName === 'function') {
      return this.addProduct(product, quantity, undefined, undefined, screenName);
    }
    if (typeof fromAR === 'function') {
      return this.addProduct(product, quantity, screenName, undefined, fromAR);
    }
    return this.tell(this.add(product, quantity, { screenName, fromAR, itemListName }), callback);
  }

  addBundle(code: string, callback?: Callback) {
    return this.tell(this.addBundledProducts(code), callback);
  }

  addQuantityToEntry(line: LineReference, delta?: number | Callback, callback?: Callback) {
    const { pieces, done } = readPieces(delta, callback);
    return this.tell(this.changeQuantity(line, pieces), done);
  }

  addQuantityToBundleEntry(
    line: LineReference,
    delta?: number | Callback,
    callback?: Callback,
    productCode?: string,
  ) {
    const { pieces, done } = readPieces(delta, callback);
    return this.tell(this.changeChosenQuantity(line, pieces, productCode), done);
  }

  addServiceToEntry(
    line: LineReference,
    code: string,
    quantity?: number | Callback,
    callback?: Callback,
  ) {
    const { pieces, done } = readPieces(quantity, callback);
    return this.tell(this.addService(line, code, pieces), done);
  }

  removeServiceFromEntry(
    line: LineReference,
    serviceEntryNumber: number | null | undefined,
    code: string,
    callback?: Callback,
  ) {
    return this.tell(this.removeService(line, serviceEntryNumber, code), callback);
  }

  removeEntry(
    line: LineReference,
    options: Backbone.Silenceable | Callback = {},
    callback?: Callback,
  ): this {
    if (typeof options === 'function') return this.removeEntry(line, {}, options);
    return this.tell(this.removeLine(line, options), callback);
  }

  setDefaultHomeDeliveryMethod(callback?: Callback) {
    return this.tell(this.deliverHome(), callback);
  }

  changeHomeDeliveryMethod(mode: unknown, callback?: Callback) {
    return this.tell(this.chooseHomeDelivery(mode), callback);
  }

  forceHomeDeliveryMethod(options: HomeDeliveryOptions | Callback = {}, callback?: Callback): this {
    if (typeof options === 'function') return this.forceHomeDeliveryMethod({}, options);
    return this.tell(this.leaveStore(options), callback);
  }

  changeStoreDeliveryMethod(store: unknown, callback?: Callback) {
    return this.tell(this.chooseStore(store), callback);
  }

  forceToHomeDeliveryMethodIfPickUpStoreSetted() {
    return this.tell(this.leaveStoreIfChosen());
  }

  isDeliveryModePickUpStore(
    options: { fetch?: boolean } | Callback<boolean>,
    callback: Callback<boolean> = () => {},
  ): this {
    if (typeof options === 'function') return this.isDeliveryModePickUpStore({}, options);
    return this.tell(this.checkPayableInStore(options), (failure, isPickUp = false) =>
      callback(failure, isPickUp),
    );
  }

  setZelvaroPointToCart(points?: number, callback?: Callback) {
    return this.tell(this.spendPoints(points), callback);
  }

  changeBillingAddress(address: Address, callback?: Callback) {
    return this.changeAddressByType('billing', address, callback);
  }

  changeShippingAddress(address: Address, callback?: Callback) {
    return this.changeAddressByType('shipping', address, callback);
  }

  changeAddressByType(type: string, address: Address, callback?: Callback) {
    this.tell(this.changeAddress(type, address), callback);
    return isComplete(address) ? this : undefined;
  }

  hasPaymentMethod(code: string, callback: (isOffered: boolean) => void) {
    callback(this.paymentMethods.has(code));
  }

  praparePlaceOrder(
    options: { order?: PlaceOrder } | OrderCallback,
    callback: OrderCallback = () => {},
  ): this {
    if (typeof options === 'function') return this.praparePlaceOrder({}, options);
    const prepare = async () => {
      const order = options.order ?? (await this.createOrder());
      const done: Callback = (failure, addresses) => callback(failure, order, addresses);
      this.tell(this.prepareOrder(order), done);
    };
    prepare().catch(callback);
    return this;
  }

  checkout(payment: WalletPayment, callback: OrderCallback = () => {}) {
    const attempt: WalletAttempt = {};
    this.buyByWallet(payment, attempt).then(
      order => callback(undefined, order),
      failure => callback(failure, attempt.order),
    );
  }

  validatePayment(
    payment: WalletPayment | undefined,
    options: object | Callback,
    callback?: Callback,
  ): this {
    const done = typeof options === 'function' ? (options as Callback) : callback;
    const prepare = async () => {
      await this.prepareAccount(payment);
      await this.readAgain();
    };
    return this.tell(prepare(), done);
  }

  /**
   * Asks about the cart at hand without looking for it first. When another device has ordered it, the
   * shopper gets the next one, and looks at that before they go on.
   */
  private async askAtOnce<Answer>(steps: () => Promise<Answer>) {
    const code = this.getCode();
    try {
      return await this.use(steps);
    } catch (failure) {
      await this.open().catch(() => {});
      const isMissing = (failure as JQuery.jqXHR).status === 404;
      throw isMissing && this.getCode() !== code ? new ChangedCartError(this) : failure;
    }
  }

  private tell<Answer>(operation: Promise<Answer>, callback?: Callback<Answer>) {
    tell(operation, callback);
    return this;
  }

  /** The cart comes after a failure as well. */
  private tellWithCart(operation: Promise<unknown>, callback?: Callback<this>) {
    return this.tell(operation, failure => callback?.(failure, this));
  }
}

function checkShopper() {
  if (!context.user) throw new Error(__('Devi essere loggato per procedere.'));
}
