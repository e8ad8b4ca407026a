import { AppCollection, AppModel, type Price } from '#framework';
import { BannerProducts, type ProductRecord } from './BannerProducts';
import type { Money } from './BaseProduct';

/** No screen reads them, but the cart wants to find them beside the code. */
const createEmptyFields = () => ({
  available: '',
  discountPercentage: '',
  discountPrice: {},
  endDate: '',
  isDiscounted: '',
  originalPrice: '',
  price: '',
  products: [],
  purchasable: '',
  startDate: '',
});

interface BundleAttributes extends Partial<ReturnType<typeof createEmptyFields>> {
  code: string;
}

interface BundleRecord {
  code: string;
  price?: Money | null;
  products?: ProductRecord[] | null;
}

/** The cart that a bundle is added to. */
interface BundleParent {
  getResourceUrl(path: string): string;
}

/** Products that are sold together. Saving it with its code puts it into the cart. */
export class Bundle extends AppModel<BundleAttributes> {
  /** Its `value` is the price of them all. */
  declare price: Price;
  declare products: BannerProducts;
  private parent?: BundleParent;

  preinitialize() {
    this.idAttribute = 'code';
  }

  defaults() {
    return createEmptyFields();
  }

  constructor(attributes?: BundleAttributes, options: { parent?: BundleParent } = {}) {
    super(attributes, options);
    this.parent = options.parent;
  }

  onInit() {
    this.products ??= new BannerProducts();
  }

  url() {
    return this.parent!.getResourceUrl('bundles');
  }

  /** To the server it is always a new entry of the cart. */
  isNew() {
    return true;
  }

  /** The cart may answer nothing. */
  parse(record?: BundleRecord | null) {
    const { price, products, ...attributes } = super.parse(record) ?? {};
    this.initPrice(record, 'bundle');
    this.products.set(products ?? [], { parse: true });
    return attributes;
  }
}

export class Bundles extends AppCollection<Bundle> {
  preinitialize() {
    this.model = Bundle;
  }
}
