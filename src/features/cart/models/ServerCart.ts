import {
  __,
  $,
  AppModel,
  type Backbone,
  calledOff,
  context,
  encodeSegment,
  pubsub,
} from '#framework';
import type { HybrisAuth } from '../../account/models/HybrisAuth';
import { Store, type StoreRecord } from '../../stores/models/Store';
import { CartAddress } from './CartAddress';
import { CartDeliveryMethods } from './CartDeliveryMethods';
import { CartDeliveryStores } from './CartDeliveryStores';
import { CartDiscounts } from './CartDiscounts';
import { CartEntries } from './CartEntries';
import { CartPaymentMethods } from './CartPaymentMethods';
import { CartProductsReferences } from './CartProductsReferences';
import { type CartAttributes, type CartRecord, describeEmptyCart } from './CartRecord';
import { CartVoucher, CartVouchers } from './CartVouchers';
import { Operations } from './Operations';

declare module 'backbone' {
  interface PersistenceOptions {
    /** The query of a new cart: the one that joins it. */
    customParams?: { oldAnonymousCart: string };
  }
}

interface SyncOptions extends Backbone.PersistenceOptions {
  success(answer: unknown): void;
  error(failure: unknown): void;
}

/**
 * A cart as the server has it: its record, the lists that belong to it, and the steps of which the
 * operations on it are made.
 */
export class ServerCart extends AppModel<CartAttributes> {
  /** Where the names of its request channels begin. */
  prefixNetwork = 'cart';
  /** Only kept for `isOffline`. */
  private offline = true;
  /** How a purchase in one step is paid. */
  paymentMethodCode: string | null = null;
  auth: HybrisAuth;

  entries: CartEntries;
  /** The promotions on products, and those of the whole cart. */
  productDiscounts: CartDiscounts;
  cartDiscounts: CartDiscounts;
  /** Sends the code of a coupon. */
  voucher: CartVoucher;
  vouchers: CartVouchers;
  deliveryMethods: CartDeliveryMethods;
  /** Where it can be collected: in a province, and near the device. */
  deliveryStores: CartDeliveryStores;
  deliveryStoresCloseToYou: CartDeliveryStores;
  /** Where it will be collected. */
  deliveryStore = new Store();
  paymentMethods: CartPaymentMethods;
  productsReferences: CartProductsReferences;
  billingAddress: CartAddress;
  shippingAddress: CartAddress;

  protected operations: Operations;
  /** Whose cart this one shows. Missing when the server may know it better. */
  protected shownFor?: string;
  protected readTime = 0;

  constructor(attributes?: Partial<CartAttributes>, { auth = context.auth } = {}) {
    super(attributes);
    this.auth = auth;
    // Whoever waits for the cart hears when nothing more is on its way.
    this.operations = new Operations(auth, () => this.trigger('idle'));
    const owner = { parent: this };
    this.entries = new CartEntries([], owner);
    this.productDiscounts = new CartDiscounts([], owner);
    this.cartDiscounts = new CartDiscounts([], owner);
    this.voucher = new CartVoucher({}, owner);
    this.vouchers = new CartVouchers([], owner);
    this.deliveryMethods = new CartDeliveryMethods([], owner);
    this.deliveryStores = new CartDeliveryStores([], owner);
    this.deliveryStores.setGeolocation(context.geolocation);
    this.deliveryStoresCloseToYou = new CartDeliveryStores([], owner);
    this.deliveryStoresCloseToYou.setGeolocation(context.geolocation);
    this.paymentMethods = new CartPaymentMethods([], owner);
    this.productsReferences = new CartProductsReferences([], owner);
    this.billingAddress = new CartAddress({}, { ...owner, type: 'billing' });
    this.shippingAddress = new CartAddress({}, { ...owner, type: 'shipping' });
    // Who follows the cart hears of its lines as well.
    this.listenTo(this.entries, 'all', this.trigger);
  }

  preinitialize() {
    this.idAttribute = 'code';
  }

  defaults() {
    return describeEmptyCart();
  }

  url() {
    return `${this.composeBaseURL()}/users/${encodeSegment(this.getUserId())}/carts`;
  }

  /** The address of something that belongs to this cart, or of the cart itself. */
  getResourceUrl(path?: string) {
    const address = `${this.url()}/${encodeSegment(this.getCode() ?? '')}`;
    return path ? `${address}/${path}` : address;
  }

  params() {
    return { fields: 'FULL' };
  }

  isLogged() {
    return this.operations.isLogged();
  }

  getUserId() {
    return this.operations.getUserId();
  }

  /** The server knows the carts of its customers by their code, and the others by their guid. */
  getCode() {
    return this.isLogged() ? this.get('code') : this.get('guid');
  }

  isEmpty() {
    return this.entries.length === 0;
  }

  isStoreServiceCart() {
    return this.get('isStoreServiceCart');
  }

  checkContainProductsService() {
    return this.entries.some(({ product }) => product?.isStoreService());
  }

  /** Agreed name. */
  isOffline() {
    return this.offline;
  }

  /** Agreed name. */
  setOffline(offline: boolean) {
    this.offline = offline;
    return this;
  }

  getDeliveryMode(): CartAttributes['deliveryMode'];
  getDeliveryMode<Key extends keyof NonNullable<CartAttributes['deliveryMode']>>(
    key: Key,
  ): NonNullable<CartAttributes['deliveryMode']>[Key] | undefined;
  getDeliveryMode(key?: keyof NonNullable<CartAttributes['deliveryMode']>) {
    const mode = this.get('deliveryMode');
    return key ? mode?.[key] : mode;
  }

  getDeliveryStore(): CartAttributes['deliveryStore'];
  getDeliveryStore<Key extends keyof StoreRecord>(key: Key): StoreRecord[Key] | undefined;
  getDeliveryStore(key?: keyof StoreRecord) {
    const store = this.get('deliveryStore');
    return key ? store?.[key] : store;
  }

  /** The app always has a cart. */
  destroy(): never {
    return this as never;
  }

  /** Forgets all that this device knows of the cart, which stays on the server. */
  clear(options: Backbone.ModelSetOptions = {}, callback?: () => void) {
    this.reset(options);
    this.shownFor = undefined;
    const unknown = Object.keys(this.attributes).map(name => [name, undefined]);
    this.set({ ...Object.fromEntries(unknown), ...this.defaults() }, options);
    this.trigger('reset', this, options);
    if (callback) setTimeout(callback);
    return this;
  }

  /** Empties the lists and records that belong to the cart. */
  reset(options: Backbone.Silenceable = {}) {
    const lists = [
      this.entries,
      this.cartDiscounts,
      this.productDiscounts,
      this.vouchers,
      this.deliveryMethods,
      this.deliveryStores,
      this.deliveryStoresCloseToYou,
      this.paymentMethods,
    ];
    for (const list of lists) list.reset([], options);
    const records = [this.billingAddress, this.shippingAddress, this.voucher, this.deliveryStore];
    for (const record of records) record.clear(options);
    this.set({ deliveryStore: null }, { silent: true });
    this.paymentMethodCode = null;
    this.productsReferences.forget();
    return this;
  }

  /** Takes a step of an operation, unless the shopper has left meanwhile. */
  go<Answer>(step: () => Promise<Answer>) {
    return this.operations.go(step);
  }

  /** Takes a step that asks the server, and gives what it answers. */
  send(request: Parameters<Operations['send']>[0]) {
    return this.operations.send(request);
  }

  /** Has the server begin another cart, or join an earlier one to that of its shopper. */
  begin(customParams?: Backbone.PersistenceOptions['customParams']) {
    return this.send(handlers => this.save(null, { ...handlers, customParams }));
  }

  /** Reads the cart. Whoever isn't in an operation asks for it by `readAgain`. */
  async read(options: Backbone.ModelFetchOptions = {}) {
    const network = `${this.prefixNetwork}:reload`;
    try {
      await this.send(handlers => this.fetch({ network, ...options, ...handlers }));
    } catch (failure) {
      this.shownFor = undefined;
      throw failure;
    }
    this.welcome();
  }

  /** Reads another cart of the same shopper. */
  async readOther(code: string) {
    const other = new ServerCart({ code }, { auth: this.auth });
    await other.read();
    return other;
  }

  /** Deletes it on the server. */
  remove() {
    const options = { customAction: 'delete', network: `${this.prefixNetwork}:delete` };
    return this.send(handlers => super.fetch({ ...options, ...handlers }));
  }

  /** From now on this is the shopper's cart as the server has it. */
  protected welcome() {
    this.shownFor = this.getUserId();
    this.readTime = Date.now();
    pubsub.trigger('cart:reload', this);
  }

  fetch(options: Backbone.ModelFetchOptions = {}) {
    return super.fetch({
      ...options,
      success: (cart, answer, request) => {
        this.productsReferences.update();
        options.success?.(cart, answer, request);
      },
    });
  }

  validate(_attributes: Partial<CartAttributes>, { place = false } = {}) {
    if (place && this.isEmpty()) return { message: __('Carrello vuoto'), field: 'cart' };
    return undefined;
  }

  sync(method: string, cart: this, options: SyncOptions) {
    const user = this.getUserId();
    const isHere = () => this.operations.isHere(user);
    const { success, customParams, ...rest } = options;
    const request = {
      ...rest,
      // What was begun for one shopper is nothing to the next one.
      success: (answer: unknown) => (isHere() ? success(answer) : rest.error(calledOff)),
    };
    if (method === 'read') {
      const isDeletion = options.customAction === 'delete';
      const url = this.getResourceUrl();
      return super.sync(isDeletion ? 'delete' : 'read', cart, { url, ...request });
    }
    const query = customParams ? `?${$.param(customParams)}` : '';
    return super.sync('create', cart, {
      ...request,
      url: this.url() + query,
      attrs: this.defaults(),
      success: (answer: unknown) => {
        if (isHere()) this.clear();
        request.success(answer);
      },
    });
  }

  /** Hands over to the lines and lists what is theirs. The rest becomes the cart's attributes. */
  parse(answer: CartRecord, { customAction }: Backbone.PersistenceOptions = {}) {
    if (!(answer instanceof Object) || customAction === 'delete') return {};
    const { entries, appliedVouchers = [], responsysVouchers, ...rest } = answer;
    if (entries) this.entries.add(entries, { parse: true });
    else this.entries.reset();

    if (!answer.voucher) this.set({ voucher: null }, { silent: true });
    const others = Array.isArray(responsysVouchers) ? responsysVouchers : [];
    this.vouchers.reset([
      ...appliedVouchers,
      ...others.map(voucher => ({ ...voucher, voucherCode: voucher.code })),
    ]);

    if (!answer.deliveryStore && this.deliveryStore.id) this.deliveryStore.clear();
    this.deliveryStore.set(answer.deliveryStore ?? {});

    this.parseOrderPromotions(answer);
    this.parseProductPromotions(answer);
    this.addAutomaticCouponsPromotions(answer);

    const {
      appliedOrderPromotions,
      potentialOrderPromotions,
      appliedProductPromotions,
      potentialProductPromotions,
      ...attributes
    } = rest;
    return responsysVouchers ? { ...attributes, responsysVouchers } : attributes;
  }

  /** A promotion on products that has fired is also one of the cart. */
  parseOrderPromotions(answer: Partial<CartRecord>) {
    const { appliedOrderPromotions = [], appliedProductPromotions = [] } = answer;
    this.cartDiscounts.replace([...appliedOrderPromotions, ...appliedProductPromotions], true);
    this.cartDiscounts.replace(answer.potentialOrderPromotions, false);
  }

  parseProductPromotions(answer: Partial<CartRecord>) {
    this.productDiscounts.replace(answer.appliedProductPromotions, true);
    this.productDiscounts.replace(answer.potentialProductPromotions, false);
  }

  /** Lists the app's own coupons among the promotions, as long as they can be used. */
  addAutomaticCouponsPromotions(answer: Partial<CartRecord>) {
    for (const coupon of context.automaticCoupons ?? []) {
      if (!coupon.isValid()) continue;
      const promotion =
        this.cartDiscounts.get(coupon.id) ??
        this.cartDiscounts.add(coupon.toPromotion(), { parse: true });
      if (coupon.isActive(answer)) promotion.set({ applied: true });
    }
  }
}
