/*
 * Checks what leaves the phone before and after a shopper decides about cookies. One test runs for
 * each answer, buys something and then searches two records: the calls to the phone's services and
 * the requests to the collecting address. Both must respect the choice, and neither may hold a
 * plain e-mail address. A last test withdraws one consent and checks that the buttons for it stay
 * in sight on small and large screens.
 */
import { createHash } from 'node:crypto';
import { createAddress, putFinger, sendSignIn } from './shopper.ts';
import { expect, type Page, test } from './test.ts';

// A phone on which the app has just been installed.
test.use({ storageState: { cookies: [], origins: [] } });

/**
 * Leaves the first slide by a swipe and the second by the button, so both ways are tried. The
 * second click falls into the movement, and the slides must still come to rest on services2.
 */
async function passSlides(page: Page) {
  const finger = await putFinger(page, 330, 300);
  await finger.move(60);
  await finger.lift();
  await expect(page.locator('.onboarding-page.privacy')).toBeVisible();
  const next = page.getByRole('button', { name: 'Avanti' });
  await next.dblclick(); // the second one while the slide still moves
  await expect(page.locator('.onboarding-page.services2')).toBeVisible();
}

async function buyByPayPal(page: Page) {
  // The name is matched by its beginning only, since it may go on after the word, for instance
  // with the number of items.
  await page.getByRole('button', { name: /^Carrello/ }).tap();
  await page.getByRole('button', { name: 'Vai alla cassa' }).first().tap();
  await page.getByRole('radio', { name: 'PayPal' }).tap();
  await page.getByRole('checkbox', { name: 'condizioni generali' }).tap();
  await page.locator('.checkout-page').getByRole('button', { name: 'Continua' }).first().tap();
  const provider = page.frameLocator('.in-app-browser iframe');
  await provider.getByRole('button', { name: /^Paga/ }).tap();
  // Waits for the confirmation, so that the purchase has happened before anyone reads the calls.
  await expect(page.getByText('Il tuo ordine è confermato')).toBeVisible();
}

/** All calls of the phone's services: whatever waits goes out with the app to the background. */
function readCalls(page: Page) {
  // Sends the event by which a Cordova app learns that it goes to the background, then leaves half
  // a second for the waiting calls before it reads the record.
  return page.evaluate(() => {
    document.dispatchEvent(new Event('pause'));
    return new Promise<unknown[][]>(resolve => setTimeout(() => resolve(window._sent!), 500));
  });
}

for (const choice of ['refuses', 'accepts'] as const) {
  test(`a new shopper ${choice} all cookies, signs in and buys something`, async ({ page }) => {
    const email = createAddress('giulia');
    // The address is looked for in this form too, because a digest identifies a shopper as well as
    // the address does.
    const digest = createHash('md5').update(email).digest('hex');
    const hits: string[] = [];
    // Listens before the page is opened, so that the very first requests are recorded.
    page.on('request', request => {
      if (request.url().endsWith('/collect')) hits.push(request.postData() ?? '');
    });

    await page.goto('/?platform=ios#product/NUB210154');
    const banner = page.getByRole('dialog', { name: 'Cookie Policy' });
    // Closing the banner counts as refusing.
    const answer = choice === 'accepts' ? 'Accetta tutti' : 'Chiudi';
    await banner.getByRole('button', { name: answer }).tap();
    await expect(banner).toBeHidden();
    await passSlides(page);
    await page.getByRole('button', { name: 'Accedi/Registrati' }).tap();
    await sendSignIn(page, email);
    await page.getByRole('button', { name: 'Aggiungi al carrello' }).first().tap();
    await buyByPayPal(page);

    // Messages about orders need to know whose phone it is, whatever was chosen.
    const calls = await readCalls(page);
    // The second item of a call is its operation. The calls that name the user are left out, as
    // they are allowed under both answers and would spoil the comparison.
    const told = calls.filter(([, operation]) => operation !== 'setNamedUser');
    const text = JSON.stringify(told) + hits.join('\n');
    // The purchase is counted under both answers; what depends on the consent is the digest and
    // the logPurchase call.
    expect(hits.join('\n')).toContain('ea=purchase');
    expect(text.includes(digest)).toBe(choice === 'accepts');
    expect(text.includes('logPurchase')).toBe(choice === 'accepts');
    expect(text).not.toContain('@example.com');

    // The answer and the finished slides must be remembered, so neither may come back after a
    // restart.
    await page.reload();
    await page.waitForTimeout(3500); // long enough to be asked again
    await expect(page.locator('.onboarding-page')).toHaveCount(0);
    await expect(banner).toBeHidden();
  });
}

test('who takes consent back has what confirms it in sight on every screen', async ({ page }) => {
  // Runs before the page's own scripts: the introduction counts as seen and a consent is already
  // given, which leaves something to withdraw.
  await page.addInitScript(() => {
    localStorage.setItem('app:init', 'true');
    localStorage.setItem('demo:consent', '{"C0004":1}');
  });
  await page.goto('/#user');
  const openChoice = async () => {
    await page.getByRole('button', { name: 'Centro preferenze cookie' }).tap();
    await page.getByRole('button', { name: 'Personalizza' }).tap();
    await page.getByRole('button', { name: 'Cookie pubblicitari' }).tap();
  };
  await openChoice();
  const choice = page.getByRole('radiogroup', { name: 'Cookie pubblicitari' });
  await choice.getByText('Non acconsento').tap();
  const confirm = page.getByRole('button', { name: 'Conferma le mie scelte' });
  const acceptAll = page.getByRole('button', { name: 'Accetta tutti' }).last(); // the banner has one too
  // The page stays open while the window changes from a tablet to a phone on its side and then to
  // a small upright one. A ratio of 1 demands the whole button in view, not just an edge.
  for (const [width, height] of [
    [1024, 768],
    [844, 390],
    [320, 568],
  ] as const) {
    await page.setViewportSize({ width, height });
    await expect(confirm).toBeInViewport({ ratio: 1 });
    await expect(acceptAll).toBeInViewport({ ratio: 1 });
  }
  await confirm.tap();
  // Opens the page again to read the choice from what was saved.
  await openChoice();
  await expect(choice.getByRole('radio', { name: 'Non acconsento' })).toBeChecked();
});
