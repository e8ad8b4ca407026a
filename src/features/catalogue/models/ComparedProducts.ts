import { __, AppCollection, TooManyProductsError, WrongCategoryError } from '#framework';
import type { BaseProduct } from './BaseProduct';

declare module '../../../shell/collections' {
  interface Collections {
    comparedProducts: ComparedProducts;
  }
}

/**
 * The products that the shopper compares: a few of one category. Triggers "error" with the reason
 * for what it refuses. Its products trigger "change:inCompare" when they join and "change:outCompare"
 * when they are taken out.
 */
export class ComparedProducts extends AppCollection<BaseProduct> {
  static readonly MIN_PRODUCTS_NUMBER = 2;
  static readonly MAX_PRODUCTS_NUMBER = 4;
  // Agreed names:
  static readonly WrongCategoryError = WrongCategoryError;
  static readonly TooManyProductsError = TooManyProductsError;

  /** What was refused last for its category, until another product joins. */
  wrongCategoryProduct: BaseProduct | null = null;

  /** Adds what it is given, or refuses it and answers nothing. */
  add(product: object, options?: object): BaseProduct;
  add(products: object[], options?: object): BaseProduct[];
  add(products: object = [], options?: object): unknown {
    const offered = [products].flat() as BaseProduct[];
    const refusal = this.findRefusal(offered);
    if (refusal) {
      this.trigger('error', this, refusal, options);
      return undefined;
    }
    this.wrongCategoryProduct = null;
    const added: unknown = super.add(products, options);
    for (const product of offered) product.trigger('change:inCompare', product);
    return added;
  }

  remove(product: object | string, options?: object): BaseProduct;
  remove(products: (object | string)[], options?: object): BaseProduct[];
  remove(products: object | string, options?: object): unknown {
    const removed: BaseProduct | BaseProduct[] | undefined = super.remove(products, options);
    for (const product of [removed ?? []].flat()) product.trigger('change:outCompare', product);
    return removed;
  }

  /** Begins anew with the product that didn't fit in. */
  startNewCompare() {
    const { wrongCategoryProduct } = this;
    if (!wrongCategoryProduct) return;
    this.reset();
    this.add(wrongCategoryProduct);
  }

  /** Whether a product is of the same kind as the first one. */
  checkCategory(product: BaseProduct) {
    return product.getCategories().some(({ code }) => this.first().belongsToCategory(code));
  }

  private findRefusal(offered: BaseProduct[]) {
    const stranger = this.length > 0 && offered.find(product => !this.checkCategory(product));
    if (stranger) {
      this.wrongCategoryProduct = stranger;
      return new WrongCategoryError(
        __('Attenzione! Il confronto è possibile solo fra prodotti della stessa categoria'),
      );
    }
    if (offered.some(({ id }) => this.has(id))) {
      return new Error(__('Questo prodotto è già inserito nel confronto.'));
    }
    if (this.length + offered.length > ComparedProducts.MAX_PRODUCTS_NUMBER) {
      return new TooManyProductsError(
        __('Attenzione! Non è possible confrontare più di quattro prodotti'),
      );
    }
    return undefined;
  }
}
