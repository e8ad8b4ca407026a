import { type AppCollection, context, encodeSegment } from '#framework';
import type { GeoPoint } from '#platform';
import { slugifyLikeDesktop } from '#shell';
import { type ImageRecord, Images } from '../../catalogue/models/Images';
import { GeoModel } from './GeoModel';

/** What a store offers. */
export type StoreFeature =
  | 'StorePayment'
  | 'WebPayment'
  | 'Booking'
  | 'ClickAndDrive'
  | 'BookingClickAndCollect'
  | 'ZelvaroClub';

/** The lists of stores give the street as lines, the pick-up lists by its name and number. */
interface StoreAddress {
  line1?: string;
  line2?: string;
  streetName?: string;
  streetNumber?: string;
  postalCode?: string;
  town?: string;
  /** The name of the province. */
  district?: string;
  phone?: string;
  fax?: string;
  /** All of it in one line. */
  formattedAddress?: string;
}

/** A store as the server tells it. A list leaves out much of what the store's own page shows. */
export interface StoreRecord {
  code: string;
  /** The server's key of the store. */
  name: string;
  nameForWeb: string;
  geoPoint?: GeoPoint;
  address?: StoreAddress;
  features?: { key: StoreFeature }[];
  /** The opening hours are markup. */
  openingTimes?: string;
  openingTimesVisible?: boolean;
  specialOpenings?: string;
  specialOpeningsVisible?: boolean;
  specialClosing?: string;
  specialClosingVisible?: boolean;
  topHtmlBanner?: string | null;
  centerHtmlBanner?: string | null;
  bottomHtmlBanner?: string | null;
  nvtBannerCarouselComponents?: { nvtBannerCarouselComponents?: object[] };
  /** A number that may begin with "0039". */
  whatsappContact?: string;
  facebookContact?: string;
  twitterContact?: string;
  instagramContact?: string;
  images?: ImageRecord[];
  subscribeZelvaroClub?: boolean;
  indoorMapping?: boolean;
  /** In a pick-up list: whether all that is asked for can be collected here. */
  flagExpert?: boolean;
}

export interface StoreAttributes extends StoreRecord {
  favourite: boolean;
  /** Its part of the address on the web site. */
  url: string | null;
  lat?: number;
  lng?: number;
}

interface StoreOptions {
  customAction?: string;
}

/** Whatever can be collected in a store, such as the cart. */
interface Collectable {
  deliveryStores: AppCollection<Store>;
}

type AvailabilityCallback = (error: unknown, isAvailable: boolean, store?: Store) => void;

/** A store of the retailer. Saving one chooses it as the place where a cart is picked up. */
export class Store extends GeoModel<StoreAttributes> {
  declare images: Images;

  preinitialize() {
    this.idAttribute = 'code';
    this.latAttribute = 'lat';
    this.lngAttribute = 'lng';
  }

  onInit() {
    this.images ??= new Images();
  }

  url() {
    return `${this.getListUrl()}/${encodeSegment(this.get('name'))}`;
  }

  defaults() {
    return {
      favourite: false,
      openingTimes: '',
      openingTimesVisible: true,
      specialOpenings: '',
      specialOpeningsVisible: false,
      specialClosing: '',
      specialClosingVisible: false,
      topHtmlBanner: null,
      bottomHtmlBanner: null,
    };
  }

  params() {
    return { fields: 'FULL' };
  }

  sync(method: string, store: this, options: StoreOptions) {
    if (method !== 'create' && method !== 'update') return super.sync(method, store, options);
    // Also tells `parse`, which gets this very record, that the answer is no store.
    options.customAction = 'setstore';
    const url = this.getListUrl().replace(/\/stores$/, '/setstore');
    return super.sync('create', store, { ...options, url, attrs: { store: this.get('code') } });
  }

  parse(record: StoreRecord, { customAction }: StoreOptions = {}) {
    this.onInit();
    if (customAction === 'setstore') return {} as StoreAttributes;
    this.images.refill(Array.isArray(record.images) ? record.images : []);
    const { latitude, longitude } = record.geoPoint ?? {};
    return {
      ...record,
      ...(record.geoPoint && { lat: latitude, lng: longitude }),
      url: slugifyLikeDesktop(record.nameForWeb),
      indoorMapping: false, // the service is not in use
    } as StoreAttributes;
  }

  /** The street with its number. */
  getStreet() {
    const { line1, line2, streetName, streetNumber } = this.get('address') ?? {};
    return [line1 ?? streetName, line2 ?? streetNumber].filter(Boolean).join(' ');
  }

  toSearchString() {
    const {
      town = '',
      district = '',
      postalCode,
      line1 = '',
      line2 = '',
    } = this.get('address') ?? {};
    const words = [this.get('nameForWeb'), town, district, line1, line2].join(' ');
    return [words, postalCode, town, district].filter(Boolean).join(', ');
  }

  /** Where it is, in short: "(73020) Lecce". */
  getAddressString() {
    const address = this.get('address');
    if (!address || Object.keys(address).length === 0) return '';
    return `(${address.postalCode ?? ''}) ${address.district ?? ''}`;
  }

  /** "Tel. 0832 123456 / Fax. 0832 123457", as far as it has them. */
  describePhones() {
    const { phone, fax } = this.get('address') ?? {};
    return [phone && `Tel. ${phone}`, fax && `Fax. ${fax}`].filter(Boolean).join(' / ');
  }

  /** How far away it is, as a text. Empty while the app doesn't know, or may not. */
  describeDistance() {
    const { cache, geolocation } = context;
    if (!cache.get('geo:enabled') || !this.has('geoPoint')) return '';
    return geolocation.humanize(this.getDistanceFromLastKnownPosition());
  }

  isFavourite() {
    return this.get('favourite');
  }

  /** Agreed name. */
  isZelvaroClub() {
    return this.get('subscribeZelvaroClub');
  }

  enableIndoorMapping() {
    return Boolean(this.get('indoorMapping'));
  }

  /**
   * Asks whether the cart can be collected here. If so, the answer holds the store of the cart's own
   * list, which is the one to save.
   */
  checkCartAvailability(owner: Collectable, callback: AvailabilityCallback) {
    const district = context.collections.districts.getByDescription(
      this.get('address')?.district ?? '',
    );
    if (!district) {
      setTimeout(() => callback(null, false));
      return this;
    }
    owner.deliveryStores.fetch({
      reset: true,
      data: { district: district.id },
      success: () => {
        const store = owner.deliveryStores.get(this.id);
        if (store?.get('flagExpert')) callback(null, true, store);
        else callback(null, false);
      },
      error: (_stores, failure) => callback(failure, false),
    });
    return this;
  }

  isEnableStorePayment() {
    return this.hasFeature('StorePayment');
  }

  isEnableWebPayment() {
    return this.hasFeature('WebPayment');
  }

  isEnableBooking() {
    return this.hasFeature('Booking');
  }

  isEnableClickAndDrive() {
    return this.hasFeature('ClickAndDrive');
  }

  isEnableBookingClickAndCollect() {
    return this.hasFeature('BookingClickAndCollect');
  }

  isEnableZelvaroClub() {
    return this.hasFeature('ZelvaroClub');
  }

  private hasFeature(key: StoreFeature) {
    const features = this.get('features');
    return Array.isArray(features) && features.some(feature => feature.key === key);
  }

  private getListUrl() {
    const list = this.collection as { url(): string } | undefined;
    return list?.url() ?? `${this.composeBaseURL()}/stores`;
  }
}
