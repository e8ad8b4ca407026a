/*
 * Starts from the home page four times and follows a different way into the shop. Three of the
 * ways end in `goBack`, which leaves a single page for the next one to start from.
 */
import { expect, type Page, test } from './test.ts';

/**
 * Without `exact`, a string matches any part of a name, whatever the case.
 */
const button = (page: Page, name: string | RegExp) =>
  page.getByRole('button', { name }).filter({ visible: true });

/** The bar of the page on top. */
const title = (page: Page, text: string) =>
  page.locator('.category-bar .center-side', { hasText: text });

async function goBack(page: Page) {
  await button(page, 'Indietro').last().tap();
  // Waits until the upper page has left the document, or the next locators could still meet its
  // content.
  await expect(page.locator('.ui-page')).toHaveCount(1);
}

test('the home page leads to an offer, a product, a category and the flyer', async ({ page }) => {
  await page.goto('/?platform=ios');
  await button(page, 'Guarda le offerte').first().tap();
  await expect(title(page, 'Offerte TV')).toBeVisible();
  await expect(page.locator('.products-page .title').first()).toContainText('TV');
  await goBack(page);

  await page.locator('.banner-timeline-promo .swiper-slide').first().tap();
  await expect(page.locator('.product-page')).toContainText('TV LED');
  await goBack(page);

  await page.locator('.banner-nvt .swiper-slide').first().tap();
  await expect(title(page, 'Videocamere e Droni')).toBeVisible();
  await goBack(page);

  await button(page, /^Volantino/).tap();
  await expect(page.locator('.offers .product-list-item')).toHaveCount(12);
  await button(page, 'Mostra').tap();
  await expect(title(page, 'Volantino')).toBeVisible();
  // Counted from zero, so the list must show at least four products.
  await expect(page.locator('.products-page .title').nth(3)).toBeVisible();
});
