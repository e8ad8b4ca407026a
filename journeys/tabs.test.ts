/*
 * Checks how the app moves between tabs and pages, with the page of terms as the one that is
 * opened, hidden, kept or closed. The helpers at the end find that page and measure its left edge,
 * which shows how far a finger has dragged it. Held or aborted requests for scripts stand in for a
 * slow network.
 */
import { putFinger } from './shopper.ts';
import { expect, type Page, type Route, test } from './test.ts';

test('the app opens on its five tabs, and each keeps its pages', async ({ page }) => {
  const placeholder = page.locator('#boot-placeholder');
  await page.route('**/*.js', route => route.abort());
  await page.goto('/?platform=ios');
  await expect(placeholder).toBeVisible(); // while no code has come
  // The block has to go before the reload, or the scripts would be aborted again and the
  // placeholder would stay.
  await page.unroute('**/*.js');
  await page.reload();
  await expect(placeholder).toHaveCount(0);
  await expect(tabButton(page, 'Home')).toHaveAttribute('aria-current', 'page');

  await openTerms(page);
  await tabButton(page, 'Negozi').tap();
  await expect(page.getByText('Negozi', { exact: true }).first()).toBeVisible();
  // Hidden is enough here, as the tab keeps its page for the return. After "Indietro" the count
  // must be 0: the page has left the document.
  await expect(terms(page)).toBeHidden();

  await tabButton(page, 'Home').tap();
  await expect(terms(page)).toBeVisible();
  await page.getByRole('button', { name: 'Indietro' }).tap();
  await expect(terms(page)).toHaveCount(0);
});

test('on an iPhone a page can be swiped away, and the finger may change its mind', async ({
  page,
}) => {
  await page.goto('/?platform=ios');
  await expect(page.locator('#boot-placeholder')).toHaveCount(0);
  await openTerms(page);
  await expect.poll(() => leftOf(page)).toBe(0); // a page takes no finger before it has come in

  const finger = await putFinger(page, 10, 400);
  await finger.move(150);
  // The page follows the finger: from 10 to 150 makes 140.
  await expect.poll(() => leftOf(page)).toBe(140);
  await page.waitForTimeout(500); // a slow finger, so that its way counts and not its speed
  await finger.lift();
  await expect.poll(() => leftOf(page)).toBe(0);

  await expect(terms(page)).not.toHaveClass(/swipe-back/); // the page may be swiped again
  const second = await putFinger(page, 10, 400);
  // A way of 290 on a screen 390 wide closes the page, where 140 let it slide back.
  await second.move(300);
  await second.lift();
  await expect(terms(page)).toHaveCount(0);
});

test('a tap is answered although the code of its screen is still on its way', async ({ page }) => {
  let code: Route | undefined;
  await page.route('**/stores-*.js', route => {
    // The route is neither continued nor aborted, so the request hangs until the test lets it go,
    // and the loading sign has time to be seen.
    code = route;
  });
  await page.goto('/?platform=ios');
  await tabButton(page, 'Negozi').tap();
  await expect(page.getByLabel('Caricamento in corso')).toBeVisible();
  await code!.continue();
  await expect(page.getByText('Negozi', { exact: true }).first()).toBeVisible();
});

const tabButton = (page: Page, name: string) =>
  page.getByRole('navigation').getByRole('button', { name });

const terms = (page: Page) => page.locator('.static-page');

async function openTerms(page: Page) {
  await page.evaluate(() => window.handleOpenURL('zelvaro://pages/condizionigeneralivendita'));
  await expect(terms(page)).toBeVisible();
  await expect(terms(page)).toContainText('Condizioni');
}

/**
 * Rounded, since a box may lie on fractions of a pixel and `toBe` wants the exact number.
 */
const leftOf = async (page: Page) => Math.round((await terms(page).boundingBox())!.x);
