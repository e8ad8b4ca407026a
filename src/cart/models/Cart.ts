import type { PlaceOrder } from '../../checkout/models/PlaceOrder';
import { __, call, context } from '../../framework';
import type { Address, AddressType } from '../../profile/models/Address';
import { Store } from '../../stores/models/Store';
import { describeAgreement } from './agreement';
import { CartDeliveryMethod, type DeliveryAnswer } from './CartDeliveryMethods';
import type { CartPaymentMethods } from './CartPaymentMethods';
import { CartZelvaroPoint } from './CartZelvaroPoint';
import { describeProgress } from './describeProgress';
import { FillableCart } from './FillableCart';
import { type CartCallback, tell } from './Operations';
import { createOrder, prepareOrder } from './prepareOrder';
import type { WalletPayment } from './walletPurchase';

declare module '../../framework/context' {
  interface Context {
    /** The shopper's cart, once somebody has needed it: `openCart` gives it. */
    cart?: Cart;
    /** The shopper was told that a store doesn't perform the services in the cart. */
    servicesOverallChecked?: boolean;
  }
}

/** Gets the order also after a failure, and what the server knows of the shopper's addresses. */
type OrderCallback = (error?: unknown, order?: PlaceOrder, addresses?: unknown) => void;

interface HomeDeliveryOptions {
  /** Asks first how the cart can be delivered. */
  reload?: boolean;
  /** Asks at the end how it can be paid then. */
  reloadPaymentMethods?: boolean;
}

const noDelivery = "Errore durante l'assegnazione del metodo di spedizione";

/** Few pay by the phone's wallet. */
const loadWalletPurchase = () => import('./walletPurchase');

/**
 * The shopper's cart: how it gets to the shopper, how it is paid, and how it becomes an order. What
 * comes before that stands in the classes below, one on the other: `FillableCart` takes products,
 * `ShopperCart` finds the cart on the server, and `ServerCart` holds what the server tells.
 */
export class Cart extends FillableCart {
  static readonly PAYMENT_METHOD_IN_STORE = 'PagamentoCassa';
  static readonly DELIVERY_MODE_IN_STORE = 'RitiroInNegozio';
  static readonly DELIVERY_MODE_SHIP_BASE = 'ConsegnaBase';

  private homeDeliveryTimer?: ReturnType<typeof setTimeout>;

  constructor(...args: ConstructorParameters<typeof FillableCart>) {
    super(...args);
    const { configuration } = context;
    this.on('change:cartContainsOnlyHomeDeliveryProducts', () => {
      if (this.isPickUpStoreDisabled()) this.leaveStoreSoon();
    });
    this.listenTo(configuration, 'change:storePickupEnabled', () => {
      if (!configuration.pickupInStore()) this.leaveStoreSoon();
    });
  }

  /** Has the cart delivered to the home, in the standard way. */
  setDefaultHomeDeliveryMethod(callback?: CartCallback) {
    const choose = async () => {
      await this.readDeliveryMethods('cart');
      const mode = this.deliveryMethods.getBaseDeliveryMethod();
      if (!mode) throw new Error(__('Si è verificato un errore durante. Riprovare più tardi.'));
      return this.go(() => call(done => mode.setHomeDelivery(done)));
    };
    tell(this.change(this.leavingStore(choose), { mustReload: true }), callback);
    return this;
  }

  /** Has the cart delivered to the home in one of its `deliveryMethods`. */
  changeHomeDeliveryMethod(mode: unknown, callback: CartCallback = () => {}) {
    if (!(mode instanceof CartDeliveryMethod)) {
      callback(new Error(__(noDelivery)));
      return this;
    }
    const choose = this.leavingStore(() => this.chooseAtHome(mode));
    tell(this.change(choose, { mustReload: true }), callback);
    return this;
  }

  /** Takes away the choice of a store, and has the cart delivered in the standard way. */
  forceHomeDeliveryMethod(
    options: HomeDeliveryOptions | CartCallback = {},
    callback?: CartCallback,
  ): this {
    if (typeof options === 'function') return this.forceHomeDeliveryMethod({}, options);
    const { reload = true, reloadPaymentMethods = false } = options;
    const force = async () => {
      if (reload) {
        await this.readDeliveryMethods();
        this.deliveryMethods.remove(this.deliveryMethods.get(Cart.DELIVERY_MODE_IN_STORE));
      }
      const mode = this.deliveryMethods.getBaseDeliveryMethod();
      const choose = () => this.chooseAtHome(mode);
      if (mode) await this.reloadAfter(this.leavingStore(choose), { mustReload: true });
      if (reloadPaymentMethods) await this.readPaymentMethods();
    };
    tell(this.use(force), callback);
    return this;
  }

  /** Has the cart collected in one of its `deliveryStores`. */
  changeStoreDeliveryMethod(store: unknown, callback: CartCallback = () => {}) {
    if (!(store instanceof Store)) {
      callback(new Error(__(noDelivery)));
      return this;
    }
    const choose = async () => {
      await this.readDeliveryMethods();
      const restore = this.noteDelivery();
      const mode = this.deliveryMethods.get(Cart.DELIVERY_MODE_IN_STORE);
      if (!mode) throw new Error(__('Il ritiro in negozio non è abilitato per questo carrello'));
      try {
        return await this.chooseStore(mode, store);
      } catch (failure) {
        await this.read().catch(() => {});
        const isDone = this.isDeliveryModePickUpStoreSync() && this.deliveryStore.id === store.id;
        if (isDone) return undefined; // only the answer got lost
        await restore().catch(() => {}); // else the checkout asks for a store
        throw failure;
      }
    };
    tell(this.change(choose, { mustReload: true }), callback);
    return this;
  }

  forceToHomeDeliveryMethodIfPickUpStoreSetted() {
    if (!this.isDeliveryModePickUpStoreSync()) return;
    this.isDeliveryModePickUpStore((_error, isPickUp) => {
      if (isPickUp) this.forceHomeDeliveryMethod();
    });
  }

  /** Pays a part with so many points of the loyalty card. */
  setZelvaroPointToCart(points: number | undefined, callback?: CartCallback) {
    const spent = new CartZelvaroPoint({}, { parent: this });
    const spend = () => this.send(handlers => spent.save({ points: points || 0 }, handlers));
    tell(this.change(spend), callback);
  }

  changeBillingAddress(address: Address, callback?: CartCallback) {
    return this.changeAddressByType('billing', address, callback);
  }

  changeShippingAddress(address: Address, callback?: CartCallback) {
    return this.changeAddressByType('shipping', address, callback);
  }

  /** Takes over an address, which is most often one of the shopper's. */
  changeAddressByType(type: string, address: Address, callback: CartCallback = () => {}) {
    const record = { ...address.attributes, countryIso: 'it' };
    if (address.validate(record, { validateTaxCode: false })) {
      callback(new Error("L'indirizzo contiene degli errori."));
      return undefined;
    }
    if (type !== 'billing' && type !== 'shipping') {
      callback(new Error('No address type passed'));
      return this;
    }
    const target = this[`${type}Address`];
    const before = { ...target.attributes };
    const save = async () => {
      try {
        return await this.send(handlers => target.save(record, { ...handlers, validate: false }));
      } catch (failure) {
        target.clear({ silent: true }).set(before);
        await this.readAddress(type).catch(() => {}); // only the answer may have got lost
        throw failure;
      }
    };
    tell(this.change(save, { mustReload: true }), callback);
    return this;
  }

  /** Reads one of its addresses as a step of an operation. */
  readAddress(type: AddressType) {
    const network = `user:${type}`;
    return this.send(handlers => this[`${type}Address`].fetch({ ...handlers, network }));
  }

  /** Asks how it can be paid: also by which saved cards. */
  fetchPaymentMethods(callback?: CartCallback<CartPaymentMethods>) {
    const fetch = async () => {
      await this.readPaymentMethods();
      return this.paymentMethods;
    };
    tell(this.use(fetch), callback);
  }

  /** The same as a step of an operation. */
  readPaymentMethods() {
    const network = `${this.prefixNetwork}:paymentMethods`;
    return this.send(handlers => this.paymentMethods.fetch({ network, reset: true, ...handlers }));
  }

  /** Whether the cart, as far as it is known, can be paid in this way. */
  hasPaymentMethod(code: string, callback: (isOffered: boolean) => void) {
    callback(this.paymentMethods.some(method => method.get('code') === code));
  }

  /** Has a purchase in one step paid so, if that is one of its `paymentMethods`. */
  choosePaymentMethod(code: string) {
    const problem = this.findDeliveryProblem();
    if (problem) throw new Error(problem);
    // There is no desk on its way.
    this.paymentMethods.remove(this.paymentMethods.get(Cart.PAYMENT_METHOD_IN_STORE));
    this.hasPaymentMethod(code, isOffered => {
      if (isOffered) this.setPaymentMethod(code);
      else throw new Error(__('Il metodo di pagamento non è abilitato per questo carrello'));
    });
  }

  setPaymentMethod(code: string | null) {
    this.paymentMethodCode = code;
    return this;
  }

  /** Whether it will be collected in a store, and can be paid there. */
  isDeliveryModePickUpStore(
    options: { fetch?: boolean } | CartCallback<boolean>,
    callback: CartCallback<boolean> = () => {},
  ): this {
    if (typeof options === 'function') return this.isDeliveryModePickUpStore({}, options);
    const { fetch = true } = options;
    const reading = fetch ? this.use(() => this.readPaymentMethods()) : Promise.resolve();
    reading.then(
      () => callback(null, this.isPayableInStore()),
      failure => callback(failure, false),
    );
    return this;
  }

  isPayableInStore() {
    return (
      this.isDeliveryModePickUpStoreSync() &&
      Boolean(this.deliveryStore.id) &&
      this.paymentMethods.has(Cart.PAYMENT_METHOD_IN_STORE)
    );
  }

  isDeliveryModePickUpStoreSync() {
    return this.getDeliveryMode('code') === Cart.DELIVERY_MODE_IN_STORE;
  }

  /** Why nobody could get what is in it, if so. Its store is the one that the server told last. */
  findDeliveryProblem() {
    const lacksStore = this.isDeliveryModePickUpStoreSync() && !this.deliveryStore.id;
    return lacksStore ? __('Scegli il negozio in cui ritirare i prodotti.') : undefined;
  }

  /** Whether something in it can't be collected in a store. */
  isPickUpStoreDisabled() {
    return this.get('cartContainsOnlyHomeDeliveryProducts');
  }

  /** Asks all that the checkout must know, and gives the order that it fills in. */
  praparePlaceOrder(
    options: { order?: PlaceOrder } | OrderCallback,
    callback: OrderCallback = () => {},
  ): this {
    if (typeof options === 'function') return this.praparePlaceOrder({}, options);
    if (!context.user) {
      callback(new Error(__('Devi essere loggato per procedere.')));
      return this;
    }
    const prepare = async () => {
      const order = options.order ?? (await createOrder(this));
      const { billingAddress, shippingAddress } = this;
      Object.assign(order, { billingAddress, shippingAddress });
      tell(
        this.use(() => prepareOrder(this, order)),
        (failure, addresses) => {
          if (failure) this.reload(() => callback(failure, order));
          else callback(null, order, addresses);
        },
      );
    };
    prepare().catch(callback);
    return this;
  }

  /** Buys what is in the cart with what the phone's wallet has told. */
  checkout(payment: WalletPayment, callback: OrderCallback = () => {}) {
    const buy = async () => {
      const { buyByWallet } = await loadWalletPurchase();
      await buyByWallet(this, payment, callback);
    };
    buy().catch(callback);
  }

  /** Gives the shopper an account if need be, and completes it by what the wallet has told. */
  validatePayment(
    payment: WalletPayment | undefined,
    options: object | CartCallback,
    callback?: CartCallback,
  ): void {
    const done = typeof options === 'function' ? (options as CartCallback) : callback;
    tell(
      loadWalletPurchase().then(({ prepareAccount }) => prepareAccount(this, payment)),
      done,
    );
  }

  /** What the shopper sees of the purchase, and agrees to by paying. */
  describeAgreement() {
    return describeAgreement(this);
  }

  /** What the trackers hear at a step of the checkout. */
  toAnalytics(step = 1, option?: string, isOption = false, trackStep?: number) {
    return describeProgress(this, { step, option, isOption, trackStep });
  }

  private async chooseStore(mode: CartDeliveryMethod, store: Store) {
    await this.go(() => call(done => mode.setStorelivery(done)));
    return this.send(handlers => store.save(null, handlers));
  }

  /** Gives a way back to the present delivery, for when another one was only chosen by half. */
  private noteDelivery() {
    const { deliveryMethods, deliveryStores: collection } = this;
    const mode = deliveryMethods.get(this.getDeliveryMode('code')!);
    const code = this.deliveryStore.get('code');
    if (mode && code && this.isDeliveryModePickUpStoreSync()) {
      return () => this.chooseStore(mode, new Store({ code }, { collection }));
    }
    const homeMode = mode?.get('group') === 'HOME' ? mode : deliveryMethods.getBaseDeliveryMethod();
    return this.leavingStore(() => this.chooseAtHome(homeMode));
  }

  private async chooseAtHome(mode: CartDeliveryMethod) {
    const first = await this.go(() => call<DeliveryAnswer>(done => mode.setHomeDelivery(done)));
    const second = await this.go(() => call(done => mode.setHomeTypeDelivery(done)));
    const attention = first?.messages?.find(({ type }) => type === 'ATTENTION');
    return attention ? { messages: [attention] } : second;
  }

  /** Forgets the store that was chosen: the server leaves it out from now on. */
  private leavingStore<Answer>(work: () => Promise<Answer>) {
    return () => work().finally(() => this.set({ deliveryStore: null }, { silent: true }));
  }

  private leaveStoreSoon() {
    clearTimeout(this.homeDeliveryTimer);
    this.homeDeliveryTimer = setTimeout(
      () => this.forceToHomeDeliveryMethodIfPickUpStoreSetted(),
      10,
    );
  }

  private readDeliveryMethods(prefix = this.prefixNetwork) {
    const network = `${prefix}:deliveryMethods`;
    return this.send(handlers => this.deliveryMethods.fetch({ network, ...handlers }));
  }
}
