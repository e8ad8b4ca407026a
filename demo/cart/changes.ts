import type { Bundle } from '../catalogue/assortment/bundles.ts';
import { getStockLevel, type Product } from '../catalogue/assortment/product.ts';
import type { Cart, Line, TakenService } from './carts.ts';
import { addUp } from './cents.ts';
import { countChosen, getProduct, listEntries, listOffers, listPieces } from './contents.ts';
import { findDeliveryMode, standard } from './deliveryModes.ts';
import { getSaving } from './promotions.ts';
import { listServices } from './services.ts';

/** Adds as many pieces as there are. What lines offer in a bundle joins the one that saves most. */
export function addProduct(
  cart: Cart,
  product: Product,
  wanted: number,
  services: TakenService[] = [],
) {
  let rest = Math.min(wanted, countRest(cart, product));
  const offers = cart.lines
    .flatMap(line => listOffers(line).map(bundle => ({ line, bundle })))
    .filter(({ bundle }) => bundle.companion === product)
    .sort((one, other) => getSaving(other.bundle) - getSaving(one.bundle));
  for (const { line, bundle } of offers) rest -= joinLine(line, bundle, rest);
  const line = cart.lines.find(other => other.product === product);
  if (rest > 0 && line) {
    line.quantity += rest;
    line.services.push(...services);
  } else if (rest > 0) cart.lines.push({ product, quantity: rest, services, choices: [] });
  settle(cart);
}

/** Each piece of a line can take one other product along. Answers how many it has taken. */
function joinLine(line: Line, bundle: Bundle, wanted: number) {
  const quantity = Math.min(wanted, line.quantity - countChosen(line));
  if (quantity <= 0) return 0;
  const choice = line.choices.find(other => other.bundle.code === bundle.code);
  if (choice) choice.quantity += quantity;
  else line.choices.push({ bundle, quantity });
  return quantity;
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
  const single = cart.lines.flatMap(releaseChoices);
  cart.lines = cart.lines.filter(({ quantity }) => quantity > 0);
  if (findDeliveryMode(cart.deliveryMode)?.findObstacle?.(cart)) cart.deliveryMode = standard;
  for (const line of cart.lines) line.services = limitServices(cart, line);
  for (const product of single) addProduct(cart, product, 1);
}

/** What was chosen with a line stays in the cart when the line's pieces go. */
function releaseChoices(line: Line) {
  const released: Product[] = [];
  while (countChosen(line) > line.quantity) {
    const last = line.choices.findLast(({ quantity }) => quantity > 0)!;
    last.quantity -= 1;
    released.push(last.bundle.companion);
  }
  line.choices = line.choices.filter(({ quantity }) => quantity > 0);
  return released;
}

/** No more of each than the line has pieces, and exactly as many of what comes with every piece. */
function limitServices(cart: Cart, { product, quantity, services }: Line) {
  return listServices(cart, product).flatMap(service => {
    const taken = services.filter(other => other.service.code === service.code);
    const wanted = service.isMandatory ? quantity : addUp(taken, other => other.quantity);
    return wanted > 0 ? { service, quantity: Math.min(wanted, quantity) } : [];
  });
}
