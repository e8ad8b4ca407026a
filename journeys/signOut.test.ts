/*
 * Checks that a shopper leaves nothing behind in the app for the next one. Errands first spread
 * the shopper's data over screens, fields and storage; then the session ends, by hand or by the
 * server, and `findTraces` searches for it on each tab, before and after another shopper signs in.
 * Requests sent in between are searched too. The last test covers the opposite case: what a guest
 * has begun must outlive the sign-in.
 */
import { button, createAddress, field, sendSignIn, signIn } from './shopper.ts';
import { expect, type Page, test } from './test.ts';

/** What tells who the two shoppers are, and what they leave in the app here, each with its place. */
const traces = {
  giulia: /.{0,80}(giulia\b|ferretti|hai vinto|regalo.{1,3}per.{1,3}anna)/gi,
  luca: /.{0,80}(luca\b|moretti|RSSMRA85T10A562S|regalo.{1,3}per.{1,3}anna)/gi,
};

/**
 * Only the start of the name is compared, so more text after it does no harm.
 */
const tabs = [/^Home/, /^Negozi/, /^Cerca/, /^Carrello/, /^Profilo/];
const openTab = (page: Page, name: RegExp) =>
  page.locator('.tab-bar-toolbar').getByRole('button', { name }).tap();

async function search(page: Page) {
  await openTab(page, /^Cerca/);
  await page.getByRole('searchbox').last().fill('regalo per Anna');
  await page.keyboard.press('Enter');
  await expect(page.getByText('regalo per anna').first()).toBeVisible();
}

async function findStore(page: Page) {
  await openTab(page, /^Negozi/);
  await page.getByRole('searchbox').last().fill('lecce');
  await button(page, 'Dettagli negozio').first().tap();
  await expect(page.getByRole('heading', { name: 'Orari di apertura' })).toBeVisible();
}

/**
 * The prize heading is one of the traces looked for later, so the errand ends only when it is
 * visible.
 */
async function winPrize(page: Page) {
  await openTab(page, /^Home/);
  await button(page, 'Sei in negozio?').tap();
  await button(page, 'Scansiona').tap();
  await page.getByRole('textbox').last().fill('EURO10');
  await button(page, 'Ok').tap();
  await button(page, 'Le mie promo').tap();
  await expect(page.getByRole('heading', { name: 'Hai vinto 10 euro' })).toBeVisible();
}

async function openCheckout(page: Page) {
  await openTab(page, /^Carrello/);
  await button(page, 'Vai alla cassa').first().tap();
  await expect(page.locator('.checkout-page')).toContainText('Ferretti');
}

async function openAreas(page: Page) {
  await openTab(page, /^Profilo/);
  for (const row of await page.locator('.menu-rows button').all()) await row.tap(); // also a new one
  await button(page, 'I miei ordini').tap();
  await page.locator('.orders-list-item').first().tap();
  // Waits for the surname, which shows that the order's data has really reached the page.
  await expect(page.locator('.order-detail-page')).toContainText('Ferretti');
}

async function prepareApplePay(page: Page) {
  await openTab(page, /^Home/);
  // Hands over the link as the platform would, but to an app that is already running.
  await page.evaluate(() => window.handleOpenURL('zelvaro://product/VEN730325'));
  // Typed but never sent: the number exists just in this field, which the sign-out has to clear.
  await page.getByLabel('Per usare Apple Pay').fill('RSSMRA85T10A562S');
  await page.getByRole('checkbox', { name: 'Mi impegno' }).tap();
}

async function openProfile(page: Page) {
  await openTab(page, /^Profilo/);
  await button(page, 'MODIFICA PROFILO').tap();
  await button(page, 'Modifica i tuoi dati').tap();
  await expect(field(page, 'Cognome')).toHaveValue('Moretti');
}

async function signOut(page: Page) {
  await button(page, 'Esci').tap();
  await page.getByRole('dialog').getByRole('button', { name: 'Esci' }).tap();
}

/** The server ends the session while the app lies in the background. */
async function comeBackLate(page: Page) {
  // Matches the shopper's own address, which begins with "luca". The next shopper is giulia, so
  // her requests pass.
  await page.route(/users\/luca/, route => route.fulfill({ status: 401, json: {} }));
  await page.evaluate(() => document.dispatchEvent(new Event('resume')));
}

/** Looks through the whole page, also where nobody sees it, and through what the device keeps. */
async function findTraces(page: Page, shopper: keyof typeof traces) {
  // The HTML of a page does not contain what was typed into its fields, so their values are read
  // separately.
  const contents = await page.evaluate(() => [
    document.documentElement.outerHTML,
    ...Array.from(
      document.querySelectorAll<HTMLInputElement>('input, textarea'),
      ({ value }) => value,
    ),
  ]);
  // Covers cookies, local storage and IndexedDB.
  const storage = await page.context().storageState({ indexedDB: true });
  // Gives null when nothing is found, otherwise each find with up to 80 characters before it, so a
  // failed test shows where the trace was. The gaps of one to three characters in the patterns
  // also catch an encoded search such as `regalo%20per%20anna`.
  return [...contents, JSON.stringify(storage)].join('\n').match(traces[shopper]);
}

for (const { device, shopper, next, errands, leave } of [
  {
    device: { viewport: { width: 1024, height: 768 } },
    shopper: 'giulia',
    next: 'luca',
    errands: [winPrize, search, openCheckout, openAreas],
    leave: signOut,
  },
  {
    device: {},
    shopper: 'luca',
    next: 'giulia',
    errands: [prepareApplePay, search, openProfile, findStore],
    leave: comeBackLate,
  },
] as const) {
  // `test.use` holds for the whole group around it, so each case gets a group of its own.
  test.describe(() => {
    test.use(device);

    test(`nobody finds anything of ${shopper} after the sign-out`, async ({ page }) => {
      await signIn(page, createAddress(shopper));
      await expect(button(page, 'MODIFICA PROFILO')).toBeVisible();
      for (const errand of errands) await errand(page);
      // Proves that the search can find something. Without this, finding nothing later would mean
      // little.
      expect(await findTraces(page, shopper)).not.toBeNull();

      await leave(page);
      const findNothing = async () => {
        // Asks repeatedly, because the app may need a moment to clear its screens and storage.
        await expect.poll(() => findTraces(page, shopper)).toBeNull();
        await expect(page.locator('.ui-page').filter({ visible: true })).toHaveCount(1);
      };
      await findNothing();
      const sent: string[] = [];
      // Listens only from here on, since the requests of the sign-out itself may still name the
      // shopper.
      page.on('request', request => sent.push(request.url(), request.postData() ?? ''));
      for (const tab of tabs) {
        await openTab(page, tab);
        await findNothing();
      }
      // The loop has ended on the profile tab, where this button is.
      await button(page, 'ACCEDI').tap();
      await sendSignIn(page, createAddress(next));
      await expect(button(page, 'MODIFICA PROFILO')).toBeVisible();
      for (const tab of tabs) await openTab(page, tab);
      expect(await findTraces(page, shopper)).toBeNull();
      // Data kept out of sight in memory would show here, in an address or a body sent for the
      // next shopper.
      expect(sent.join('\n').match(traces[shopper])).toBeNull();
    });
  });
}

test('a guest who signs in keeps what they were doing, though the first try is refused', async ({
  page,
}) => {
  await page.goto('/?platform=ios');
  await prepareApplePay(page);
  await search(page);
  await openTab(page, /^Profilo/);
  await button(page, 'ACCEDI').tap();
  // Answers a single request with 401, so the second try reaches the shop.
  await page.route('**/profile?*', route => route.fulfill({ status: 401, json: {} }), { times: 1 });
  await sendSignIn(page, createAddress('luca'));
  await expect(page.getByText('Riprova tra un momento')).toBeVisible();
  // Nothing is typed again: the form must have kept name and password after the refusal.
  await button(page, 'Accedi').last().tap();
  await expect(button(page, 'MODIFICA PROFILO')).toBeVisible();

  await openTab(page, /^Cerca/);
  await expect(page.getByText('regalo per anna').first()).toBeVisible();
  await openTab(page, /^Home/);
  // Here the typed number must survive, while a sign-out has to remove it.
  await expect(page.getByLabel('Per usare Apple Pay')).toHaveValue('RSSMRA85T10A562S');
});
