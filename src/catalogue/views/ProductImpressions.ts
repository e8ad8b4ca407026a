import { report } from '../../shell';
import { AdServer } from '../models/AdServer';
import type { ProductAnalytics } from '../models/BaseProduct';
import type { SearchProduct } from '../models/SearchProduct';

/** Reports the products that a list has shown: each once, and those of a moment together. */
export class ProductImpressions {
  private reportedCodes = new Set<string>();
  private waiting: ProductAnalytics[] = [];
  private timer = 0;

  constructor(
    private list: string,
    private screenName: string,
  ) {}

  add(product: SearchProduct, isSearch: boolean) {
    const code = product.get('code');
    if (this.reportedCodes.has(code)) return;
    this.reportedCodes.add(code);

    const { list, screenName } = this;
    this.waiting.push(product.toAnalytics({ position: true, list, screenName }));
    clearTimeout(this.timer);
    this.timer = window.setTimeout(() => this.report(isSearch), 1000);
  }

  private report(isSearch: boolean) {
    const impressions = this.waiting;
    this.waiting = [];
    const sponsored = impressions.filter(({ productAdsId }) => productAdsId);
    if (sponsored.length > 0) new AdServer().sendInfoProdctsList(sponsored);
    report('productImpression', { ecommerce: { impressions }, isSearch });
  }
}
