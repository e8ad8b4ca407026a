/*
 * Breaks browser features before the app's scripts run and checks that it still gets to a page.
 * The first tests damage storage, the database or fonts for good, and the product list must appear
 * all the same. The last one breaks a single start, so that the retry button can lead to the page
 * first asked for.
 */
import { expect, test } from './test.ts';

// What phones have done to a start.
for (const [fault, spoil] of [
  [
    'stores nothing',
    () => {
      Storage.prototype.setItem = () => {
        throw new DOMException('', 'QuotaExceededError');
      };
    },
  ],
  [
    'never opens its database',
    () => {
      // The request is an empty object that never fires an event, so whoever waits for success or
      // error waits forever.
      IDBFactory.prototype.open = () => ({}) as IDBOpenDBRequest;
    },
  ],
  [
    'fails in a service that the shop can do without',
    () => {
      FontFaceSet.prototype.load = () => {
        throw new Error('No fonts');
      };
    },
  ],
] as const) {
  test(`the shop opens on a phone that ${fault}`, async ({ page }) => {
    await page.addInitScript(spoil);
    await page.goto('/#productlist/C1101');
    await expect(page.getByText(/Notebook .*pollici/).first()).toBeVisible();
  });
}

test('a start that fails says so, and a second try leads to the same page', async ({ page }) => {
  await page.addInitScript(() => {
    // Init scripts run at every load of the page. The session storage outlives a reload in the
    // same tab, so only the first load gets the broken observer.
    if (sessionStorage.tried) return;
    sessionStorage.tried = true;
    window.ResizeObserver = class {
      constructor() {
        throw new Error('No observer');
      }
    } as never;
  });
  await page.goto('/#pages/resoritiro');
  await page.getByRole('button', { name: 'Riprova' }).tap();
  await expect(page.getByRole('heading', { name: 'Hai cambiato idea?' })).toBeVisible();
});
