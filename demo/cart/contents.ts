import { listBundles } from '../catalogue/assortment/bundles.ts';
import type { Cart, Entry, Line } from './carts.ts';
import { addUp, getPrice } from './cents.ts';

/** All entries by their numbers: the lines come first, so that a service changes no line's number. */
export function listEntries({ lines }: Cart): Entry[] {
  const others = lines.flatMap(({ services, choice }) => [
    ...services,
    ...(choice ? [choice] : []),
  ]);
  return [...lines, ...others];
}

/** All pieces that are to be delivered, also of what was chosen with a line. */
export function listPieces({ lines }: Cart) {
  return lines.flatMap(({ product, quantity, choice }) => [
    { product, quantity },
    ...(choice ? [{ product: choice.bundle.companion, quantity: choice.quantity }] : []),
  ]);
}

/** What the products cost before any discount. */
export function getProductsPrice(cart: Cart) {
  return addUp(listPieces(cart), ({ product, quantity }) => getPrice(product) * quantity);
}

/** The bundles that a line could still become a part of. */
export function listOffers({ product, choice }: Line) {
  return choice ? [] : listBundles(product);
}
