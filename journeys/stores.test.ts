/*
 * Follows shoppers to a store in three ways: by search and map, by links, and by a code typed on
 * arrival. The first test grants a position near Lecce and goes from list to details, back, and on
 * to the map. The second opens one town by its address and another by a link handed to the running
 * app. The last types a code that is expected to match no store.
 */
import { expect, test } from './test.ts';

test.use({ permissions: ['geolocation'], geolocation: { latitude: 40.352, longitude: 18.174 } });

test('find a store on the map and in the list, and see when it is open', async ({ page }) => {
  await page.goto('/?platform=ios');
  await page.getByRole('button', { name: 'Negozi' }).tap();
  await expect(page.getByRole('button', { name: 'Brindisi' })).toBeVisible();
  await page.getByRole('searchbox', { name: 'Cerca negozio' }).fill('lecce');
  const stores = page.locator('.stores-list-item');
  // The `s` flag lets the dot run across line breaks in the text of the item.
  await expect(stores.first()).toContainText(/Lecce.*m/s);

  await stores.first().getByRole('button', { name: 'Dettagli negozio' }).tap();
  await expect(page.getByRole('heading', { name: 'Orari di apertura' })).toBeVisible();
  await page.getByRole('button', { name: 'Torna indietro' }).tap();
  await page.getByRole('button', { name: 'Mappa' }).tap();
  // The pattern takes names that begin with Lecce. Several may, and a tap needs exactly one.
  await page
    .getByRole('button', { name: /^Lecce/ })
    .first()
    .tap();
  await expect(page.locator('.map-info-view')).toContainText('Lecce');
});

test('a link to a store opens its page, and a link to another town the next one', async ({
  page,
}) => {
  await page.goto('/?platform=android#online/negozi/Matera');
  await expect(page.getByRole('heading', { name: 'Matera' })).toBeVisible();
  // No new page load: the link reaches the app while Matera is open, so its page has to give way.
  await page.evaluate(() => window.handleOpenURL('zelvaro://store/101'));
  await expect(page.getByRole('heading', { name: 'Roma' })).toBeVisible();
});

test('check in outside a store by typing its code', async ({ page }) => {
  await page.goto('/?platform=ios#example/ClickAndDriveModal');
  await page.getByRole('button', { name: 'Sì, sono arrivato!' }).tap();
  await page.getByRole('button', { name: 'Inserisci il codice a mano' }).tap();
  await page.getByLabel('Codice negozio').fill('0');
  await page.getByRole('button', { name: 'Conferma' }).tap();
  await expect(page.getByText('Nessun negozio ha questo codice.')).toBeVisible();
});
