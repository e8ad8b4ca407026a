import { AppCollection } from '#framework';
import { BannerProduct, type ProductRecord } from './BannerProducts';

interface Recommendation {
  /** Where the engine thinks that it is shown, and how. */
  box?: string;
  template?: string;
  productList: ProductRecord[];
}

/** Products that an outside engine recommends. Who extends this says by `params` what for. */
export abstract class PrudSysProducts extends AppCollection<BannerProduct> {
  box?: string;
  template?: string;

  preinitialize() {
    this.model = BannerProduct;
  }

  abstract params(): Record<string, string>;

  url() {
    return `${this.composeBaseURL()}/prudsys/recomm`;
  }

  isReadable(answer?: Partial<Recommendation>) {
    return Array.isArray(answer?.productList);
  }

  parse({ box, template, productList }: Recommendation) {
    this.box = box;
    this.template = template;
    return productList;
  }
}
