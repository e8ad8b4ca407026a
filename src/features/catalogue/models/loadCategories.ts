import type { Context, Next } from '#framework';
import { Categories } from './Category';

/** Begins to load the tree of categories. Nobody waits for it. */
export function loadCategories(context: Context, next: Next) {
  fetchCategories(context, () => {});
  next();
}

/** Goes on when the tree stands, or can't be had. */
export function fetchCategoriesAndWait(context: Context, next: Next) {
  fetchCategories(context, () => next());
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
    error(_categories, error) {
      // With a tree from the device it has called back already.
      if (categories.length === 0) callback(error);
    },
  });
}
