/*
 * Opens a product from a list, goes on through recommendations until ten product pages lie on each
 * other, and then closes them one by one. The names gathered on the way down are the expected
 * headings on the way back.
 */
import { expect, test } from './test.ts';

test('from a list to a product and its details, ten products deep, and all the way back', async ({
  page,
}) => {
  await page.goto('/?platform=ios#algolia/televisori');
  const list = page.locator('.products-page');
  const name = (await list.locator('.title').first().textContent())!;
  await list.getByText(name, { exact: true }).first().tap();

  // Looked up at each use, so it means whichever product page is on top at that moment. Both loops
  // depend on this.
  const product = page.locator('.product-page').last();
  await expect(product.getByRole('heading', { name, exact: true })).toBeVisible();
  await product.getByRole('button', { name: 'Specifiche tecniche' }).last().tap();
  await expect(page.getByRole('heading', { name: 'Schermo' })).toBeVisible();
  const back = page.getByRole('button', { name: 'Torna indietro' }).last();
  await back.tap();

  const names = [name];
  while (names.length < 10) {
    const recommended = product.locator('.product-recommendations .title');
    // Skips the product just opened, whose heading would otherwise pass for that of the next page.
    const next = recommended.filter({ hasNotText: names.at(-1)! }).first();
    names.push((await next.textContent())!);
    await next.tap();
    await expect(product.getByRole('heading', { name: names.at(-1)!, exact: true })).toBeVisible();
  }
  for (const left of names.toReversed()) {
    await expect(product.getByRole('heading', { name: left, exact: true })).toBeVisible();
    await back.tap();
  }
  await expect(product).toHaveCount(0);
  // The list must also have kept its scroll position.
  await expect(list.getByText(name, { exact: true }).first()).toBeInViewport();
});
