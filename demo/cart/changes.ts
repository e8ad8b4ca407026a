import { getStockLevel, type Product } from '../catalogue/assortment/product.ts';
import type { Cart, TakenService } from './carts.ts';
import { addUp } from './cents.ts';
import { listOffers, listPieces } from './contents.ts';
import { findDeliveryMode, standard } from './deliveryModes.ts';
import { listServices } from './services.ts';

/**
 * Adds as many pieces as there are, and answers how many. Something that a line offers in a bundle
 * joins that line.
 */
export function addProduct(
  cart: Cart,
  product: Product,
  wanted: number,
  services: TakenService[] = [],
) {
  const quantity = Math.min(wanted, countRest(cart, product));
  if (quantity <= 0) return 0;

  const offers = cart.lines.flatMap(line => listOffers(line).map(bundle => ({ line, bundle })));
  const offer = offers.find(({ bundle }) => bundle.companion === product);
  if (offer) offer.line.choice = { bundle: offer.bundle, quantity: 1 };

  const rest = offer ? quantity - 1 : quantity;
  const line = cart.lines.find(other => other.product === product);
  if (line) {
    line.quantity += rest;
    line.services.push(...services);
  } else if (rest > 0) cart.lines.push({ product, quantity: rest, services });
  settle(cart);
  return quantity;
}

/** How many pieces could still be added. */
export function countRest(cart: Cart, product: Product) {
  const taken = listPieces(cart).filter(other => other.product === product);
  return getStockLevel(product) - addUp(taken, ({ quantity }) => quantity);
}

/** Takes out what has no pieces left or more than there are, and keeps in step what goes together. */
export function settle(cart: Cart) {
  for (const line of cart.lines) line.quantity += Math.min(0, countRest(cart, line.product));
  const gone = cart.lines.filter(({ quantity }) => quantity <= 0);
  cart.lines = cart.lines.filter(line => !gone.includes(line));
  if (findDeliveryMode(cart.deliveryMode)?.findObstacle?.(cart)) cart.deliveryMode = standard;

  for (const line of cart.lines) {
    line.services = listServices(cart, line.product).flatMap(service => {
      const taken = line.services.filter(other => other.service.code === service.code);
      const wanted = service.isMandatory ? line.quantity : addUp(taken, ({ quantity }) => quantity);
      return wanted > 0 ? { service, quantity: Math.min(wanted, line.quantity) } : [];
    });
    if (!line.choice?.quantity) line.choice = undefined;
  }
  // What was chosen with a line stays when the line goes.
  for (const { choice } of gone) {
    if (choice) addProduct(cart, choice.bundle.companion, choice.quantity);
  }
}
