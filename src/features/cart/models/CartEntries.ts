import { AppModel, askForAnswer, type Backbone, type Callback, context, tell } from '#framework';
import { report } from '#shell';
import type { OrderedProduct } from '../../../shell/analytics';
import type { ProductRecord } from '../../catalogue/models/BannerProducts';
import type { Money } from '../../catalogue/models/BaseProduct';
import { Product, Products } from '../../catalogue/models/Product';
import { CartCollection } from './CartCollection';
import {
  type ActiveServiceRecord,
  CartEntryService,
  CartEntryServices,
  type ServiceRecord,
} from './CartEntryServices';
import { separatePurchases } from './listPurchases';
import { readPieces } from './readPieces';

/** What the server tells of a line. */
export interface EntryRecord {
  /** Counted from 0. It changes when a line above this one goes. */
  entryNumber: number | null;
  quantity: number;
  product?: ProductRecord;
  basePrice?: Money;
  totalPrice?: Money;
  singleProductPrice?: Money;
  totalServicesPrice?: Money;
  /** The earliest and the latest day of the delivery. */
  leadTimeMin?: string;
  leadTimeMax?: string;
  availableServices?: ServiceRecord[];
  activeServices?: ActiveServiceRecord[];
  /** What the shopper can add at a special price, because this product is in the cart. */
  bundleProductsChoice?: BundleChoiceRecord[];
  /** What they have chosen of it. */
  accordionEntries?: BundleEntryRecord[];
}

export interface BundleChoiceRecord extends ProductRecord {
  bundleBeforeChoiceLabel?: string;
  bundleBeforeChoicePrice?: Money;
  bundleOutOfStockLabel?: string;
}

export interface BundleEntryRecord {
  /** The chosen product is an entry of the cart, though no line of its own. */
  entryNumber: number;
  quantity: number;
  product: ProductRecord;
  /** Shown in place of a price of 0. */
  freeProductLabel?: string;
  leadTimeMin?: string;
  leadTimeMax?: string;
}

/** The server answers a change with the line, alone or wrapped up, or with messages. */
type EntryAnswer = EntryRecord | (Omit<Partial<EntryRecord>, 'product'> & { entry: EntryRecord });

export interface EntryAttributes
  extends Omit<EntryRecord, 'product' | 'availableServices' | 'activeServices'> {
  // Only of a line on its way into the cart:
  qty?: number;
  code?: string;
  /** The screen on which it was added. */
  referrerCode?: string;
  ack?: string;
}

/** A product in the cart. */
export class CartEntry extends AppModel<EntryAttributes> {
  declare product: Product;
  /** All that the line may have, and those that it has. */
  declare services: CartEntryServices;
  declare activeServices: CartEntryServices;
  /** What goes well with it. */
  declare productsReferences: Products;

  preinitialize() {
    this.idAttribute = 'entryNumber';
  }

  defaults() {
    return { entryNumber: null, quantity: 0, totalPrice: { currencyIso: null, value: 0 } as never };
  }

  onInit() {
    const owner = { parent: this.cart };
    this.services ??= new CartEntryServices([], owner);
    this.activeServices ??= new CartEntryServices([], owner);
    this.productsReferences ??= new Products();
  }

  url() {
    return this.cart.url();
  }

  params() {
    return { fields: 'FULL' };
  }

  sync(method: string, line: this, options: { attrs?: object; error?(failure: unknown): void }) {
    if (method !== 'create') {
      const url = this.cart.getResourceUrl('update');
      return super.sync('create', line, { ...options, url });
    }
    const url = this.cart.getResourceUrl('entries');
    const send = () => super.sync('create', line, { ...options, url });
    this.handleAckField(line).then(send, options.error);
    return undefined!;
  }

  parse(answer: EntryAnswer) {
    this.onInit();
    if (!(answer instanceof Object) || 'messages' in answer) return undefined!;
    const record = 'entry' in answer ? answer.entry : answer;
    this.readProduct(record.product);
    this.readServices({ ...record, ...answer });
    this.unset('code').unset('qty');
    if (record.entryNumber == null) return undefined!;
    const { product, availableServices, activeServices, ...attributes } = record;
    const { code, ...line } = attributes as EntryAttributes;
    // The server leaves a list out when nothing is in it any longer.
    return { bundleProductsChoice: undefined, accordionEntries: undefined, ...line };
  }

  /** What was chosen from its bundles: each is an entry of the cart, though no line. */
  listChosen() {
    const { collection } = this;
    const [, ...chosen] = separatePurchases<Partial<EntryRecord>>(this.attributes);
    return chosen.map(record => new CartEntry(record as object, { collection, parse: true }));
  }

  /** Changes the quantity by so many, and tells the trackers. */
  async changeQuantity(delta: number) {
    const quantity = this.get('quantity') + delta;
    const answer = await this.sendQuantity(quantity);
    if (delta > 0) this.reportAddition(delta);
    else this.reportRemoval(quantity > 0 ? delta : 0);
    return answer;
  }

  /** Changes it at once, and back when that fails. Without a rest the line goes. */
  async sendQuantity(quantity: number) {
    const before = this.get('quantity');
    try {
      return await askForAnswer(handlers =>
        quantity > 0
          ? this.save({ quantity }, handlers)
          : this.destroy({ wait: true, ...handlers }),
      );
    } catch (failure) {
      this.set({ quantity: before });
      throw failure;
    }
  }

  /** Takes a service, or changes how many of it the line has. */
  async takeService(code: string, quantity: number) {
    if (!code) throw new Error('Service code is not passed.');
    const service =
      this.services.get(code) ?? new CartEntryService({ code }, { collection: this.services });
    const before = { ...service.attributes };
    const customAction = service.get('active') ? 'update' : 'create';
    const entryNumber = this.get('entryNumber')!;
    try {
      return await askForAnswer(handlers =>
        service.save({ quantity }, { ...handlers, customAction, entryNumber }),
      );
    } catch (failure) {
      service.set(before);
      throw failure;
    }
  }

  // Agreed names for these operations:

  addQuantity(delta?: number | Callback, callback?: Callback) {
    const { pieces, done } = readPieces(delta, callback);
    this.changeQuantity(pieces).then(
      answer => done?.(null, answer),
      failure => done?.(failure, this),
    );
    return this;
  }

  addService(code: string, quantity: number, callback?: Callback) {
    tell(this.takeService(code, quantity), callback);
  }

  removeService(serviceEntryNumber: number, code: string, callback?: Callback) {
    if (serviceEntryNumber != null && code) this.addService(code, 0, callback);
    else callback?.(new Error('Missing params for remove service'));
  }

  /** Some products are only sold to a cart that proves to be the app's. */
  async handleAckField(line: this) {
    if (!line.product.get('encryptActive')) return;
    const secret = { userId: this.cart.getUserId(), cartId: this.cart.get('guid') };
    line.set('ack', (await context.encryptionHelper.encrypt(secret)) ?? undefined);
  }

  /** The server takes a change without a quantity for a removal. */
  destroy(options?: Backbone.ModelDestroyOptions) {
    const { quantity, ...attrs } = this.attributes;
    return super.destroy({ ...options, attrs } as Backbone.ModelDestroyOptions);
  }

  toAnalytics(): OrderedProduct {
    const services = this.activeServices.map(service => service.toAnalytics());
    return {
      ...this.product.toAnalytics(),
      quantity: this.get('quantity'),
      ...(services.length > 0 && { activeServices: services }),
    };
  }

  private get cart() {
    return (this.collection as unknown as CartEntries).parent;
  }

  private readProduct(record?: ProductRecord) {
    if (!(record instanceof Object)) return;
    const { product } = this;
    if (product) product.set({ ...describeNoOffer(product), ...product.parse(record) });
    else this.product = new Product(record, { parse: true });
  }

  private readServices({ availableServices = [], activeServices = [] }: Partial<EntryRecord>) {
    if (availableServices.length + activeServices.length === 0) this.services.reset();
    this.services.add(availableServices, { parse: true });
    this.services.add(activeServices, { parse: true, activeService: true });
    this.activeServices.set(activeServices, { parse: true, activeService: true });
  }

  private reportAddition(quantity: number) {
    const product = { ...this.toAnalytics(), quantity, screenName: 'cart' };
    report('addToCart', { ecommerce: { add: { products: [product] } } });
  }

  private reportRemoval(quantity: number) {
    const product = { ...this.toAnalytics(), quantity, screenName: 'cart' };
    report('removeFromCart', { ecommerce: { remove: { products: [product] } } });
  }
}

/** What a product has of prices and promotions, emptied: the server leaves out an offer that has ended. */
function describeNoOffer(product: Product) {
  const { attributes } = product;
  const defaults: object = product.defaults();
  const names = Object.keys(attributes).filter(name => /price|discount|promo|chip/i.test(name));
  return Object.fromEntries(names.map(name => [name, defaults[name as never]]));
}

/** What a product costs less with another one from its bundles, in euro. */
function getSaving(product: Product) {
  const price = product.price.getSellingPrice();
  return price - (product.get('bundleAfterChoicePrice')?.value ?? price);
}

/** The lines of a cart, one for each product: an answer of the server updates them in place. */
export class CartEntries extends CartCollection<CartEntry> {
  preinitialize(...args: Parameters<CartCollection<CartEntry>['preinitialize']>) {
    super.preinitialize(...args);
    this.model = CartEntry;
  }

  /** A line's number can't tell it from the others: it may be that of another one tomorrow. */
  modelId() {
    return undefined!;
  }

  /** Finds a line by its number, or the one that a record is about. */
  get(reference: Parameters<CartCollection<CartEntry>['get']>[0] | EntryRecord) {
    if (typeof reference === 'number') {
      return this.find(line => line.get('entryNumber') === reference);
    }
    const code = (reference as EntryRecord | undefined)?.product?.code;
    return this.getEntryByProductCode(code) ?? super.get(reference as CartEntry);
  }

  getEntryByProductCode(code?: string | number) {
    if (!code) return undefined!;
    return this.find(({ product }) => product?.id === String(code));
  }

  /** Takes these lines in place of the present ones, which it keeps for the products that stay. */
  add(records: object[], options?: Backbone.AddOptions): CartEntry[];
  add(record: object, options?: Backbone.AddOptions): CartEntry;
  add(records: object, options?: Backbone.AddOptions): CartEntry | CartEntry[] {
    const lines = [super.add(records, options)].flat();
    this.remove(this.models.filter(line => !lines.includes(line)));
    return Array.isArray(records) ? lines : lines[0]!;
  }

  /** All entries that hold a product: the lines, then what was chosen with them. */
  listProductEntries() {
    return [...this.models, ...this.models.flatMap(line => line.listChosen())];
  }

  /** How many pieces there are of each product, by its code. */
  countPieces() {
    const pieces = new Map<string, number>();
    for (const entry of this.listProductEntries()) {
      const code = String(entry.product?.id);
      pieces.set(code, (pieces.get(code) ?? 0) + entry.get('quantity'));
    }
    return pieces;
  }

  /** How many pieces there are in each place: as a line, or chosen with one. */
  countPlaces() {
    return new Map(this.listPlaces().map(({ name, entry }) => [name, entry.get('quantity')]));
  }

  /** Where a product has got more pieces since an earlier count: of several places, the dearest. */
  findAddition(code: string, before: Map<string, number>) {
    const grown = this.listPlaces().filter(({ name, entry }) => {
      return entry.product.id === code && entry.get('quantity') > (before.get(name) ?? 0);
    });
    return grown.sort((one, other) => one.saving - other.saving)[0]?.entry;
  }

  private listPlaces() {
    return this.models.flatMap(line =>
      [line, ...line.listChosen()].map(entry => ({
        name: `${entry.product.id} with ${line.product.id}`,
        entry,
        saving: entry === line ? 0 : getSaving(line.product) + getSaving(entry.product),
      })),
    );
  }

  /** How many pieces of a product were chosen with each line. */
  countChosen({ id }: Product) {
    const find = (line: CartEntry) => line.listChosen().find(({ product }) => product.id === id);
    return new Map(this.map(line => [line, find(line)?.get('quantity') ?? 0]));
  }

  /** The products of which there are more than at an earlier count. */
  listGrowth(before: Map<string, number>) {
    return [...this.countPieces()]
      .map(([code, pieces]) => ({ code, pieces: pieces - (before.get(code) ?? 0) }))
      .filter(({ pieces }) => pieces > 0);
  }

  hasActiveServicesOverall() {
    return this.some(line => line.activeServices.length > 0);
  }
}
