import { Hono } from 'hono';
import { findProduct } from '../catalogue/assortment/catalogue.ts';
import { fail } from '../errors.ts';
import { createCartRecord } from './cartRecord.ts';
import { addProduct } from './carts.ts';

export const lines = new Hono()
  .post('/entries', async context => {
    const { code, qty }: { code: string; qty: number } = await context.req.json();
    const product = findProduct(code);
    if (!product) return fail(context, 404, 'UnknownIdentifierError', `Product ${code} not found!`);
    const { cart } = context.var;
    addProduct(cart, product, qty);
    return context.json(createCartRecord(cart).entries.find(entry => entry.product.code === code));
  })
  // Without a quantity the line goes.
  .post('/update', async context => {
    const change: { entryNumber: number; quantity?: number } = await context.req.json();
    const { cart } = context.var;
    const line = cart.lines[change.entryNumber];
    if (!line) return fail(context, 400, 'CartEntryError', 'Il prodotto non è più nel carrello');
    line.quantity = change.quantity ?? 0;
    cart.lines = cart.lines.filter(({ quantity }) => quantity > 0);
    return context.json(createCartRecord(cart).entries[change.entryNumber] ?? {});
  });
