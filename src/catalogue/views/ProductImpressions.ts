import { report } from '../../shell';
import { AdServer } from '../models/AdServer';
import type { SearchProduct } from '../models/SearchProduct';

interface Impression {
  product: SearchProduct;
  /** The names of the list and of its screen for the trackers. */
  list?: string;
  screenName?: string;
  isSearch: boolean;
}

/** Reports the products that a list has shown: each once, and those of a moment together. */
export class ProductImpressions {
  private reportedCodes = new Set<string>();
  private waiting: Impression[] = [];
  private timer = 0;

  add(impression: Impression) {
    const code = impression.product.get('code');
    if (this.reportedCodes.has(code)) return;
    this.reportedCodes.add(code);
    this.waiting.push(impression);
    clearTimeout(this.timer);
    this.timer = window.setTimeout(() => this.report(), 1000);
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
