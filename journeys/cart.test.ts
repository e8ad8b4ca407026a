/*
 * Follows a guest from an empty cart to the checkout, with a coupon, a restart and a sign-in on
 * the way. The paths of the requests are collected from the start, so that the test can count
 * calls to the server as well as read the screen.
 */
import { badge, button, createAddress, openProduct, sendSignIn } from './shopper.ts';
import { expect, type Page, test } from './test.ts';

/** The lines of the cart on show. */
const lines = (page: Page) => page.locator('.cart-page-item-wrapper');

async function add(page: Page, code: string) {
  await openProduct(page, code);
  // Pages below the top one stay in the document but are inert; without this filter the button of
  // an earlier product could be found.
  const top = page.locator('.ui-page:not([inert])');
  await top.getByRole('button', { name: 'Aggiungi al carrello' }).first().tap();
}

test('a guest fills the cart, signs in, and comes to the door of the checkout', async ({
  page,
}) => {
  const sent: string[] = [];
  page.on('request', request => sent.push(new URL(request.url()).pathname));
  const count = (end: string) => sent.filter(path => path.endsWith(end)).length;

  await add(page, 'LUD530133');
  await expect(badge(page)).toHaveText('1');
  await add(page, 'NUB210154');
  await expect(badge(page)).toHaveText('2');
  await button(page, 'Vai al carrello').tap();

  const tv = lines(page).filter({ hasText: 'Nubelo Mira Lite' });
  // Two quick taps take the amount from 1 to 3, and are expected to reach the server as a single
  // update.
  await tv.getByRole('button', { name: 'Uno in più' }).dblclick();
  await expect(tv.locator('output')).toHaveText('3');
  await expect.poll(() => count('/update')).toBe(1);
  // Picks the other product by what its line lacks, which leaves the television as the only line.
  await lines(page)
    .filter({ hasNotText: 'Nubelo' })
    .getByRole('button', { name: 'Elimina dal carrello' })
    .tap();
  await button(page, 'Elimina').tap();
  await expect(lines(page)).toHaveCount(1);

  await button(page, 'Ho un codice coupon').tap();
  await page.getByLabel('Codice coupon').fill('BENVENUTO10');
  await button(page, 'Applica').tap();
  await expect(button(page, 'Rimuovi il coupon BENVENUTO10')).toBeVisible();

  // The cart is there after a restart, and after the sign-in.
  await page.reload();
  await page.goto('/?platform=ios#cart');
  await expect(tv.locator('output')).toHaveText('3');
  await button(page, 'Accedi').first().tap();
  await sendSignIn(page, createAddress('luca'));
  await expect(button(page, 'Vai alla cassa').first()).toBeVisible();
  await expect(tv.locator('output')).toHaveText('3');

  await button(page, 'Vai alla cassa').first().tap();
  // The call shows that the checkout has really begun, not just that the button was tapped.
  await expect.poll(() => count('/mayspendloyaltypoints')).toBe(1);
});
