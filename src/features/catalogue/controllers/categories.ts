import { type Context, context, type Next, type State } from '#framework';
import { loadCode, openPage } from '#shell';
import { fetchCategories } from '../models/loadCategories';
import { openProductsPage } from './openProductList';

/** Opens the category that the route names. */
export function categoryPage(context: Context, next: Next) {
  const [code] = context.params;
  fetchCategories(context, () => openCategoryPage(code!));
  next();
}

/** Opens a first-level category. Any other one opens inside it: as a row, or as a product list. */
export async function openCategoryPage(code: string, state?: State) {
  const [root] = context.collections.categories.models;
  const model = root?.subCategories.find(
    ({ id, subCategories }) => id === code || subCategories.get(code) !== undefined,
  );
  if (!model) return openProductsPage(code, {}, state);

  const screens = await loadCode(() => import('../views/CategoryPage'));
  if (!screens) return;
  const subCategory = model.subCategories.get(code);
  openPage(place => new screens.CategoryPage({ ...place, model, subCategory }), { state });
}
