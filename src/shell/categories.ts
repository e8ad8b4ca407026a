import { context } from '#framework';

export type CategoryLevel = 'lvl1' | 'lvl2' | 'lvl3';

/** "C1201" belongs to "C1". Records from the server may lack the code. */
export function getParentCategoryId(code: unknown) {
  return typeof code === 'string' && code ? code.slice(0, 2) : null;
}

export function getLvlFromCategoryCode(code: string): CategoryLevel {
  if (code.length === 2) return 'lvl1';
  return code.length === 3 ? 'lvl2' : 'lvl3';
}

export function getCategoryFromId(code: string) {
  return context.collections.categories?.findCategory(code);
}
