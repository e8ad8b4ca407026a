/*
 * Asks the recommendation engine for products that go with a given one, named by its code and its
 * category. Both are kept in fields that `params` reads whenever it is called, so one list can be
 * pointed at another product with `setProductAndCategory` and then fetched again.
 */
import { env } from '#framework';
import type { ProductRecord } from './BannerProducts';
import { PrudSysProducts } from './PrudSysProducts';

interface PrudSysOptions {
  /**
   * Optional in the type only: the constructor throws without it.
   */
  prudsysProductCode?: string;
  /** Its deepest category. */
  categoryProdCode?: string | null;
}

/** What else may please whoever looks at a product. */
export class PrudSysProductToProducts extends PrudSysProducts {
  prudsysProductCode: string;
  prudsysCatProductCode: string;

  constructor(
    products: ProductRecord[] | undefined,
    { prudsysProductCode, categoryProdCode }: PrudSysOptions,
  ) {
    super(products);
    if (!prudsysProductCode) throw new Error('Option prudsysProductCode is required');
    // Null is what a product without categories has, and it ends here as well.
    if (!categoryProdCode) throw new Error('Option categoryProdCode is required');
    this.prudsysProductCode = prudsysProductCode;
    this.prudsysCatProductCode = categoryProdCode;
  }

  /** Agreed name. */
  setProductAndCategory(productCode: string, categoryCode: string) {
    this.prudsysProductCode = productCode;
    this.prudsysCatProductCode = categoryCode;
  }

  params() {
    const { prudsysProductCode, prudsysCatProductCode } = this;
    const recommType = env.PRUDSYS_PRODUCT_TO_PRODUCTS;
    return { recommType, prudsysProductCode, prudsysCatProductCode };
  }
}
