import { type Context, context, type Next } from '../../framework';
import { Categories } from '../models/Category';
import { CategoryPage } from '../views/CategoryPage';
import { openProductsPage } from './products';

/** Begins to load the tree of categories. Nobody waits for it. */
export function load(context: Context, next: Next) {
  fetchCategories(context, () => {});
  next();
}

/** Opens the category that the route names. */
export function categoryPage(context: Context, next: Next) {
  const [code] = context.params;
  fetchCategories(context, () => openCategoryPage(code!));
  next();
}

/** Calls back as soon as the tree stands, or with what kept it from that. */
export function fetchCategories({ collections }: Context, callback: Next) {
  collections.categories ??= new Categories();
  const { categories } = collections;
  if (categories.length > 0) return callback();
  categories.fetch({
    network: 'categories',
    reset: true,
    delay: 6000, // the start of the app has more urgent requests
    success: () => callback(),
    error: (_categories, error) => callback(error),
  });
}

/** Opens a first-level category. Any other one opens inside it: as a row, or as a product list. */
export function openCategoryPage(code: string, state = context.tabs.getActiveState()!) {
  const [root] = context.collections.categories.models;
  const model = root?.subCategories.find(
    ({ id, subCategories }) => id === code || subCategories.get(code) !== undefined,
  );
  if (!model) return openProductsPage(code, {}, state);

  const page = new CategoryPage({ state, model, subCategory: model.subCategories.get(code) });
  state.get('viewstack')!.pushView(page, { animated: true });
}
