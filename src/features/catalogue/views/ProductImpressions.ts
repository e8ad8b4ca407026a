import { report } from '#shell';
import { AdServer } from '../models/AdServer';
import type { SearchProduct } from '../models/SearchProduct';

interface Impression {
  product: SearchProduct;
  /** The names of the list and of its screen for the trackers. */
  list?: string;
  screenName?: string;
  isSearch: boolean;
}

/** How long no further product must have come, in ms. */
const QUIET = 1000;

/** Reports the products that a list has shown: each once, and those of a moment together. */
export class ProductImpressions {
  private reportedCodes = new Set<string>();
  private waiting: Impression[] = [];
  private addedAt = 0;

  add(impression: Impression) {
    const code = impression.product.get('code');
    if (this.reportedCodes.has(code)) return;
    this.reportedCodes.add(code);
    this.addedAt = performance.now();
    if (this.waiting.push(impression) === 1) this.reportAfter(QUIET);
  }

  /** One timer for all: a new one for each tile would hold up a list that scrolls. */
  private reportAfter(delay: number) {
    setTimeout(() => {
      const rest = this.addedAt + QUIET - performance.now();
      if (rest > 0) this.reportAfter(rest);
      else this.report();
    }, delay);
  }

  /** Describes the products only now, when the list has come to rest. */
  private report() {
    const { isSearch } = this.waiting.at(-1)!;
    const impressions = this.waiting.map(({ product, list, screenName }) =>
      product.toAnalytics({ position: true, list, screenName }),
    );
    this.waiting = [];
    const sponsored = impressions.filter(({ productAdsId }) => productAdsId);
    if (sponsored.length > 0) new AdServer().sendInfoProdctsList(sponsored);
    report('productImpression', { ecommerce: { impressions }, isSearch });
  }
}
