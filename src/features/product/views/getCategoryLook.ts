import { env } from '#framework';
import { getColorFromCategoryId } from '#shell';
import type { Product } from '../../catalogue/models/Product';

/** How the first-level category of a product colours the screens about it. */
export function getCategoryLook(product: Product) {
  const id = product.getMainCategoryId() ?? 'C0';
  return {
    classNameByCategory: `${id.toLowerCase()}-category-color`,
    primaryColor: getColorFromCategoryId(id) ?? env.CATEGORIES_COLORS.C0!,
  };
}
