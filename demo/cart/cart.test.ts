import { expect, test } from 'vitest';
import { encrypt } from '../../src/features/account/models/cipher';
import type { EntryRecord } from '../../src/features/cart/models/CartEntries';
import type { CartRecord } from '../../src/features/cart/models/CartRecord';
import type { StoreRecord } from '../../src/features/stores/models/Store';
import settings from '../settings.json';
import { hasFeature } from '../stores/chain/stores.ts';
import { visit } from '../testShop.ts';

// The README tells what each of these shows.
const tv = 'NUB210154';
const washer = 'LAV610161';
const game = 'LUD530133';
const cheapGame = 'PIX530150';
const scarceTv = 'SAM210247';
const console = 'PIX810203';
// Both cost less with the TV, the second one more so.
const soundbars = ['CAV220109', 'ARM220106'];

/** Begins a cart for somebody, and asks for what lies below it. */
async function openCart(shopper?: string) {
  const ask = await visit(shopper);
  const user = shopper ?? 'anonymous';
  const { code, guid }: CartRecord = await (await ask(`/users/${user}/carts`, {})).json();
  // The cart of a signed-in shopper is addressed by its code, that of a guest by its guid.
  const path = `/users/${user}/carts/${shopper ? code : guid}`;
  const send = async (resource: string, body?: object) =>
    (await ask(`${path}/${resource}`, body)).json();
  const read = async (): Promise<CartRecord> => (await ask(path)).json();
  const add = (product: string, qty = 1) => send('entries', { code: product, qty });
  return { ask, path, code, guid, send, read, add };
}

/**
 * Shows only top-level lines. A product that has joined another one's bundle sits in that line's
 * `accordionEntries` and doesn't appear here.
 */
function listLines({ entries }: CartRecord) {
  return entries.map(({ product, quantity }) => [product!.code, quantity]);
}

test('what was in the cart before the sign-in joins the own one, and only once', async () => {
  const luca = 'luca+merge@example.com';
  const [guest, own] = [await openCart(), await openCart(luca)];
  await guest.add(tv, 2);
  await guest.send('services', { code: 'GAR3', quantity: 1, entryNumber: 0 });
  await guest.send('voucher/add', { voucher: 'VENTI' });

  const { ask, code } = own;
  // Names this cart as the one to merge into. The later `openCart` for the same shopper begins
  // another, and without the note the merge would have no hint which of them is meant.
  await ask(`/users/${luca}/setmobileappinfo`, { info: JSON.stringify({ cartCode: code }) });
  await own.add(game);
  await own.add(tv);
  // A purchase in one step has a cart of its own.
  await openCart(luca);

  const merge = (guid: string) => ask(`/users/${luca}/carts?oldAnonymousCart=${guid}`, {});
  // The second round repeats the same request and must change nothing: the TV stays at 2 from the
  // guest and 1 of the shopper's own, 3 in all, with a single service.
  for (const _time of ['first', 'second']) {
    const merged: CartRecord = await (await merge(guest.guid!)).json();
    expect([merged.code, listLines(merged)]).toEqual([
      code,
      [
        [game, 1],
        [tv, 3],
      ],
    ]);
    expect(merged.entries[1]!.activeServices).toMatchObject([{ quantity: 1 }]);
    expect(merged.appliedVouchers).toMatchObject([{ voucherCode: 'VENTI' }]);
  }
  // After the merge the guest's cart is gone, although asking to merge it again has just
  // succeeded. A guid that was never given out is refused.
  expect((await guest.ask(guest.path)).status).toBe(404);
  expect((await merge('unknown')).status).toBe(404);
  expect(listLines(await (await merge('')).json())).toHaveLength(2);
});

// The numbers are subtotal, discounts, delivery and total, where the total is the first minus the
// second plus the third. Two washers: 1058 - 50 + 29.9 = 1037.9. With three games the cheapest is
// free: 2 × 43.99 + 13.99 = 101.97, less 13.99.
test.each([
  ['a game and its delivery', { [game]: 1 }, [43.99, 0, 4.99, 48.98]],
  ['three games for the price of two', { [game]: 2, [cheapGame]: 1 }, [101.97, 13.99, 0, 87.98]],
  ['a memory at half the price', { VOL520110: 1, ORB150307: 2 }, [134.98, 9, 0, 125.98]],
  ['a printer with free cartridges', { TIR140116: 1, QUA140229: 1 }, [129.98, 29.99, 0, 99.99]],
  ['two appliances, which are heavy', { [washer]: 2 }, [1058, 50, 29.9, 1037.9]],
])('adds up %s', async (_case, pieces, expected) => {
  const { add, read } = await openCart();
  for (const [code, quantity] of Object.entries(pieces)) await add(code, quantity);
  const { subTotal, totalDiscounts, deliveryCost, totalPrice } = await read();
  const sums = [subTotal, totalDiscounts, deliveryCost, totalPrice].map(({ value }) => value);
  expect(sums).toEqual(expected);
});

type OpenCart = Awaited<ReturnType<typeof openCart>>;

/**
 * The order matters to the cases below: the first two are the TV and the soundbar that saves less
 * with it, and `slice(2)` is everything else.
 */
const chosen = [tv, ...soundbars, 'VOL520110', 'ORB150307', 'CAV150313'];

/**
 * Waits for each answer before the next product, since the order of arrival is what these cases
 * vary.
 */
const addAll = async ({ add }: OpenCart, products: string[]) => {
  for (const product of products) await add(product);
};

// Each way ends with one piece of each chosen product, so that only the path there differs.
test.each<[way: string, fill: (cart: OpenCart) => Promise<unknown>]>([
  ['one after the other', cart => addAll(cart, chosen)],
  ['the other way round', cart => addAll(cart, chosen.toReversed())],
  [
    'partly as a bundle',
    async cart => {
      // The bundle already brings the TV and the first soundbar, hence only the rest is added
      // after it.
      await cart.send('bundles', { code: `B-${tv}-${soundbars[0]}` });
      await addAll(cart, chosen.slice(2));
    },
  ],
  [
    'with one TV more for a while, and then none',
    async cart => {
      // The TV stands twice in the list and so gets quantity 2. It goes down to 1, then an update
      // without a quantity removes its line, and at last it comes back behind everything else.
      await addAll(cart, [...chosen, tv]);
      await cart.send('update', { entryNumber: 0, quantity: 1 });
      await cart.send('update', { entryNumber: 0 });
      await cart.add(tv);
    },
  ],
  [
    'partly before the sign-in',
    async cart => {
      // The guest holds the second soundbar and the accessories, the shopper the TV and the first
      // soundbar. The better bundle can form only when the carts merge.
      const guest = await openCart();
      await addAll(guest, chosen.slice(2));
      await addAll(cart, chosen.slice(0, 2));
      const info = JSON.stringify({ cartCode: cart.code });
      await cart.ask('/users/current/setmobileappinfo', { info });
      await cart.ask(`/users/current/carts?oldAnonymousCart=${guest.guid}`, {});
    },
  ],
])('the same products cost the same: chosen %s', async (way, fill) => {
  const cart = await openCart(`luca+${way.replaceAll(' ', '-')}@example.com`);
  await fill(cart);
  const { entries, totalPrice } = await cart.read();
  const line = entries.find(({ product }) => product!.code === tv)!;
  const together = line.accordionEntries!.map(({ product }) => product.code);
  // Just one soundbar may share the TV's line, and it has to be the second, which saves more, even
  // where the first was chosen earlier or came as a bundle.
  expect([together, totalPrice.value]).toEqual([[soundbars[1]], 600.98]);
});

test('a product keeps its service, and joins a bundle without it', async () => {
  const { add, send, read } = await openCart();
  const [other, soundbar] = soundbars;
  // The soundbar comes first and gets its service before the TV arrives; that is why it keeps a
  // line of its own instead of joining the TV.
  await add(soundbar!);
  await send('services', { code: 'GAR3', quantity: 1, entryNumber: 0 });
  await add(tv);
  const before = await read();
  expect(listLines(before)).toEqual([
    [soundbar, 1],
    [tv, 1],
  ]);
  const [{ activeServices }, { bundleProductsChoice }] = before.entries as [
    EntryRecord,
    EntryRecord,
  ];
  // The TV's choices leave out the soundbar that is in the cart already.
  expect(bundleProductsChoice!.map(({ code }) => code)).toEqual([other, 'ARM220123']);
  // A service has an entry number of its own, and quantity 0 takes it away. Nothing then holds the
  // soundbar back, so it moves into the TV's line and one line remains.
  await send('update', { entryNumber: activeServices![0]!.entryNumber, quantity: 0 });
  expect(listLines(await read())).toEqual([[tv, 1]]);
});

test('points pay for products, as far as there are some', async () => {
  const { ask, add, send, read } = await openCart('giulia+points@example.com');
  await add(game);
  const answers = [];
  // One request is accepted, then three are refused for different reasons: 1100 is no multiple of
  // 200, 4600 is worth more than the game, and 5000 is more than the shopper has. The last would
  // exceed the price too, so the balance must be checked before the worth.
  for (const points of [1000, 1100, 4600, 5000]) {
    const { errors } = await send('checkout/setloyaltypoints', { points });
    answers.push(errors?.[0].message);
  }
  expect(answers).toEqual([
    undefined,
    'I punti si usano a multipli di 200',
    'I punti valgono più dei prodotti nel carrello',
    'Non hai abbastanza punti',
  ]);
  const { loyaltyDiscount, totalPrice } = await read();
  // The 1000 points still count after the refusals and are worth 30 €: 43.99 for the game + 4.99
  // for delivery - 30 = 18.98.
  expect([loyaltyDiscount.value, totalPrice.value]).toEqual([30, 18.98]);
  // Without the card there are no points to pay with, so the discount has to vanish from a cart
  // that already had it.
  await ask('/users/current/velmoraCardAssociation/dissociate', {});
  expect((await read()).loyaltyDiscount.value).toBe(0);
});

test('has no more pieces than there are, and says so', async () => {
  const { add, send, read } = await openCart();
  // The answer is an error, yet the cart takes the 2 pieces that there are instead of none.
  expect(await add(scarceTv, 3)).toMatchObject({ errors: [{ type: 'CartEntryError' }] });
  expect(listLines(await read())).toEqual([[scarceTv, 2]]);
  // Asking for too many in an update yields a message instead of an error, and the quantity stays
  // at 2.
  const answer = await send('update', { entryNumber: 0, quantity: 4 });
  expect(answer.messages[0].message).toContain('solo 2 pezzi');
  expect(listLines(await read())).toEqual([[scarceTv, 2]]);
});

test('sells nothing that has no price', async () => {
  const { add, read } = await openCart();
  const { errors } = await add('RAROPREZZO');
  expect(errors[0].message).toContain('non ha ancora un prezzo');
  expect(listLines(await read())).toEqual([]);
});

test('keeps in step what belongs to a line, and what was chosen with it when the line goes', async () => {
  const { add, send, read } = await openCart();
  await add(washer);
  await add(tv, 2);
  // Skips the washer's line. The soundbar is then picked from what the TV's line offers, which
  // makes sure that it joins that line.
  const [, { bundleProductsChoice }] = (await read()).entries as [object, EntryRecord];
  const soundbar = bundleProductsChoice![0]!;
  await add(soundbar.code);
  await send('services', { code: 'GAR3', quantity: 2, entryNumber: 1 });
  // Only the TV is lowered; its service, bought for 2, has to follow down to 1 by itself.
  await send('update', { entryNumber: 1, quantity: 1 });

  const { entries, productEntryNumber } = await read();
  // Two lines but three pieces: the washer, the TV and the soundbar inside the TV's line. The
  // service isn't counted.
  expect([entries.length, productEntryNumber]).toEqual([2, 3]);
  expect(entries[1]).toMatchObject({
    quantity: 1,
    activeServices: [{ quantity: 1, product: { additionalServiceCode: 'GAR3' } }],
    accordionEntries: [{ product: { bundleAfterChoicePrice: soundbar.bundleBeforeChoicePrice } }],
  });

  // An update without a quantity removes the line. The service goes with it, while the soundbar
  // was chosen as a product in its own right and gets a line again.
  await send('update', { entryNumber: 1 });
  expect(listLines(await read())).toEqual([
    [washer, 1],
    [soundbar.code, 1],
  ]);
});

// The second value is a part of the refusal, or undefined where the coupon is accepted. VENTI
// fails by one euro, as the TV costs 199 and it wants 200; APPY asks the guest to sign in.
test.each([
  ['benvenuto10', undefined],
  ['V101', undefined],
  ['VENTI', 'da € 200,00 di spesa'],
  ['APPY', 'Accedi'],
  ['NATALE', 'scaduto'],
  ['GRAZIE5', 'non è valido'],
])('the coupon %s on 199 €: %s', async (voucher, refusal) => {
  const { add, send, read } = await openCart();
  await add(tv);
  const answer = await send('voucher/add', { voucher });
  const { voucher: applied, totalDiscounts } = await read();
  if (refusal) {
    expect(answer.errors[0].message).toContain(refusal);
    expect([applied, totalDiscounts.value]).toEqual([null, 0]);
    return;
  }
  // Both accepted spellings end up as the code V101, which takes 10% off: 19.9 of 199. Removing
  // works with the text as it was typed, too.
  expect([applied!.code, totalDiscounts.value]).toEqual(['V101', 19.9]);
  await send('voucher/remove', { voucher });
  expect((await read()).totalDiscounts.value).toBe(0);
});

test('a coupon that only one shopper can have', async () => {
  const [first, second] = [await openCart(), await openCart()];
  // True means that the coupon was refused, so the expected `[false, true]` says that the first
  // cart got it and the second didn't.
  const take = async ({ send }: typeof first) =>
    'errors' in (await send('voucher/add', { voucher: 'ULTIMO' }));
  expect([await take(first), await take(second)]).toEqual([false, true]);
  // Giving the coupon back must free it for others, not just take it off this cart.
  await first.send('voucher/remove', { voucher: 'ULTIMO' });
  expect(await take(second)).toBe(false);
});

test('ways to collect and to pay follow from what is in the cart', async () => {
  const { add, send, read } = await openCart();
  const listPayments = async () => {
    const { paymentModes } = await send('checkout/getsupportedpaymentmodes');
    return paymentModes.map(({ code }: { code: string }) => code);
  };
  await add(tv);
  await send('services', { code: 'GAR3', quantity: 1, entryNumber: 0 });
  expect(await listPayments()).not.toContain('PagamentoCassa');

  await send('changeDeliveryMode', { type: 'store' });
  const { pos } = await send('stores?district=MI');
  // Payment at the till depends on the store, so the test looks for one with both marks instead of
  // relying on a fixed code.
  const store = pos.find(
    (other: StoreRecord) => other.flagExpert && hasFeature(other, 'StorePayment'),
  );
  await send('setstore', { store: store.code });
  // Collecting in the store costs nothing, and it drops the service that was added for home
  // delivery and offers no other.
  expect(await read()).toMatchObject({
    deliveryMode: { code: 'RitiroInNegozio', group: 'STORE' },
    deliveryStore: { code: store.code },
    deliveryCost: { value: 0 },
    entries: [{ activeServices: [], availableServices: [] }],
  });
  expect(await listPayments()).toContain('PagamentoCassa');

  // The washer can be added while a store is set, but from then on the cart holds something that
  // is only delivered at home.
  await add(washer);
  expect(await read()).toMatchObject({ cartContainsOnlyHomeDeliveryProducts: true });
  await send('changeDeliveryMode', { type: 'HOME' });
  const { deliveryStore, deliveryCost } = await read();
  // Going back to home delivery forgets the store. One washer and a TV cost 29.9 to deliver, the
  // same as two washers above, so the charge isn't made per piece.
  expect([deliveryStore, deliveryCost.value]).toEqual([null, 29.9]);
  // With the washer in the cart, neither collecting nor express delivery can be chosen any more.
  expect(await send('changeDeliveryMode', { type: 'store' })).toHaveProperty('errors');
  const express = { deliveryModeCode: 'ConsegnaEspressa' };
  expect(await send('changeHomeDeliveryType', express)).toHaveProperty('errors');
});

test('sells a rare console to nobody but the app', async () => {
  const { guid, add, send } = await openCart();
  // `add` sends no `ack`, so this is what anybody but the app would get.
  expect(await add(console)).toMatchObject({ errors: [{ type: 'AckError' }] });
  // The check in ack.ts compares both values, so the text has to name the guest as `anonymous` and
  // carry the guid of this very cart. It is encrypted with the same key that the demo decrypts
  // with.
  const text = JSON.stringify({ userId: 'anonymous', cartId: guid });
  const ack = encrypt(text, settings.secrets.DEFAULT_ENCRYPTION_KEY);
  expect(await send('entries', { code: console, qty: 1, ack })).toMatchObject({ quantity: 1 });
});
