/*
 * Opens the app by typed addresses and by links that arrive before it has started, and checks
 * which screen appears. Some cases add a refused token, a failed connection or an address that
 * leads nowhere. Each test ends in `expectUsableApp`, since a screen may be visible in an app that
 * no longer reacts.
 */
import { expect, type Page, test } from './test.ts';

/** Sends a link while the loader page still waits for the app. */
async function openWithLink(page: Page, link: string) {
  // The function runs in the browser and cannot see `link` from here, so it gets it as an
  // argument. It runs again whenever this page loads a document.
  await page.addInitScript(address => {
    document.addEventListener('DOMContentLoaded', () => window.handleOpenURL(address));
  }, link);
  await page.goto('/');
}

async function expectUsableApp(page: Page) {
  const cart = page.getByRole('button', { name: 'Carrello' });
  await cart.tap();
  await expect(cart).toHaveAttribute('aria-current', 'page');
}

const returns = (page: Page) => page.getByRole('heading', { name: 'Hai cambiato idea?' });
const phones = (page: Page) => page.getByRole('button', { name: 'Smartphone e Cellulari' });

test('a typed address opens its screen', async ({ page }) => {
  await page.goto('/#pages/resoritiro');
  await expect(returns(page)).toBeVisible();
  await expectUsableApp(page);
});

// The second entry is a function because the page it searches exists only once the test runs.
for (const [link, find] of [
  ['zelvaro://pages/resoritiro', returns],
  ['https://link.zelvaro.example/online/pages/resoritiro', returns],
  ['https://link.zelvaro.example/online/telefonia', phones],
] as const) {
  test(`${link} opens its screen, though the app had not started`, async ({ page }) => {
    await openWithLink(page, link);
    await expect(find(page)).toBeVisible();
    await expectUsableApp(page);
  });
}

test('a link to nowhere leads home', async ({ page }) => {
  await openWithLink(page, 'zelvaro://nowhere');
  await expect(page.getByRole('button', { name: 'Home' })).toHaveAttribute('aria-current', 'page');
  await expectUsableApp(page);

  // The escape at the end is incomplete, and `decodeURIComponent` throws on such text. The new
  // query forces a fresh load, where a change of the hash alone would keep the document.
  await page.goto('/?again#product/%E0%A4%A');
  await expectUsableApp(page);
});

test('a link opens its screen when the shop has forgotten the token', async ({ page, request }) => {
  await request.post('/demo/switches', { data: { path: '/pages/resoritiro', status: 401 } });
  await openWithLink(page, 'zelvaro://pages/resoritiro');
  await expect(returns(page)).toBeVisible();
  await expectUsableApp(page);
});

test('a link that meets no shop at all opens its screen at the second try', async ({ page }) => {
  await page.route('**/oauth/token?*', route => route.abort());
  await page.goto('/#pages/resoritiro');
  const retry = page.getByRole('button', { name: 'Riprova' });
  await expect(retry).toBeVisible();
  // Lifted before the tap, or the second try would be aborted like the first.
  await page.unroute('**/oauth/token?*');
  await retry.tap();
  await expect(returns(page)).toBeVisible();
  await expectUsableApp(page);
});
