import { expect, test } from 'vitest';
import { products } from '../catalogue/assortment/catalogue.ts';
import { visit } from '../testShop.ts';

const [tv, radio] = products.filter(({ stock }) => stock === 'inStock') as [
  (typeof products)[0],
  (typeof products)[0],
];

async function createCart(ask: Awaited<ReturnType<typeof visit>>, user: string, query = '') {
  return (await ask(`/users/${user}/carts${query}`, {})).json();
}

function summarise({ entries }: { entries: { product: { code: string }; quantity: number }[] }) {
  return entries.map(({ product, quantity }) => [product.code, quantity]);
}

test('what was in the cart before the sign-in joins the own one, and only once', async () => {
  const luca = 'luca+merge@example.com';
  const [guest, ask] = [await visit(), await visit(luca)];
  const { guid } = await createCart(guest, 'anonymous');
  await guest(`/users/anonymous/carts/${guid}/entries`, { code: tv.code, qty: 2 });

  const { code } = await createCart(ask, luca);
  await ask(`/users/${luca}/setmobileappinfo`, { info: JSON.stringify({ cartCode: code }) });
  await ask(`/users/${luca}/carts/${code}/entries`, { code: radio.code, qty: 1 });
  await ask(`/users/${luca}/carts/${code}/entries`, { code: tv.code, qty: 1 });
  // A purchase in one step has a cart of its own.
  await createCart(ask, luca);

  for (const _time of ['first', 'second']) {
    const merged = await createCart(ask, luca, `?oldAnonymousCart=${guid}`);
    expect([merged.code, summarise(merged)]).toEqual([
      code,
      [
        [radio.code, 1],
        [tv.code, 3],
      ],
    ]);
  }
  expect((await guest(`/users/anonymous/carts/${guid}`)).status).toBe(404);
  expect((await ask(`/users/${luca}/carts?oldAnonymousCart=unknown`, {})).status).toBe(404);
});
