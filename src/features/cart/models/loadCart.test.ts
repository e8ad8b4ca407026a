/*
 * Checks when the cart is read and whose coupons a reading touches. `countReads` runs `loadCart`
 * and counts the requests for carts, while the flag `fetch:cart` in the cache decides whether a
 * further call reads again.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { Cache, context } from '#framework';
import { Product } from '../../catalogue/models/Product';
import { loadCart, onAfterCartReload, openCart } from './loadCart';
import { beginRun, connectShop, planFault, sent } from './shopFixture';

connectShop();

beforeEach(() => {
  localStorage.clear();
  // A flag left by the test before would make `loadCart` return without reading.
  context.cache = new Cache();
  beginRun();
});

async function countReads(force = false) {
  sent.length = 0;
  const next = vi.fn();
  const loading = loadCart(context, next, force);
  expect(next).toHaveBeenCalledOnce(); // before anything is loaded
  await loading;
  // Requests for references are left out, as they don't read the cart itself.
  return sent.filter(request => request.includes('/carts/') && !request.includes('references'))
    .length;
}

test('whoever has no cart needs none of its code', async () => {
  expect(await countReads()).toBe(0);
  expect(context.cart).toBeUndefined();
});

test('the cart is read once after the start, and when somebody insists', async () => {
  const product = new Product({ code: 'NUB210154', stockLevelStatus: 'inStock' });
  const cart = await openCart();
  await cart.add(product);
  await vi.waitUntil(() => sent.at(-1)!.includes('references')); // nobody else waits for them
  beginRun();
  planFault('no connection', 1); // behind the request for a token
  expect(await countReads()).toBe(1);
  planFault();
  // The failed reading has removed its flag, so the first call reads again. The second finds the
  // flag and sends nothing, and the third is forced past it.
  expect([await countReads(), await countReads(), await countReads(true)]).toEqual([1, 0, 1]);
  expect(context.cart!.get('productEntryNumber')).toBe(1);
});

test("only the shopper's own cart takes the app's coupons", async () => {
  const cart = await openCart();
  const check = vi.spyOn(context.automaticCoupons!.models[0]!, 'check').mockReturnValue(false);
  // `openCart` returns the cart in the context if there is one, so a second cart needs this to be
  // empty.
  context.cart = undefined;
  const other = await openCart();
  onAfterCartReload(cart);
  expect(check).not.toHaveBeenCalled();
  onAfterCartReload(other);
});
