/*
 * Places a product in the room view, lifts it, takes a picture and shares it, then closes the
 * layers one by one until the product page is back.
 */
import { readFileSync } from 'node:fs';
import { expect, test } from './test.ts';

test('a product stands in a room, is lifted, and its picture is saved', async ({ page }) => {
  await page.goto('/?platform=ios#ar');
  await page.locator('.products-page .title').first().tap();
  await page.getByRole('button', { name: 'Guardalo nella tua stanza' }).tap();

  await expect(page.getByText('Tocca per posizionare il prodotto!')).toBeVisible();
  await page.touchscreen.tap(195, 600);
  await page.getByRole('button', { name: 'Solleva il prodotto' }).tap();
  // The slider counts in metres and the button shows centimetres, so 0.75 has to read "75 cm"
  // below, also after another tap in the room.
  await page.getByRole('slider').fill('0.75');
  await page.touchscreen.tap(195, 300);
  await expect(page.getByRole('button', { name: 'Solleva il prodotto' })).toHaveText('75 cm');

  await page.getByRole('button', { name: 'Scatta una foto' }).tap();
  // The wait starts before the tap, or a quick download could be missed.
  const download = page.waitForEvent('download');
  await page.getByRole('button', { name: 'Condividi', exact: true }).tap();
  const picture = readFileSync(await (await download).path());
  // A PNG file begins with one byte that isn't text, followed by these three letters.
  expect(picture.subarray(1, 4).toString()).toBe('PNG');

  await page.getByRole('button', { name: 'Chiudi' }).last().tap();
  await page.locator('.ar-page').getByRole('button', { name: 'Chiudi' }).tap();
  await expect(page.getByRole('button', { name: 'Guardalo nella tua stanza' })).toBeVisible();
});
