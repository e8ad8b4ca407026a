import { formatISO9075 } from 'date-fns';
import { leaveByForce } from '../../account/controllers/loadUser';
import type { BaseProduct } from '../../catalogue/models/BaseProduct';
import { Bundle } from '../../catalogue/models/Bundles';
import type { Product } from '../../catalogue/models/Product';
import type { OrderActionName } from '../../checkout/models/orderActions';
import type { PlaceOrder } from '../../checkout/models/PlaceOrder';
import { __, type AjaxError, ask, type Backbone, call, context } from '../../framework';
import type { Address } from '../../profile/models/Address';
import { report } from '../../shell';
import type { CheckoutProgress, OrderedProduct } from '../../shell/analytics';
import { Store } from '../../stores/models/Store';
import { CartDeliveryMethod, type DeliveryAnswer } from './CartDeliveryMethods';
import { CartEntry, type EntryCallback } from './CartEntries';
import { CartZelvaroPoint } from './CartZelvaroPoint';
import { type CartCallback, ServerCart, tell } from './ServerCart';
import type { WalletPayment } from './walletPurchase';

declare module '../../framework/context' {
  interface Context {
    /** The shopper's cart, once somebody has needed it: `openCart` gives it. */
    cart?: Cart;
    /** The shopper was told that a store doesn't perform the services in the cart. */
    servicesOverallChecked?: boolean;
  }
}

type AddCallback = CartCallback<CartEntry>;

/** Gets the order also after a failure, and what the server knows of the shopper's addresses. */
type OrderCallback = (error?: unknown, order?: PlaceOrder, addresses?: unknown) => void;

/** The number of a line, from 0, or the line itself: a sign-in may give it another number. */
type LineReference = CartEntry | number | null | undefined;

interface ChangeOptions {
  /** Fails also when the cart can't be read afterwards. */
  mustReload?: boolean;
  /** What the shopper reads when the line has gone. */
  lineMissing?: string;
}

interface HomeDeliveryOptions {
  /** Asks first how the cart can be delivered. */
  reload?: boolean;
  /** Asks at the end how it can be paid then. */
  reloadPaymentMethods?: boolean;
}

const noDelivery = "Errore durante l'assegnazione del metodo di spedizione";
const needsNewTerms = "Per procedere con l'ordine devi accettare le nuove condizioni di vendita.";

/** Few pay by the phone's wallet. */
const loadWalletPurchase = () => import('./walletPurchase');

/** The shopper's cart, with all that can be done to it. After each change the server tells the rest. */
export class Cart extends ServerCart {
  static readonly PAYMENT_METHOD_IN_STORE = 'PagamentoCassa';
  static readonly DELIVERY_MODE_IN_STORE = 'RitiroInNegozio';
  static readonly DELIVERY_MODE_SHIP_BASE = 'ConsegnaBase';

  private homeDeliveryTimer?: ReturnType<typeof setTimeout>;

  constructor(...args: ConstructorParameters<typeof ServerCart>) {
    super(...args);
    const { configuration } = context;
    this.on('change:cartContainsOnlyHomeDeliveryProducts', () => {
      if (this.isPickUpStoreDisabled()) this.leaveStoreSoon();
    });
    this.listenTo(configuration, 'change:storePickupEnabled', () => {
      if (!configuration.pickupInStore()) this.leaveStoreSoon();
    });
  }

  addVoucher(code: string, callback?: CartCallback) {
    tell(this.sendVoucher('add', code), callback);
  }

  removeVoucher(code: string | undefined, callback: CartCallback = () => {}) {
    if (code) tell(this.sendVoucher('remove', code), callback);
    else callback();
    return this;
  }

  /** Does nothing: coupons are added and removed. */
  toggleVoucher() {}

  /** Calls back with the new line as it was sent. */
  addProduct(
    product: BaseProduct | undefined,
    quantity: number,
    screenName: string | AddCallback = 'productDetail',
    fromAR: boolean | AddCallback = false,
    callback?: AddCallback,
    itemListName?: string,
  ): this {
    if (typeof screenName === 'function') {
      return this.addProduct(product, quantity, undefined, undefined, screenName);
    }
    if (typeof fromAR === 'function') {
      return this.addProduct(product, quantity, screenName, undefined, fromAR);
    }
    const add = this.putProduct(product, quantity, { screenName, fromAR, itemListName });
    tell(add.catch(leaveIfBanned), callback);
    return this;
  }

  addBundle(code: string, callback?: CartCallback) {
    const add = async () => {
      await this.find();
      const bundle = new Bundle({ code }, { parent: this });
      const countPieces = () => this.get('totalUnitCount');
      const answer = await this.put(handlers => bundle.save(null, handlers), countPieces);
      await this.readIfPossible();
      return answer;
    };
    tell(this.operate(add), callback);
    return this;
  }

  /** Without a rest the line goes. */
  addQuantityToEntry(
    reference: LineReference,
    delta: number | CartCallback = 1,
    callback?: CartCallback,
  ): this {
    if (typeof delta === 'function') return this.addQuantityToEntry(reference, 1, delta);
    const change = (line: CartEntry, done: EntryCallback) => line.addQuantity(delta, done);
    tell(this.changeLine(reference, change), callback);
    return this;
  }

  /** The same for a product that was chosen with a line: the first one, or that of the given code. */
  addQuantityToBundleEntry(
    reference: LineReference,
    delta: number | CartCallback = 1,
    callback?: CartCallback,
    productCode?: string,
  ): this {
    if (typeof delta === 'function') return this.addQuantityToBundleEntry(reference, 1, delta);
    const change = (line: CartEntry, done: EntryCallback) => {
      const items = line.get('accordionEntries') ?? [];
      const record = items.find(item => !productCode || item.product.code === productCode);
      if (!record) return done(new Error(`No product was chosen with ${line.product.id}`));
      const item = new CartEntry(record, { collection: this.entries, parse: true });
      item.addQuantity(delta, done);
    };
    tell(this.changeLine(reference, change), callback);
    return this;
  }

  /** Takes a service for a line, or changes how many of it the line has. */
  addServiceToEntry(
    reference: LineReference,
    code: string,
    quantity: number | CartCallback = 1,
    callback?: CartCallback,
  ): this {
    if (typeof quantity === 'function') {
      return this.addServiceToEntry(reference, code, 1, quantity);
    }
    const add = (line: CartEntry, done: EntryCallback) => {
      if (code) line.addService(code, quantity, done);
      else done(new Error('Service code is not passed.'));
    };
    tell(this.changeLine(reference, add), callback);
    return this;
  }

  removeServiceFromEntry(
    reference: LineReference,
    serviceEntryNumber: number | null | undefined,
    code: string,
    callback?: CartCallback,
  ) {
    const remove = (line: CartEntry, done: EntryCallback) => {
      if (serviceEntryNumber == null) done(new Error('Service entry number is not passed.'));
      else if (!code) done(new Error('Service code is not passed.'));
      else line.removeService(serviceEntryNumber, code, done);
    };
    tell(this.changeLine(reference, remove), callback);
  }

  /** Deletes a line, given as such or by its number. */
  removeEntry(
    reference: LineReference,
    options: Backbone.Silenceable | CartCallback = {},
    callback?: CartCallback,
  ): this {
    if (typeof options === 'function') return this.removeEntry(reference, {}, options);
    const remove = (line: CartEntry, done: EntryCallback) =>
      line.destroy({
        wait: true,
        ...options,
        success: () => done(null),
        error: (_line, failure) => done(failure),
      });
    const lineMissing = __('Si è verificato un errore durante la cancellazione');
    tell(this.changeLine(reference, remove, { mustReload: true, lineMissing }), callback);
    return this;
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
      const mode = this.deliveryMethods.get(Cart.DELIVERY_MODE_IN_STORE);
      if (!mode) throw new Error(__('Il ritiro in negozio non è abilitato per questo carrello'));
      await this.go(() => call(done => mode.setStorelivery(done)));
      return this.send(handlers => store.save(null, handlers));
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
    const save = () => this.send(handlers => target.save(record, { ...handlers, validate: false }));
    tell(this.change(save, { mustReload: true }), callback);
    return this;
  }

  /** Whether the cart, as far as it is known, can be paid in this way. */
  hasPaymentMethod(code: string, callback: (isOffered: boolean) => void) {
    callback(this.paymentMethods.some(method => method.get('code') === code));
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

  isDeliveryModePickUpStoreSync() {
    return this.getDeliveryMode('code') === Cart.DELIVERY_MODE_IN_STORE;
  }

  /** Whether something in it can't be collected in a store. */
  isPickUpStoreDisabled() {
    return this.get('cartContainsOnlyHomeDeliveryProducts');
  }

  isStoreServiceCart() {
    return this.get('isStoreServiceCart');
  }

  checkContainProductsService() {
    return this.entries.some(({ product }) => product?.isStoreService());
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
      const order = options.order ?? (await this.createOrder());
      const { billingAddress, shippingAddress } = this;
      Object.assign(order, { billingAddress, shippingAddress });
      tell(
        this.use(() => this.prepareOrder(order)),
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

  /** What the trackers hear at a step of the checkout. */
  toAnalytics(step = 1, option?: string, isOption = false, trackStep?: number): CheckoutProgress {
    const mode = this.getDeliveryMode();
    const { voucher, productSubTotal, totalPriceForCart, deliveryCost } = this.attributes;
    const total = (step === 1 && productSubTotal) || totalPriceForCart;
    return {
      event: isOption ? 'checkout_option' : 'checkout',
      ecommerce: {
        checkout: {
          actionField: {
            trackStep,
            step,
            shippingMethod: mode?.code ?? '',
            shippingCode: mode?.group,
            affiliation: this.paymentMethodCode ?? undefined,
            ...(option && { option }),
            ...(voucher && { coupon: voucher.code }),
          },
          productEntryNumber: this.get('productEntryNumber') ?? 0,
          totalPrice: total?.value ?? 0,
          products: this.entries.models.flatMap(line => this.describeLine(line)),
          shippingAmount: deliveryCost?.value,
        },
      },
    };
  }

  private isPayableInStore() {
    return (
      this.isDeliveryModePickUpStoreSync() &&
      Boolean(this.getDeliveryStore()) &&
      this.paymentMethods.has(Cart.PAYMENT_METHOD_IN_STORE)
    );
  }

  private async createOrder() {
    const { PlaceOrder } = await import('../../checkout/models/PlaceOrder');
    const { containsFGASProduct, enableEReceipt } = this.attributes;
    const order = {
      containsFGASProduct,
      enableEReceipt,
      inStorePay: this.deliveryStore.isEnableStorePayment(),
      webStorePay: this.deliveryStore.isEnableWebPayment(),
    };
    return new PlaceOrder(order, { parent: this, auth: this.auth });
  }

  private async prepareOrder(order: PlaceOrder) {
    const check = (customAction: OrderActionName) =>
      this.send(handlers => order.fetch({ ...handlers, customAction }));

    await this.readPaymentMethods();
    order.isPickUpStore = this.isPayableInStore();
    const [onlyMethod, anotherOne] = this.paymentMethods.models;
    order.set({ paymentModeCode: (!anotherOne && onlyMethod?.get('code')) || null });
    await this.read();
    for (const type of ['billing', 'shipping'] as const) {
      const network = `user:${type}`;
      await this.send(handlers => this[`${type}Address`].fetch({ ...handlers, network }));
    }

    await check('newTermsAccepted');
    if (!order.newTermsAccepted) throw new Error(__(needsNewTerms));
    await check('checkDeliveryPayment');
    const addresses = await check('obtainAddress');
    await check('maySpendLoyaltyPoints');
    const card = order.maySpendLoyaltyPoints && context.user?.zelvaroCard;
    const network = 'zelvaroCard:load';
    if (card) await this.send(handlers => card.fetch({ ...handlers, network }));

    const hasDigitalReceipt = this.get('enableEReceipt') && context.configuration.digitalReceipt();
    order.setInvoice(!hasDigitalReceipt);
    return addresses;
  }

  /** A line and, behind it, its services. */
  private describeLine(line: CartEntry): OrderedProduct[] {
    const store = this.isDeliveryModePickUpStoreSync() && {
      selectedStoreCode: this.getDeliveryStore('code') ?? 'N/A',
    };
    return [
      { ...line.toAnalytics(), updatedLeadTimeMax: line.get('leadTimeMax'), ...store },
      ...line.activeServices.map(service => service.toAnalytics()),
    ];
  }

  private async putProduct(
    product: BaseProduct | undefined,
    quantity: number,
    { screenName, fromAR, itemListName }: Addition,
  ) {
    if (!product) throw new Error(__('Il prodotto non è stato trovato'));
    if (!product.stock()) await ask(handlers => product.fetch(handlers));
    if (!product.isInStock()) throw new Error('InsufficientStockError');

    return this.operate(async () => {
      await this.find();
      const line = new CartEntry({}, { collection: this.entries });
      line.product = product as Product;
      const record = { qty: quantity, code: product.id as string, referrerCode: screenName };
      const countPieces = () =>
        this.entries.getEntryByProductCode(product.id)?.get('quantity') ?? 0;
      const finish = () => {
        const added = { ...line.toAnalytics(), quantity: 1, screenName };
        report('addToCart', {
          fromAR,
          ecommerce: { add: { products: [added] }, itemListNameToCart: itemListName },
          cartCode: this.get('code') ?? undefined,
          date: formatISO9075(new Date()),
        });
        return this.readIfPossible();
      };

      try {
        await this.put(handlers => line.save(record, handlers), countPieces, quantity);
      } catch (failure) {
        // The server has taken what it could, and says so.
        if (getErrorTypes(failure)[0] === 'CartEntryError') await finish();
        throw failure;
      }
      await finish();
      return line;
    });
  }

  /** Sends something for the cart. Without an answer the cart itself tells whether it has arrived. */
  private async put(
    request: Parameters<typeof this.send>[0],
    countPieces: () => number,
    quantity = 1,
  ) {
    const before = countPieces();
    try {
      return await this.send(request);
    } catch (failure) {
      if (isAnswered(failure) || !(await this.readIfPossible())) throw failure;
      if (countPieces() < before + quantity) throw failure;
      return undefined;
    }
  }

  private sendVoucher(customAction: 'add' | 'remove', voucher: string) {
    const network = `${this.prefixNetwork}:coupon:${customAction}`;
    return this.change(async () => {
      try {
        return await this.send(handlers =>
          this.voucher.save({ voucher }, { ...handlers, customAction, network }),
        );
      } finally {
        this.set({ voucher: null }, { silent: true });
      }
    });
  }

  /** Changes a line. It is found by its product, as its number may be that of another one by then. */
  private async changeLine(
    reference: LineReference,
    change: (line: CartEntry, done: EntryCallback) => unknown,
    options: ChangeOptions = {},
  ) {
    if (reference == null) throw new Error('Entry number is not passed.');
    const known = reference instanceof CartEntry ? reference : this.entries.get(reference);
    const code = known?.product.id;
    const number = reference instanceof CartEntry ? reference.id : reference;
    const { lineMissing = `Entry not found at ${number}` } = options;
    return this.change(async () => {
      const line = this.entries.getEntryByProductCode(code);
      if (!line) throw new Error(lineMissing);
      return this.go(() => call(done => change(line, done)));
    }, options);
  }

  /** Runs a change in its turn, and tells everybody what the cart has become. */
  private change<Answer>(work: () => Promise<Answer>, options?: ChangeOptions) {
    return this.use(async () => {
      await this.refresh();
      return this.reloadAfter(work, options);
    });
  }

  private async reloadAfter<Answer>(
    work: () => Promise<Answer>,
    { mustReload = false }: ChangeOptions = {},
  ) {
    const [change] = await Promise.allSettled([work()]);
    const [reload] = await Promise.allSettled([this.read()]);
    if (change.status === 'rejected') throw change.reason;
    if (mustReload && reload.status === 'rejected') throw reload.reason;
    return change.value;
  }

  private readIfPossible() {
    return this.read().then(
      () => true,
      () => false,
    );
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

  protected readPaymentMethods() {
    const network = `${this.prefixNetwork}:paymentMethods`;
    return this.send(handlers => this.paymentMethods.fetch({ network, reset: true, ...handlers }));
  }
}

interface Addition {
  screenName: string;
  fromAR: boolean;
  itemListName?: string;
}

/** The server may want the shopper out, whatever the app was about. */
function leaveIfBanned(failure: unknown): never {
  if (getErrorTypes(failure).includes('PswForcedResetError')) leaveByForce(context, context.user);
  throw failure;
}

function getErrorTypes(failure: unknown) {
  const { errors = [] }: Partial<AjaxError> = (failure as JQuery.jqXHR).responseJSON ?? {};
  return errors.map(({ type }) => type);
}

/** Whether the server has refused a request. After any other failure it may have done its work. */
function isAnswered(failure: unknown) {
  const { status } = failure as JQuery.jqXHR;
  return status >= 400 && status < 500;
}
