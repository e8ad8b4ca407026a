import { __, AppCollection, AppModel, type Backbone, context, env, type Price } from '#framework';
import { getCategoryFromId } from '#shell';
import type { ProductAnalytics } from '../../../shell/analytics';
import type { HybrisAuth } from '../../account/models/HybrisAuth';
import type { NearbyCallback } from '../../stores/models/DeliveryStores';
import { ProductDeliveryStores } from '../../stores/models/ProductDeliveryStores';
import { BannerProduct, type ProductRecord } from './BannerProducts';
import {
  type AnalyticsOptions,
  type BaseProduct,
  type CategoryRecord,
  getDeepestLevel,
  type PictureRecord,
} from './BaseProduct';
import { Bundles } from './Bundles';
import { Images } from './Images';
import type { ProductAttributes } from './ProductAttributes';

declare module '../../../framework/env' {
  interface Env {
    /** The host of the rich-content pages. */
    FLIXMEDIA_URL: string;
  }
}

interface ProductOptions extends Backbone.Parseable {
  /** Who knows whether the shopper is signed in: the app's own token client, unless given. */
  auth?: HybrisAuth;
  /** The price of the record that this product is made from, until the server is asked. */
  price?: Price;
}

type FlixmediaCallback = (error: unknown, product?: Product) => void;

interface ParseOptions {
  customAction?: string;
}

/**
 * A product with all that its own screen shows. Saved with `customAction: 'stockNotification'` it
 * asks the server to write to its `email` once it is back. Agreed names.
 */
export class Product extends BannerProduct {
  declare energyIconImages: Images;
  declare energyLabelImages: Images;
  /** The bundles that it is part of. */
  declare bundles: Bundles;
  private storesOfProvince?: ProductDeliveryStores;
  private storesNearby?: ProductDeliveryStores;
  auth: HybrisAuth;

  /** What a list knows of a product, until the server is asked. */
  static from(product: BaseProduct) {
    return new Product(product.toJSON() as object, { parse: true, price: product.price });
  }

  constructor(attributes?: Partial<ProductAttributes>, options: ProductOptions = {}) {
    super(attributes, options);
    this.auth = options.auth ?? context.auth;
    if (options.price) this.price = options.price.clone();
  }

  onInit() {
    super.onInit();
    this.energyIconImages ??= new Images();
    this.energyLabelImages ??= new Images();
    this.bundles ??= new Bundles();
  }

  sync(method: string, product: this, options: ParseOptions) {
    if (options.customAction !== 'stockNotification') return super.sync(method, product, options);
    const url = `${this.url()}/stockNotification/add`;
    return super.sync('create', product, { ...options, url });
  }

  parse(record: ProductRecord, options: ParseOptions = {}) {
    if (options.customAction === 'stockNotification') return {} as ProductAttributes;
    const attributes = super.parse(record);
    this.energyIconImages.refill(attributes.energyIconImages);
    this.energyLabelImages.refill(attributes.energyLabelImages);
    this.bundles.set(attributes.bundles ?? [], { parse: true });
    this.images.addTemporary(listPaths(attributes.picture), ['zoom', 'product']);
    this.images.addTemporary(listPaths(attributes.thumb), ['thumbnail']);
    return attributes;
  }

  /** Where it can be collected in a province. */
  get deliveryStores() {
    this.storesOfProvince ??= this.createDeliveryStores();
    return this.storesOfProvince;
  }

  /** Where it can be collected near the device. */
  get deliveryStoresCloseToYou() {
    this.storesNearby ??= this.createDeliveryStores();
    return this.storesNearby;
  }

  checkDeliveryStoresAvailableFromDistrict(
    district: string,
    callback: (failure?: JQuery.jqXHR | null, stores?: ProductDeliveryStores) => void,
  ) {
    this.deliveryStores.fetch({
      network: 'product:deliverystore',
      reset: true,
      data: { district },
      success: () => callback(null, this.deliveryStores),
      error: (_stores, failure) => callback(failure),
    });
  }

  checkDeliveryStoresAvailableFromCurrentPosition(callback: NearbyCallback) {
    this.deliveryStoresCloseToYou.fetchByCurrentPosition(callback);
  }

  getUrl() {
    return env.WEB_SITE_URL + this.get('url');
  }

  /** The name of its screen for the trackers: the path without the last "/". */
  toAnalyticsUrl() {
    return this.get('url').slice(0, -1);
  }

  getCategoryName() {
    const { categoryNames_it, mainCategory } = this.attributes;
    if (categoryNames_it) return getDeepestLevel(categoryNames_it[0]);
    return mainCategory?.name || findCategoryName(mainCategory?.code) || '';
  }

  getHomeDeliveryCost() {
    return this.get('homeDeliveryCost').value;
  }

  getStoreDeliveryCost() {
    return this.get('storeDeliveryCost').value;
  }

  isKlarnaEnabled() {
    return this.get('klarnaEnabled');
  }

  isPaypalEnabled() {
    return this.get('paypalEnabled');
  }

  isLogged() {
    return this.auth.isLoggedIn();
  }

  getSizeAndWeight() {
    return this.getFeatures('Dimensioni e peso');
  }

  getAccesories() {
    return this.getFeatures("Contenuto dell'imballo");
  }

  hasPrimaryPromo() {
    const { hasPromotion, promotionName } = this.attributes;
    return typeof hasPromotion === 'boolean' ? hasPromotion : Boolean(promotionName);
  }

  isStoreService() {
    return this.get('storeService');
  }

  /** Whether it is only sold as part of a bundle. */
  purchaseInCombination() {
    return Boolean(this.get('urlProductSellableOnlyOnBundleAPP'));
  }

  /** The address of that bundle, as a link of the app. */
  getUrlProductSellableOnlyOnBundle() {
    const [, path] =
      this.get('urlProductSellableOnlyOnBundleAPP')?.match(/^https?:\/\/[^/]+(.*)/) ?? [];
    return path === undefined ? '' : `zelvaro://app${path}`;
  }

  /** How many are in stock, once the server has told. Looks so many times, every 100 ms. */
  async getInStockItems(tries: number) {
    for (let attempt = 0; attempt < tries; attempt++) {
      await new Promise(resolve => setTimeout(resolve, 100));
      const stock = this.get('stock');
      if (stock) return stock.stockLevel;
    }
    return 0;
  }

  /** What the share sheet takes. */
  toShare() {
    const title = this.get('title');
    const picture = this.getProductImage();
    return {
      label: __('Condividi'),
      message: title,
      subject: title,
      chooserTitle: title,
      files: picture ? [picture] : [],
      url: this.getUrl(),
    };
  }

  toAnalytics(options?: AnalyticsOptions): ProductAnalytics {
    const { attributes } = this;
    const code = this.getCategoryId() ?? '';
    const item = super.toAnalytics(options);
    return {
      ...item,
      price: item.price || undefined,
      promo: attributes.promotionTitle || attributes.primaryPromotionTitle,
      promotionName: attributes.promotionName,
      promotionEndDate: attributes.promotionEndDate,
      category: this.getCategoryName(),
      categoryCode: code,
      firstLevelCategory: getName(attributes.firstLevelCategory) ?? findCategoryName(code, 2),
      secondLevelCategory: getName(attributes.secondLevelCategory) ?? findCategoryName(code, 3),
      leadTimeMax: attributes.leadTimeMax,
      imageUrl: this.getProductImage(),
      inStockItems: attributes.stockLevelStatus,
      selectedStoreCode: attributes.analyticsDimmensionStoreCodeForDeliveryStore,
    };
  }

  hasFlixmediaContent() {
    const { flixmediaCodeDistributor, productEan, flixMediaCode } = this.attributes;
    return Boolean(flixmediaCodeDistributor && productEan && flixMediaCode);
  }

  /** The page with the maker's own pictures and texts. */
  getFlixmediaUrl() {
    const { flixmediaCodeDistributor, flixMediaCode } = this.attributes;
    if (!flixmediaCodeDistributor || !flixMediaCode) return undefined;
    const path = [flixmediaCodeDistributor, env.FLIXMEDIA_DEFAULT_LANGUAGE, flixMediaCode];
    return `${env.FLIXMEDIA_URL}/delivery/mobile/show/${path.map(encodeURIComponent).join('/')}`;
  }

  /** Asks for the number of that page: once in every run of the app, also when that fails. */
  retriveFlixmediaProductId(callback: FlixmediaCallback = () => {}) {
    if (this.hasFlixmediaContent()) return callback(null, this);
    const key = `flixMediaCode:${this.get('code')}`;
    const knownCode = context.cache.get<string | null>(key);
    if (knownCode !== undefined) {
      this.set('flixMediaCode', knownCode);
      return callback(null, this);
    }

    const answer = new AppModel<{ productId?: string }>();
    answer.fetch({
      url: `${this.url()}/flixmedia`,
      params: this.params(),
      success: () => {
        const flixMediaCode = answer.get('productId') || null;
        context.cache.set(key, flixMediaCode);
        this.set({ flixMediaCode });
        callback(null, this);
      },
      error: (_answer, failure) => {
        context.cache.set(key, null);
        callback(failure);
      },
    });
  }

  /** Made when it is needed: it follows the position as long as the app runs. */
  private createDeliveryStores() {
    const stores = new ProductDeliveryStores([], { parent: this });
    stores.setGeolocation(context.geolocation);
    return stores;
  }

  /** The facts of one group, when the product has it. */
  private getFeatures(group: string) {
    return this.get('classifications')?.find(({ name }) => name === group)?.features;
  }
}

export class Products extends AppCollection<Product> {
  preinitialize() {
    this.model = Product;
  }
}

function listPaths(pictures: PictureRecord | PictureRecord[] = []) {
  return [pictures].flat().flatMap(({ url }) => url || []);
}

function getName(category: string | CategoryRecord | undefined) {
  return typeof category === 'object' ? category.name : category || undefined;
}

/** The name of a category, or of the one above it that has a code of the given length. */
function findCategoryName(code = '', length = code.length) {
  if (code.length < length) return undefined;
  return getCategoryFromId(code.slice(0, length))?.get('name');
}
