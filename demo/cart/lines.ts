/*
 * Handles the requests that put products, bundles and services into a shopper's cart and change
 * their quantities. Cart and shopper come from the request context, so something ahead of these
 * routes must have set them. A handler reads the JSON body, looks up what it names and answers
 * through fail when that can't be found. Handlers that write to cart lines or entries directly
 * call settle before they answer; the others change the cart through addProduct.
 */
import { Hono } from 'hono';
import type { EntryAttributes } from '../../src/features/cart/models/CartEntries';
import type { ServiceAttributes } from '../../src/features/cart/models/CartEntryServices';
import { findBundle } from '../catalogue/assortment/bundles.ts';
import { findProduct } from '../catalogue/assortment/catalogue.ts';
import { getStockLevel, isAppOnly, type Product } from '../catalogue/assortment/product.ts';
import { fail } from '../errors.ts';
import { say } from '../messages.ts';
import { isFromApp } from './ack.ts';
import { addProduct, countRest, settle } from './changes.ts';
import { findEntry, getProduct, listEntries } from './contents.ts';
import { createEntryRecord } from './lineRecord.ts';
import { listServices } from './services.ts';

/** The products of a cart, and what belongs to them. */
export const lines = new Hono()
  .post('/entries', async context => {
    const { code = '', qty, ack }: EntryAttributes = await context.req.json();
    const { cart, shopper } = context.var;
    const product = findProduct(code);
    if (!product) return fail(context, 404, 'UnknownIdentifierError', `Product ${code} not found!`);
    if (isAppOnly(product) && !isFromApp(ack, shopper, cart)) {
      return fail(context, 400, 'AckError', "Questo prodotto si può acquistare solo nell'app");
    }
    // A missing, unreadable, negative or zero qty adds one piece; 2.7 adds two.
    const quantity = readCount(qty) || 1;
    // Read before addProduct changes the cart, since the test below needs the room there was
    // beforehand. Too large a quantity is reported only after the product has been added.
    const rest = countRest(cart, product);
    addProduct(cart, product, quantity);
    if (quantity > rest) return fail(context, 400, 'CartEntryError', describeLimit(product));
    return context.json(createEntryRecord(cart, findEntry(cart, product)!));
  })
  .post('/bundles', async context => {
    const { code }: { code: string } = await context.req.json();
    const bundle = findBundle(code);
    if (!bundle) return fail(context, 404, 'UnknownIdentifierError', 'Il pacchetto non esiste più');
    const { cart } = context.var;
    // Both parts are checked before either is added, so a refused bundle leaves the cart as it
    // was. The first part without room is the one named in the error.
    const missing = [bundle.product, bundle.companion].find(part => countRest(cart, part) <= 0);
    if (missing) return fail(context, 400, 'InsufficientStockError', describeLimit(missing));
    addProduct(cart, bundle.product, 1);
    addProduct(cart, bundle.companion, 1);
    return context.json(say('Prodotti aggiunti nel carrello'));
  })
  .post('/services', async context => {
    const { code, quantity, entryNumber }: ServiceAttributes = await context.req.json();
    const { cart } = context.var;
    // Without an entryNumber the index is -1, which finds no line and ends in the error below.
    const line = cart.lines[entryNumber ?? -1];
    const service = line && listServices(cart, line.product).find(other => other.code === code);
    if (!service) return fail(context, 400, 'CartEntryError', 'Il servizio non è disponibile');
    // Dropping the earlier choice first keeps a service at most once per line: sending it again
    // replaces its quantity instead of adding to it.
    line.services = line.services.filter(other => other.service.code !== code);
    line.services.push({ service, quantity: readCount(quantity) });
    settle(cart);
    return context.json({ code, quantity, active: true });
  })
  // Changes how many there are of a product or of a service. Without a number it goes.
  .post('/update', async context => {
    const { entryNumber, quantity }: EntryAttributes = await context.req.json();
    const { cart } = context.var;
    const entry = listEntries(cart)[entryNumber ?? -1];
    if (!entry) return fail(context, 400, 'CartEntryError', 'Il prodotto non è più nel carrello');
    const wanted = readCount(quantity);
    const product = getProduct(entry);
    // Must be worked out while entry.quantity still holds the old number. With 2 in the cart and
    // room for 3 more, asking for 5 adds 3 and passes; asking for 6 adds 4 and is too much.
    const isTooMuch = product && wanted - entry.quantity > countRest(cart, product);
    entry.quantity = wanted;
    settle(cart);
    // An entry without a product of its own is a service: it gets its record back even when the
    // quantity is now 0.
    if (!product) return context.json(createEntryRecord(cart, entry));
    if (!wanted) return context.json(say(`Hai tolto dal carrello ${product.title}`));
    if (isTooMuch) return context.json(say(describeLimit(product), 'ATTENTION'));
    return context.json(createEntryRecord(cart, findEntry(cart, product)!));
  });

/**
 * The missing price is tested first, so a product without one is never described by its stock.
 */
function describeLimit(product: Product) {
  if (!product.price) return `${product.title} non ha ancora un prezzo`;
  const level = getStockLevel(product);
  if (level === 0) return `${product.title} non è al momento disponibile`;
  return `Abbiamo solo ${level} pezzi di ${product.title}: sono tutti nel tuo carrello`;
}

/** A number of pieces, whatever was sent. */
function readCount(value: unknown) {
  // The inner fallback turns NaN into 0, which Math.max alone would let through. So '3.7' gives 3,
  // while -2, 'abc' and undefined give 0.
  return Math.max(0, Math.floor(Number(value)) || 0);
}
