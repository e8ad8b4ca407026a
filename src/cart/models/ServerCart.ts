import { getUser } from '../../account/models/getUser';
import type { HybrisAuth } from '../../account/models/HybrisAuth';
import { endLeftOrders } from '../../checkout/models/leftOrders';
import {
  __,
  $,
  AppModel,
  askForAnswer,
  type Backbone,
  call,
  context,
  encodeSegment,
  env,
  pubsub,
} from '../../framework';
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
import { calledOff, Operations } from './Operations';

/** Gets the error first: most often the request that failed. */
export type CartCallback<Answer = unknown> = (error?: unknown, answer?: Answer) => void;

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

/** Where the device keeps the cart of a shopper who isn't signed in. */
const guidKey = 'cart:guid';

/** How long a line surely has the number that the server told, in ms. */
const FRESH_TIME = 2000;

/** The shopper's cart as the server has it: how it is found, read, begun and given up. */
export class ServerCart extends AppModel<CartAttributes> {
  /** Where the names of its request channels begin. */
  prefixNetwork = 'cart';
  /** Only kept for those who ask. */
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

  private operations: Operations;
  /** Whose cart this one shows. Missing when the server may know it better. */
  private shownFor?: string;
  private readTime = 0;
  /** The products of which it is known what goes well with them. */
  private suggestedFor?: string;

  constructor(attributes?: Partial<CartAttributes>, { auth = context.auth } = {}) {
    super(attributes);
    this.auth = auth;
    this.operations = new Operations(auth);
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

  /** While somebody's token has run out, they count as not signed in. */
  isLogged() {
    return this.getUserId() !== env.API_USER_ANONYMOUS;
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

  /** Whether the server has told all that is in it. Until then it may only seem empty. */
  isRead() {
    if (this.shownFor === env.API_USER_ANONYMOUS) return true;
    // What was chosen before the sign-in may still have to join it.
    return this.shownFor !== undefined && !context.settings.get(guidKey);
  }

  isOffline() {
    return this.offline;
  }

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

  /** Finds the shopper's cart on the server and reads it, or begins one. */
  retrieveOrCreateRemoteCart(callback?: CartCallback<this>) {
    tell(this.operate(this.find), error => callback?.(error, this));
  }

  /** Leaves the cart at hand as it is and begins another one. */
  createNewRemoteCart(callback?: CartCallback<this>) {
    const replace = () => {
      this.reset();
      return this.replace();
    };
    tell(this.operate(replace), error => callback?.(error, this));
  }

  /** Reads the cart again. Everybody hears of it by "cart:reload". */
  reload(callback?: CartCallback): void;
  reload(options: Backbone.ModelFetchOptions, callback?: CartCallback): void;
  reload(first: Backbone.ModelFetchOptions | CartCallback = {}, second?: CartCallback) {
    const [options, callback] = typeof first === 'function' ? [{}, first] : [first, second];
    tell(
      this.use(() => this.read(options)),
      callback,
    );
  }

  /** After the sign-in: what was in the cart before joins what the shopper's own cart holds. */
  migrateCartFromAnonymousToLoggedUser(callback?: CartCallback<this>) {
    const migrate = async () => {
      if (!this.isLogged()) throw new Error(__('È neccessario essere loggati'));
      if (this.isTheirs()) return; // a purchase by the wallet has seen to it
      const { configuration, settings } = context;
      const isOrdered = !this.isEmpty() && configuration.get('removeOldAnonymousCartFlag');
      if (isOrdered) configuration.set('removeOldAnonymousCartFlag', false);
      if (isOrdered || (this.isRead() && this.isEmpty())) {
        settings.remove(guidKey);
        this.clear();
      }
      await this.find();
    };
    tell(this.operate(migrate), error => callback?.(error, this));
    return this;
  }

  /** Gives the cart up and begins another one. */
  delete(callback?: CartCallback) {
    const remove = async () => {
      const options = { customAction: 'delete', network: `${this.prefixNetwork}:delete` };
      try {
        await this.send(handlers => super.fetch({ ...options, ...handlers }));
      } catch (failure) {
        await this.find();
        if (this.isEmpty()) return; // Only the answer got lost.
        throw failure;
      }
      this.clear();
      await this.replace().catch(() => {}); // The next product begins one.
    };
    tell(this.use(remove), callback);
  }

  /** Tells the id under which the shopper's cart is remembered. */
  retriveCartCodeFromUser(callback: CartCallback<string | undefined>) {
    tell(this.operate(this.recall), callback);
    return this;
  }

  /** Remembers a cart as the shopper's: the one at hand, unless another id is given. */
  saveCartCodeToUser(code?: string | null, callback?: CartCallback) {
    tell(
      this.operate(() => this.remember(code ?? this.getCode())),
      callback,
    );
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
    this.suggestedFor = undefined;
    return this;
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

  fetch(options: Backbone.ModelFetchOptions = {}) {
    return super.fetch({
      ...options,
      success: (cart, answer, request) => {
        this.fetchSuggestions();
        options.success?.(cart, answer, request);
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

  /** Lets an order be made of it. Whatever is asked of the cart meanwhile waits for the end. */
  becomeOrder<Answer>(work: () => Promise<Answer>) {
    return this.operate(work);
  }

  /** Runs an operation in its turn. It takes its steps by `go` and `send`. */
  protected operate<Answer>(work: () => Promise<Answer>) {
    return this.operations.run(async () => {
      await endLeftOrders(this);
      return work.call(this);
    });
  }

  /** The same for what needs the shopper's cart, which is found first unless it is at hand. */
  protected use<Answer>(work: () => Promise<Answer>) {
    return this.operate(async () => {
      if (!this.isTheirs()) await this.find();
      return work();
    });
  }

  /** Takes a step, unless the shopper has left meanwhile. */
  protected go<Answer>(step: () => Promise<Answer>) {
    return this.operations.go(step);
  }

  /** Gives what the server answers. */
  protected send(request: Parameters<typeof askForAnswer>[0]) {
    return this.go(() => askForAnswer(request));
  }

  /** Whoever has just signed in may still have another one, from before. */
  protected async find() {
    await this.findOwn();
    const guid = this.isLogged() && context.settings.get<string>(guidKey);
    if (guid) await this.merge(guid);
  }

  /** Other devices may change the cart too, and with it the numbers of its lines. */
  protected async refresh() {
    if (Date.now() - this.readTime > FRESH_TIME) await this.find();
  }

  protected async read(options: Backbone.ModelFetchOptions = {}) {
    const network = `${this.prefixNetwork}:reload`;
    try {
      await this.send(handlers => this.fetch({ network, ...options, ...handlers }));
    } catch (failure) {
      this.shownFor = undefined;
      throw failure;
    }
    this.welcome();
  }

  /** Begins another cart in place of the one at hand, whose lines stay until the server has. */
  private async replace() {
    await this.begin();
    await this.remember(this.getCode());
    this.welcome();
  }

  /** From now on this is the shopper's cart as the server has it. */
  private welcome() {
    this.shownFor = this.getUserId();
    this.readTime = Date.now();
    pubsub.trigger('cart:reload', this);
  }

  /** Whether this is known to be the cart of the shopper for whom the operation runs. */
  private isTheirs() {
    const isMerged = !this.isLogged() || !context.settings.get(guidKey);
    return isMerged && this.shownFor === this.getUserId();
  }

  private async findOwn() {
    const id = await this.recall();
    if (id && (await this.open(id))) return;
    // Another device of the shopper may have begun the next one.
    const newerId = this.isLogged() && (await this.recallAnew());
    if (newerId && newerId !== id && (await this.open(newerId))) return;

    await this.replace();
    if (!id) await this.read();
  }

  /** Reads the cart of an id, if the server has one. After any other failure nobody knows. */
  private async open(id: string) {
    this.set(this.isLogged() ? { code: id } : { guid: id });
    try {
      await this.read();
      return true;
    } catch (failure) {
      if (isRefused(failure)) return false;
      throw failure;
    }
  }

  /**
   * Adds what was in a cart before the sign-in. The server does that only once, however often it is
   * asked: so the other cart is remembered until the end.
   */
  private async merge(oldAnonymousCart: string) {
    const { code } = this.attributes;
    try {
      await this.begin({ oldAnonymousCart });
    } catch (failure) {
      if (!isRefused(failure)) throw failure;
      return context.settings.remove(guidKey); // It is gone.
    }
    await this.read();
    if (this.get('code') !== code) await this.remember(this.getCode());
    context.settings.remove(guidKey);
  }

  protected begin(customParams?: SyncOptions['customParams']) {
    return this.send(handlers => this.save(null, { ...handlers, customParams }));
  }

  private async recall() {
    if (!this.isLogged()) return context.settings.get<string>(guidKey);
    return (await this.loadUser()).getPreference('cartCode');
  }

  private async recallAnew() {
    const { preference } = await this.loadUser();
    const network = 'user:preference:read';
    await this.send(handlers => preference.fetch({ network, ...handlers }));
    return preference.get('cartCode');
  }

  protected async remember(cartCode: string | null) {
    if (!this.isLogged()) return context.settings.set(guidKey, cartCode);
    const user = await this.loadUser();
    try {
      await this.go(() => call(done => user.setPreference({ cartCode }, done)));
    } catch (failure) {
      user.preference.unset('cartCode'); // Only the server knows now.
      throw failure;
    }
  }

  private loadUser() {
    return this.go(async () => {
      const user = await getUser(this.auth);
      if (!user) throw calledOff; // left meanwhile
      return user;
    });
  }

  private fetchSuggestions() {
    const codes = this.entries.map(({ product }) => String(product.id));
    if (codes.join() === this.suggestedFor || this.isEmpty()) return;
    this.suggestedFor = codes.join();
    this.productsReferences.fetch({
      reset: true,
      network: 'cart:products:references',
      codes,
      error: () => {
        this.suggestedFor = undefined;
      },
    });
  }
}

/** Tells the end of an operation to whom it may concern. */
export function tell<Answer>(
  operation: Promise<Answer>,
  callback: CartCallback<Answer> = () => {},
) {
  operation.then(
    answer => callback(null, answer),
    failure => callback(failure ?? calledOff),
  );
}

/** The server has no such cart, or not for this shopper. */
function isRefused(failure: unknown) {
  return [400, 403, 404].includes((failure as JQuery.jqXHR).status);
}
