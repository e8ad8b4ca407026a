/*
 * Walks down the category tree to a product list, scrolls until as many different pictures have
 * gone by as the search reported hits, then opens a search through a link. The expected number
 * comes from the answer the app itself received.
 */
import { expect, test } from './test.ts';

test('walk the categories, see every product of one, and follow a link to a search', async ({
  page,
}) => {
  await page.goto('/?platform=ios');
  await page.getByRole('button', { name: 'Cerca', exact: true }).tap();
  await page.getByRole('button', { name: 'TV e Home Cinema' }).tap();
  await page.getByRole('button', { name: 'Televisori' }).tap();
  // The start searches as well, for what the home page offers.
  const search = page.waitForResponse(
    response =>
      response.url().includes('services/search') &&
      Boolean(response.request().postData()?.includes('C21')),
  );
  await page.getByRole('button', { name: 'Tutto in Televisori' }).tap();
  const { nbHits } = (await (await search).json()).results[0];
  // A short list could pass without scrolling far; more than a hundred hits make the reuse of rows
  // matter.
  expect(nbHits).toBeGreaterThan(100);

  const list = page.locator('.products-page .ui-list-view');
  await expect(list.getByText('Annuncio').first()).toBeVisible();
  // The list has few rows, which it uses again and again: the pictures tell the products apart.
  const pictures = list.locator('.pictures img:first-child');
  const seen = new Set<string>();
  // Each round notes the pictures on show, scrolls 600 pixels and compares the totals. The set
  // outlives the rounds, so failed ones still add to it, and toPass repeats until it holds nbHits
  // addresses.
  await expect(async () => {
    const addresses = await pictures.evaluateAll((images: HTMLImageElement[]) =>
      images.map(({ src }) => src),
    );
    for (const address of addresses) seen.add(address);
    await list.evaluate(element => element.scrollBy(0, 600));
    expect(seen.size).toBe(nbHits);
  }).toPass({ intervals: [50] });

  await page.evaluate(() => window.handleOpenURL('zelvaro://algolia/lavatrici'));
  await expect(page.getByText('lavatrici', { exact: true })).toBeVisible();
  await expect(
    page
      .locator('.products-page')
      .getByText(/Lavatrice/)
      .first(),
  ).toBeVisible();
});
