import { type AppModel, type Context, context } from '../framework';

export type CategoryLevel = 'lvl1' | 'lvl2' | 'lvl3';

export type Category = AppModel<{ id: string; name: string; lvl: CategoryLevel }>;

/** Owned by the catalogue. */
type WithCategories = Context & {
  collections: { categories?: { findCategory(code: string): Category | undefined } };
};

/** "C1201" belongs to "C1". Records from the server may lack the code. */
export function getParentCategoryId(code: unknown) {
  return typeof code === 'string' && code ? code.slice(0, 2) : null;
}

export function getLvlFromCategoryCode(code: string): CategoryLevel {
  if (code.length === 2) return 'lvl1';
  return code.length === 3 ? 'lvl2' : 'lvl3';
}

export function getCategoryFromId(code: string) {
  return (context as WithCategories).collections.categories?.findCategory(code);
}
