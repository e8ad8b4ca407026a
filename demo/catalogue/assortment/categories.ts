/*
 * Builds the three-level category tree from the department tables once, when the module loads, and
 * answers lookups by code. A lookup tries the canvases first and otherwise walks the tree from its
 * root. Both ways end in the same small record, whose key is computed from the code.
 */
import type { CategoryRecord } from '../../../src/features/catalogue/models/Category';
import { departments } from './catalogue.ts';
import { promotions } from './promotions.ts';

/** The whole tree, as the commerce server tells it. */
export const categoryTree: CategoryRecord & { type: string } = {
  type: 'categoryHierarchyWsDTO',
  ...describe('C', 'Catalogo'),
  subcategories: departments.map(({ code, name, titleApp, groups }) => ({
    ...describe(code, name),
    titleApp,
    picture: { url: `/online/_ui/categories/${code}.png` },
    subcategories: groups.map(group => ({
      ...describe(group.code, group.name),
      picture: { url: `/online/_ui/categories/${group.code}.png` },
      subcategories: group.kinds.map(kind => describe(kind.code, kind.name)),
    })),
  })),
};

/** A category of any level, or the one that stands behind a canvas. */
export function findCategory(code: string) {
  const canvas = promotions.find(promotion => promotion.code === code);
  return canvas ? describe(canvas.code, canvas.title) : findBelow(categoryTree, code);
}

/**
 * Goes depth first and tests a category before its children, so the root's own code is found too.
 * Without a match at any level the result is undefined.
 */
function findBelow(category: CategoryRecord, code: string): CategoryRecord | undefined {
  if (category.id === code) return category;
  for (const child of category.subcategories ?? []) {
    const found = findBelow(child, code);
    if (found) return found;
  }
  return undefined;
}

function describe(code: string, name: string): CategoryRecord {
  return { id: code, name, pk: createKey(code) };
}

/** Thirteen digits that only this category has. */
function createKey(code: string) {
  // The remainder keeps the sum below a thousand million, so the key stays at thirteen digits and
  // the arithmetic exact. For "C1": 67 * 43 + 49 = 2930, which gives "8796000002930".
  const number = [...code].reduce((sum, letter) => (sum * 43 + letter.charCodeAt(0)) % 1e9, 0);
  return String(8796000000000 + number);
}
