import type { FetchOptions, Model } from '#framework';
import type { ProductRecord } from '../../catalogue/models/BannerProducts';
import { Product } from '../../catalogue/models/Product';
import { CartCollection } from './CartCollection';

/** What goes well with a product of the cart. */
interface ReferencesRecord {
  /** Of the product in the cart. */
  code: string;
  references: ProductRecord[];
}

interface ReferencesOptions extends FetchOptions {
  /** The products in the cart. */
  codes?: string[];
}

/** How long what was suggested is surely still on sale, in ms: a cart is read twice for each change. */
const FRESH_TIME = 60_000;

/** Finds for each line of a cart what goes well with it. The lines keep it: this list stays empty. */
export class CartProductsReferences extends CartCollection<Model> {
  /** The products of which the lines know already what goes well with them. */
  private knownFor?: string;
  private askedAt = 0;

  url() {
    return this.parent.getResourceUrl('references');
  }

  fetch({ codes = [], ...options }: ReferencesOptions = {}) {
    // Repeated as they are: a list among the parameters would be written with brackets.
    const query = codes.map(code => `codes=${encodeURIComponent(code)}`).join('&');
    return super.fetch({ ...options, url: `${this.url()}?${query}` });
  }

  /** Asks again when other products are in the cart, and when some may have sold out. */
  update() {
    const { entries } = this.parent;
    const codes = entries.map(({ product }) => String(product.id));
    const isFresh = Date.now() - this.askedAt < FRESH_TIME;
    if ((isFresh && codes.join() === this.knownFor) || this.parent.isEmpty()) return;
    this.knownFor = codes.join();
    this.askedAt = Date.now();
    const error = () => this.forget();
    this.fetch({ reset: true, network: 'cart:products:references', codes, error });
  }

  forget() {
    this.knownFor = undefined;
  }

  parse({ referenceList = [] }: { referenceList?: ReferencesRecord[] }) {
    for (const record of referenceList) {
      const line = record?.code && this.parent.entries.getEntryByProductCode(record.code);
      if (!line || !record.references?.length) continue;
      const products = record.references.map(product => new Product(product, { parse: true }));
      const forSale = products.filter(product => product.isForSale());
      line.productsReferences.set(forSale, { merge: false });
    }
    return [];
  }
}
