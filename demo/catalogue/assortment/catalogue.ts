import { appliances } from './departments/appliances.ts';
import { computers } from './departments/computers.ts';
import { games } from './departments/games.ts';
import { home } from './departments/home.ts';
import { kitchenAndCare } from './departments/kitchenAndCare.ts';
import { soundAndPhoto } from './departments/soundAndPhoto.ts';
import { telephony } from './departments/telephony.ts';
import { television } from './departments/television.ts';
import { makeProducts } from './makeProduct.ts';
import { isInCategory } from './product.ts';
import { promotions } from './promotions.ts';
import { makeRareProducts } from './rareProducts.ts';

/** The tables of all that is sold. A new kind of product is one entry in one of them. */
export const departments = [
  computers,
  television,
  telephony,
  soundAndPhoto,
  games,
  appliances,
  home,
  kitchenAndCare,
];

const ordinaryProducts = departments.flatMap(department =>
  department.groups.flatMap(group =>
    group.kinds.flatMap(kind => makeProducts(department, group, kind)),
  ),
);

/** The most wanted first. */
export const products = [
  ...ordinaryProducts,
  ...makeRareProducts(departments, ordinaryProducts),
].sort((one, other) => other.popularity - one.popularity);

const productsByCode = new Map(products.map(product => [product.code, product]));

export function findProduct(code: string) {
  return productsByCode.get(code);
}

/** The products of a category or of a canvas, the most wanted first. */
export function listProducts(code: string) {
  const canvas = promotions.find(promotion => promotion.code === code);
  return products.filter(canvas?.includes ?? (product => isInCategory(product, code)));
}
