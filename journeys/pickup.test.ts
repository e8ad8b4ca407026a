/*
 * Collects a product in a store, then switches the checkout to home delivery and back again. A
 * fixed position decides which stores count as near, and the product is missing in one of them, so
 * the shopper searches by province instead.
 */
import { button, createAddress, signIn } from './shopper.ts';
import { expect, type Page, test } from './test.ts';

// Granted in advance, so no prompt stops the test. The position is in the centre of Milan.
test.use({
  permissions: ['geolocation'],
  geolocation: { latitude: 45.464, longitude: 9.19 },
});

const nearby = (page: Page) => page.getByRole('tabpanel', { name: 'Vicino a te' });

test('a product is collected in a store, and then brought home after all', async ({ page }) => {
  await signIn(page, createAddress('luca'));
  await expect(page.getByRole('heading', { name: 'Luca' })).toBeVisible();

  await page.goto('/?platform=ios#product/NUB210154');
  await button(page, 'Controlla la disponibilità').tap();
  await expect(nearby(page).getByText('Non disponibile').first()).toBeVisible();
  await page.getByRole('tab', { name: 'Per provincia' }).tap();
  await page.getByPlaceholder('Cerca provincia').fill('berg');
  await button(page, 'Bergamo').tap();
  const store = page.locator('.delivery-stores-page .store-available').first();
  // Two quick clicks on the same button must still lead to the cart, as one would.
  await store.getByRole('button', { name: 'Ritira qui' }).dblclick();
  await expect(page.locator('.cart-page output').first()).toBeVisible();

  await button(page, 'Prosegui').first().tap();
  const checkout = page.locator('.checkout-page');
  await expect(checkout).toContainText('Sempre gratuito');
  await checkout.getByRole('button', { name: 'Consegna a domicilio' }).first().tap();
  // A pattern, because the name goes on after these words; the start alone tells it from the
  // shorter button above.
  await button(page, /^Consegna a domicilio nella data stimata/).tap();
  await expect(checkout.getByRole('heading', { name: 'Completa i tuoi dati' })).toBeVisible();

  await checkout.getByRole('button', { name: 'Ritira in negozio' }).first().tap();
  await nearby(page).getByRole('button', { name: 'Ritira qui' }).first().tap();
  // The same words as before the detour show that the checkout is back at collection.
  await expect(checkout).toContainText('Sempre gratuito');
});
