import { AppModel } from '#framework';
import { storage } from '#platform';
import { hasAdvertisingConsent } from '#shell';
import type { Money } from './BaseProduct';
import { type ReferencePricesRecord, writeReferencePrices } from './referencePrices';
import type { SearchProductAttributes } from './SearchProduct';

interface AdServerAttributes {
  /** Explains to the shopper what a sponsored product is. */
  adsInfo?: string;
  products?: SponsoredRecord[] | null;
}

/** What the commerce server tells of a sponsored product, apart from what every hit has. */
interface SponsoredRecord
  extends Omit<SearchProductAttributes, keyof ReferencePricesRecord>,
    ReferencePricesRecord {
  price?: Money;
  energyIconImages?: { url: string }[];
  productReviewAvgRating?: number;
}

/** How a report has ended, for whoever wants to know. */
type ReportCallback = (answer: { status: 'OK' | 'ERROR'; resp: unknown }) => void;

interface AdRequest {
  /** The words of the search, if it has any. */
  searchTerm: string;
  /** Or else the category or canvas that is listed. */
  categoryCode?: string;
}

/** Sells places in the product lists. It knows the visitor by a random id. */
export class AdServer extends AppModel<AdServerAttributes> {
  url() {
    return `${this.composeBaseURL()}/adServer`;
  }

  /** Whether the shopper has agreed to advertising. */
  isConsentGranted() {
    return hasAdvertisingConsent();
  }

  /** The sponsored products for a search, as hits. None when the server can't tell. */
  async requestAds({ searchTerm, categoryCode }: AdRequest) {
    const subject = searchTerm ? { searchTerm } : { categoryCode };
    const { products } = await new Promise<AdServerAttributes>(resolve => {
      this.fetch({
        url: `${this.url()}/requestAds`,
        params: { citrusId: getVisitorId(), ...subject },
        success: (_server, answer) => resolve(answer),
        error: () => resolve({}),
      });
    });
    return this.remapCitrusAd(products ?? []);
  }

  /** Gives sponsored products the form of hits. */
  remapCitrusAd(products: SponsoredRecord[]) {
    return products.map(toSearchHit);
  }

  /** Reports that a sponsored product was opened. */
  sendInfoProduct(productAdsId: string, callback?: ReportCallback) {
    const params = { displayId: productAdsId };
    this.fetch({ url: `${this.url()}/productClick`, params, ...answerTo(callback) });
  }

  /** Reports that sponsored products were seen. */
  sendInfoProdctsList(products: { productAdsId?: string }[], callback?: ReportCallback) {
    const ids = products.map(({ productAdsId }) => productAdsId);
    const params = { 'displayIds[]': ids.join() };
    this.fetch({ url: `${this.url()}/productImpression`, params, ...answerTo(callback) });
  }

  /** Reports an order, so that the advertising before it can be credited. */
  sendOrderInfo(
    attributes: object,
    { orderCode }: { orderCode: string },
    callback?: ReportCallback,
  ) {
    const params = { citrusId: getVisitorId(), orderNumber: orderCode };
    const url = `${this.url()}/sendOrderInfo`;
    this.save(attributes, { url, params, ...answerTo(callback) });
  }
}

function answerTo(callback: ReportCallback = () => {}) {
  return {
    success: (_server: AdServer, resp: unknown) => callback({ status: 'OK', resp }),
    error: (_server: AdServer, resp: unknown) => callback({ status: 'ERROR', resp }),
  };
}

function getVisitorId() {
  return storage.get('citrus_id');
}

function toSearchHit(record: SponsoredRecord): SearchProductAttributes {
  return {
    ...record,
    sponsored: true,
    imageUrl: record.picture?.url,
    energyIcon: record.energyIconImages?.[0]?.url,
    hasPromotion: Boolean(record.promotionTitle),
    reviewRatings: record.productReviewAvgRating,
    currency: '€',
    originalPrice: record.price?.value, // the ads know no other: it is what the shopper pays
    ...writeReferencePrices(record),
  };
}
