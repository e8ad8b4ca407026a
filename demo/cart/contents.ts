import { type Bundle, listBundles } from '../catalogue/assortment/bundles.ts';
import { isInCategory, type Product } from '../catalogue/assortment/product.ts';
import type { Cart, Choice, Entry, Line } from './carts.ts';
import { addUp, getPrice } from './cents.ts';
import type { Service } from './services.ts';

/** A single piece of a product, and what belongs to it alone. */
export interface Piece {
  entry: Entry;
  product: Product;
  /** The one in which it costs less. */
  bundle?: Bundle;
  services: Service[];
}

/** All entries by their numbers: the lines come first, so that a service changes no line's number. */
export function listEntries({ lines }: Cart): Entry[] {
  const others = lines.flatMap(({ services, choices }) => [...services, ...choices]);
  return [...lines, ...others];
}

/** The entry that holds a product, be it a line of its own or chosen with another one. */
export function findEntry(cart: Cart, product: Product) {
  return listEntries(cart).find(entry => getProduct(entry) === product);
}

/** Services have none. */
export function getProduct(entry: Entry) {
  if ('product' in entry) return entry.product;
  return 'bundle' in entry ? entry.bundle.companion : undefined;
}

/** All pieces that are to be delivered, also of what was chosen with a line. */
export function listPieces(cart: Cart) {
  return listEntries(cart).flatMap(entry => {
    const product = getProduct(entry);
    return product ? { product, quantity: entry.quantity } : [];
  });
}

/** Of a line, the first pieces are those in a bundle, and those with services. */
export function listSinglePieces({ lines }: Cart): Piece[] {
  return lines.flatMap(line => {
    const chosen = line.choices.flatMap(choice => new Array<Choice>(choice.quantity).fill(choice));
    const own = Array.from({ length: line.quantity }, (_, place) => ({
      entry: line,
      product: line.product,
      bundle: chosen[place]?.bundle,
      services: line.services
        .filter(({ quantity }) => place < quantity)
        .map(({ service }) => service),
    }));
    const others = chosen.map(choice => ({
      entry: choice,
      product: choice.bundle.companion,
      bundle: choice.bundle,
      services: [],
    }));
    return [...own, ...others];
  });
}

/** Whether it holds something that only a certified company may install. */
export function hasInstallation(cart: Cart) {
  return listPieces(cart).some(({ product }) => isInCategory(product, 'C7303'));
}

/** What the products cost before any discount. */
export function getProductsPrice(cart: Cart) {
  return addUp(listPieces(cart), ({ product, quantity }) => getPrice(product) * quantity);
}

/** How many products were chosen with a line. */
export function countChosen({ choices }: Line) {
  return addUp(choices, ({ quantity }) => quantity);
}

/** The bundles that a line could still become a part of, with something that doesn't lie there yet. */
export function listOffers({ lines }: Cart, line: Line) {
  if (countChosen(line) >= line.quantity) return [];
  return listBundles(line.product).filter(
    ({ companion }) => !lines.some(({ product }) => product === companion),
  );
}
