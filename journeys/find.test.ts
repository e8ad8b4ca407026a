/*
 * Searches for washing machines as a shopper would: a suggestion, filters by availability and
 * brand, then sorting by price. The number on the dialog's button serves as the measure of each
 * filter, and the list is read only at the end, for its order and its brand.
 */
import { expect, type Page, test } from './test.ts';

test('type, pick a suggestion, filter, take a filter back, and sort', async ({ page }) => {
  await page.goto('/?platform=ios');
  await page.getByRole('navigation').getByRole('button', { name: 'Cerca', exact: true }).tap();
  await page.getByRole('searchbox').pressSequentially('lava');
  await page.getByRole('button', { name: 'lavatrici', exact: true }).tap();
  await expect(
    page
      .locator('.products-page')
      .getByText(/Lavatrice/)
      .first(),
  ).toBeVisible();

  await page.getByRole('button', { name: 'Disponibili' }).tap();
  await expect(page.getByRole('button', { name: 'Disponibili', pressed: true })).toBeVisible();

  await page.getByRole('button', { name: 'Marca' }).tap();
  // Matches both the singular and the plural, as the number of products changes.
  const found = page.getByRole('dialog').getByRole('button', { name: /prodott[io] trovat[io]/ });
  // parseInt reads the digits at the start and stops at the first other character, so "48 prodotti
  // trovati" gives 48.
  const countFound = async () => Number.parseInt(await found.innerText(), 10);
  const all = await countFound();
  await page.getByRole('checkbox', { name: /Samondo/ }).tap();
  await expect.poll(countFound).toBeLessThan(all);
  const ofOneBrand = await countFound();
  // Brands add up: a second one widens the result, and taking it back must give exactly the number
  // of the first.
  await page.getByRole('checkbox', { name: /Goldora/ }).tap();
  await expect.poll(countFound).toBeGreaterThan(ofOneBrand);
  await page.getByRole('checkbox', { name: /Goldora/ }).tap();
  await expect.poll(countFound).toBe(ofOneBrand);

  await found.tap();
  await expect(page.getByText('Filtri attivi 1').first()).toBeVisible();
  await page.getByRole('button', { name: 'Prezzo crescente' }).tap();
  await found.tap();
  await expect(page.getByRole('dialog')).toHaveCount(0);
  // The list may still show the old order just after the dialog closes, so prices are read again
  // until they are sorted. toSorted returns a copy and leaves the prices as read.
  await expect(async () => {
    const prices = await readPrices(page);
    expect(prices).toEqual(prices.toSorted(byNumber));
  }).toPass();
  for (const title of await page.locator('.product-list-item .title').allInnerTexts()) {
    expect(title).toMatch(/^Samondo .*Lavatrice/);
  }
});

/**
 * Without it numbers are sorted as text, and 1239 would come before 399.
 */
const byNumber = (one: number, other: number) => one - other;

/** "€ 1.239,00" gives 1239. */
async function readPrices(page: Page) {
  const prices = await page.locator('.product-list-item .price:visible').allInnerTexts();
  // Cuts everything from the comma on, then the other characters that aren't digits. Without the
  // first part the cents would join the number and give 123900. Only the first four prices are
  // compared.
  return prices.slice(0, 4).map(price => Number(price.replace(/,.*|\D/g, '')));
}
