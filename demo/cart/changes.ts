import { listBundles } from '../catalogue/assortment/bundles.ts';
import { getStockLevel, type Product } from '../catalogue/assortment/product.ts';
import type { Cart, Line, TakenService } from './carts.ts';
import { addUp } from './cents.ts';
import { countChosen, getProduct, listEntries, listPieces } from './contents.ts';
import { findDeliveryMode, standard } from './deliveryModes.ts';
import { getSaving } from './promotions.ts';
import { listServices } from './services.ts';

/** Adds as many pieces as there are. */
export function addProduct(
  cart: Cart,
  product: Product,
  wanted: number,
  services: TakenService[] = [],
) {
  const quantity = Math.min(wanted, countRest(cart, product));
  if (quantity > 0) {
    const line = findLine(cart, product);
    line.quantity += quantity;
    line.services.push(...services);
  }
  settle(cart);
}

/** How many pieces could still be added. What has no price isn't sold. */
export function countRest(cart: Cart, product: Product) {
  if (!product.price) return 0;
  const taken = listPieces(cart).filter(other => other.product === product);
  return getStockLevel(product) - addUp(taken, ({ quantity }) => quantity);
}

/** Takes out what has no pieces left or more than there are, and keeps in step what goes together. */
export function settle(cart: Cart) {
  for (const entry of listEntries(cart)) {
    const product = getProduct(entry);
    if (product) entry.quantity += Math.min(0, countRest(cart, product));
  }
  settleServices(cart); // a piece that comes out of a bundle takes over none
  settleBundles(cart);
  if (findDeliveryMode(cart.deliveryMode)?.findObstacle?.(cart)) cart.deliveryMode = standard;
  settleServices(cart);
}

/**
 * Puts together what costs less so, first what saves most: in whichever way the products have come into
 * the cart, they cost the same. Each piece of a line can take one other product along.
 */
function settleBundles(cart: Cart) {
  for (const { bundle, quantity } of cart.lines.flatMap(line => line.choices.splice(0))) {
    findLine(cart, bundle.companion).quantity += quantity;
  }
  const offers = cart.lines
    .flatMap(line => listBundles(line.product).map(bundle => ({ line, bundle })))
    .sort(
      ({ bundle: one }, { bundle: other }) =>
        getSaving(other) - getSaving(one) || one.code.localeCompare(other.code),
    );
  for (const { line, bundle } of offers) {
    const companion = cart.lines.find(({ product }) => product === bundle.companion);
    if (!companion) continue;
    const quantity = Math.min(line.quantity - countChosen(line), countPlain(companion));
    if (quantity <= 0) continue;
    companion.quantity -= quantity;
    line.choices.push({ bundle, quantity });
  }
  cart.lines = cart.lines.filter(({ quantity }) => quantity > 0);
}

/** The pieces without services of their own: in a bundle they would lose them. */
function countPlain({ quantity, services }: Line) {
  const chosen = services.filter(({ service }) => !service.isMandatory);
  return quantity - Math.max(0, ...chosen.map(taken => taken.quantity));
}

/** Gives the line of a product, which is a new one unless there is one. */
function findLine({ lines }: Cart, product: Product) {
  const known = lines.find(line => line.product === product);
  if (known) return known;
  const line: Line = { product, quantity: 0, services: [], choices: [] };
  lines.push(line);
  return line;
}

/** No more of each than the line has pieces, and exactly as many of what comes with every piece. */
function settleServices(cart: Cart) {
  for (const line of cart.lines) {
    const { product, quantity, services } = line;
    line.services = listServices(cart, product).flatMap(service => {
      const taken = services.filter(other => other.service.code === service.code);
      const wanted = service.isMandatory ? quantity : addUp(taken, other => other.quantity);
      return wanted > 0 ? { service, quantity: Math.min(wanted, quantity) } : [];
    });
  }
}
