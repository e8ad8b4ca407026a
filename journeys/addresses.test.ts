/*
 * Takes one delivery address through its whole life: typed with the help of suggestions,
 * corrected, made the preferred one and deleted. The account needs another address from the start,
 * because the preference is expected to move to the new one and to fall back when that is deleted.
 */
import { createAddress, sendSignIn } from './shopper.ts';
import { expect, test } from './test.ts';

test('a new address with a wrong postcode is corrected, preferred and deleted', async ({
  page,
}) => {
  await page.goto('/?platform=ios#user');
  await page.getByRole('button', { name: 'Indirizzi di spedizione' }).tap();
  await sendSignIn(page, createAddress('giulia'));
  await page.getByRole('button', { name: 'Nuovo indirizzo' }).tap();

  await page.getByLabel('Nome', { exact: true }).fill('Eva');
  await page.getByLabel('Cognome').fill('Sant’Anna');
  await page.getByLabel('Telefono mobile').fill('3331234567');
  const suggestions = page.getByRole('group', { name: 'Suggerimenti' });
  await page.getByLabel('Città').fill('bolo');
  await suggestions.getByRole('button', { name: 'Bologna (BO)' }).tap();
  // The province is never typed: picking the town from the suggestions has to fill it in.
  await expect(page.getByLabel('Provincia')).toHaveValue('Bologna');
  await page.getByLabel('CAP').fill('40199');
  await page.getByLabel('Indirizzo', { exact: true }).fill('gari');
  await suggestions.getByRole('button', { name: 'Via Garibaldi' }).tap();
  await page.getByLabel('Numero civico').fill('5');
  await page.getByRole('button', { name: 'Salva' }).tap();

  // The postcode typed was 40199; the app offers the address with 40122 instead, and tapping that
  // offer accepts the correction.
  await page.getByRole('button', { name: 'Via Garibaldi, 5 40122, Bologna' }).tap();
  const card = page.getByRole('article').filter({ hasText: 'Eva Sant’Anna' });
  await expect(card).toContainText('40122, Bologna');

  await card.getByRole('button', { name: 'Imposta come preferito' }).tap();
  await expect(card.getByRole('button', { name: 'Indirizzo preferito' })).toBeVisible();
  // Counted over the whole page: the new preference must replace the old one, not join it.
  await expect(page.getByRole('button', { name: 'Indirizzo preferito' })).toHaveCount(1);

  await card.getByRole('button', { name: 'Elimina Eva' }).tap();
  await page.getByRole('button', { name: 'Confermo' }).tap();
  await expect(card).toHaveCount(0);
  // The preferred address has just been deleted, so one of those left must have taken its place.
  await expect(page.getByRole('button', { name: 'Indirizzo preferito' })).toHaveCount(1);
});
