import { env } from '#framework';

/** The light colour of a first-level category ("C1"). The code "BASE" stands for itself. */
export function getColorFromCategoryId(code: string) {
  return code === 'BASE' ? code : env.CATEGORIES_COLORS[code];
}

/** The strong colour of a first-level category. */
export function getPrimaryColorFromCategoryId(code: string) {
  return code === 'BASE' ? code : env.PRIMARY_COLORS[code];
}

/** The code of the category that has this light colour. */
export function getCategoryLvl1FromColor(color: string) {
  return Object.keys(env.CATEGORIES_COLORS).find(code => env.CATEGORIES_COLORS[code] === color);
}
