/*
 * Wins two prizes, one with a code and one by shaking, and then looks for the first among the
 * promotions, once from the prize page and once from the profile. The shopper signs in at the
 * start, and the later steps depend on that session.
 */
import { button, createAddress, sendSignIn } from './shopper.ts';
import { expect, test } from './test.ts';

test('a card holder wins with a code from the store, then by shaking, and finds the promotion again', async ({
  page,
}) => {
  await page.goto('/?platform=ios');
  await button(page, 'Sei in negozio?').tap();
  await sendSignIn(page, createAddress('giulia'));

  await button(page, 'Scansiona').tap();
  await page.getByRole('textbox').last().fill('EURO10'); // there is no camera
  await button(page, 'Ok').tap();
  await expect(page.getByText('Hai vinto 10 euro di sconto.')).toBeVisible();

  await page.goto('/?platform=ios#gamification/shake');
  await button(page, 'Scuoti').tap();
  await expect(page.getByText('Hai vinto 50 punti Zelvaro Club.')).toBeVisible();
  await expect(page.locator('.shake-page')).toHaveCount(0);

  // There can be several buttons of this name in the document; the last one belongs to the page
  // opened latest.
  await button(page, 'Le mie promo').last().tap(); // of the prize on top
  const promotion = page.getByRole('heading', { name: 'Hai vinto 10 euro' });
  await expect(promotion).toBeVisible();
  await page.getByRole('navigation').getByRole('button', { name: 'Profilo' }).tap();
  await expect(promotion).toBeHidden();
  await button(page, 'Le mie promo').tap();
  // A page left behind may still hold the same heading, so only the visible one counts.
  await expect(promotion.filter({ visible: true })).toBeVisible();
});
