/*
 * Turns the lines of an order's answer into models that pair what was ordered with its product,
 * its services and the price told by the line. Order.parse() adds the records with `parse: true`;
 * each entry then fills its product and services as a side effect and hands back only plain
 * attributes. An entry reaches its order through its collection's parent, so outside of a
 * collection it finds no parcels.
 */
import { AppModel, type Backbone, requireParent } from '#framework';
import type { OrderedProduct } from '../../../shell/analytics';
import { type ActiveServiceRecord, CartEntryServices } from '../../cart/models/CartEntryServices';
import { MergingCollection } from '../../cart/models/MergingCollection';
import type { ProductRecord } from '../../catalogue/models/BannerProducts';
import { Product } from '../../catalogue/models/Product';
import type { Order, OrderMoney } from './Order';

interface OrderEntryAttributes {
  entryNumber: number | null;
  quantity: number;
  totalPrice: OrderMoney;
  /** The price of one: the first when both are there. */
  singleProductPrice?: OrderMoney;
  basePrice?: OrderMoney;
}

export interface OrderEntryRecord extends Partial<OrderEntryAttributes> {
  product?: ProductRecord;
  activeServices?: ActiveServiceRecord[];
  availableServices?: object[];
  code?: string;
  qty?: number;
}

/** A product that was ordered. */
export class OrderEntry extends AppModel<OrderEntryAttributes> {
  declare product?: Product;
  /** Those that were ordered with it. */
  declare services: CartEntryServices;

  preinitialize() {
    this.idAttribute = 'entryNumber';
  }

  defaults() {
    return { entryNumber: null, quantity: 0, totalPrice: { currencyIso: 'EUR', value: 0 } };
  }

  onInit() {
    // parse() writes into this list, so it must exist before an answer is read; one that is
    // already there is kept.
    this.services ??= new CartEntryServices([], { parent: this.order });
  }

  parse(answer: OrderEntryRecord & { entry?: OrderEntryRecord }) {
    if (!(answer instanceof Object)) return undefined!;
    super.parse(answer);
    const record = answer.entry ?? answer;
    const { product, activeServices, availableServices, code, qty, ...attributes } = record;
    this.readProduct(record);
    // Services beside a wrapped entry win over those inside it; with neither, the list is set to
    // nothing.
    this.services.set(answer.activeServices ?? activeServices ?? [], {
      parse: true,
      activeService: true,
    });
    return (attributes.entryNumber == null ? {} : attributes) as OrderEntryAttributes;
  }

  /** Where the parcels with this product are. */
  getConsignmentEntries() {
    const code = this.product?.get('code');
    if (!this.order || !code) return [];
    // An article code may come as a number, 700 for '700', so both fields are compared as text.
    return this.order.trackings.filter(({ attributes }) =>
      [attributes.codice_art, attributes.descr_art].some(article => String(article) === code),
    );
  }

  toAnalytics(): OrderedProduct {
    return { ...this.product!.toAnalytics(), quantity: this.get('quantity') };
  }

  destroy(options?: Backbone.ModelDestroyOptions) {
    this.services.reset();
    return super.destroy(options);
  }

  private get order() {
    return (this.collection as unknown as OrderEntries | undefined)?.parent;
  }

  /** What the product costs by now is no matter here. */
  private readProduct({ product, singleProductPrice, basePrice }: OrderEntryRecord) {
    if (!(product instanceof Object)) return;
    // With 99 for one and a base price of 120 this is 99. It replaces the product's own price and
    // is the original price too, so no discount is left.
    const price = singleProductPrice ?? basePrice;
    const record = {
      ...product,
      originalPrice: price,
      price,
      isDiscounted: false,
    } as ProductRecord;
    if (this.product) this.product.set(this.product.parse(record));
    else this.product = new Product(record, { parse: true });
  }
}

/** The lines of an order. */
export class OrderEntries extends MergingCollection<OrderEntry> {
  declare parent: Order;

  preinitialize(_records?: object[], { parent }: { parent?: Order } = {}) {
    this.parent = requireParent(parent, this);
    this.model = OrderEntry;
  }

  /** A line may come in a wrapper, which must not hide that it is known. */
  modelId(line: OrderEntryAttributes & { entry?: OrderEntryAttributes }) {
    return super.modelId(line.entry ?? line);
  }

  /** Agreed name. */
  getTotalUnitCount() {
    return this.reduce((sum, entry) => sum + entry.get('quantity'), 0);
  }
}
