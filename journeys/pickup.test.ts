import { expect, type Page, test } from '@playwright/test';

test.use({
  permissions: ['geolocation'],
  geolocation: { latitude: 45.464, longitude: 9.19 },
});

const nearby = (page: Page) => page.getByRole('tabpanel', { name: 'Vicino a te' });
const mode = (page: Page, name: RegExp) => page.getByRole('button', { name });

test('a product is collected in a store, and then brought home after all', async ({ page }) => {
  await page.goto('/?platform=ios#product/NUB210154');
  await page.getByRole('button', { name: 'Controlla la disponibilità' }).tap();
  await expect(nearby(page).getByText('Non disponibile').first()).toBeVisible();

  await page.getByRole('tab', { name: 'Per provincia' }).tap();
  await page.getByPlaceholder('Cerca provincia').fill('berg');
  await page.getByRole('button', { name: 'Bergamo' }).tap();
  const store = page.locator('.delivery-stores-page .store-available').first();
  await store.getByRole('button', { name: 'Ritira qui' }).dblclick();
  await expect(page.locator('.cart-page output')).toHaveText('1');

  await page.goto('/?platform=ios#example/HomeDeliveriesMethodPage');
  const standard = mode(page, /^Consegna a domicilio/);
  await expect(standard).toHaveAttribute('aria-pressed', 'false');
  await standard.tap();
  await expect(standard).toBeHidden();
  await page.goto('/?platform=ios#example/StoreDeliveryPage');
  await expect(nearby(page).getByRole('button', { name: 'Ritira qui' }).first()).toBeVisible();
  await page.goto('/?platform=ios#example/HomeDeliveriesMethodPage');
  await expect(standard).toHaveAttribute('aria-pressed', 'true');
});
