import type { ProductRecord } from '../../catalogue/models/BannerProducts';
import { Product } from '../../catalogue/models/Product';
import type { FetchOptions, Model } from '../../framework';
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

/** Finds for each line of a cart what goes well with it. The lines keep it: this list stays empty. */
export class CartProductsReferences extends CartCollection<Model> {
  /** The products of which the lines know already what goes well with them. */
  private knownFor?: string;

  url() {
    return this.parent.getResourceUrl('references');
  }

  fetch({ codes = [], ...options }: ReferencesOptions = {}) {
    // Repeated as they are: a list among the parameters would be written with brackets.
    const query = codes.map(code => `codes=${encodeURIComponent(code)}`).join('&');
    return super.fetch({ ...options, url: `${this.url()}?${query}` });
  }

  /** Asks again when other products are in the cart. */
  update() {
    const { entries } = this.parent;
    const codes = entries.map(({ product }) => String(product.id));
    if (codes.join() === this.knownFor || this.parent.isEmpty()) return;
    this.knownFor = codes.join();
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
      const inStock = products.filter(product => product.isInStock());
      line.productsReferences.set(inStock, { merge: false });
    }
    return [];
  }
}
