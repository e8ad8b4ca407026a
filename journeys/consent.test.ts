import { expect, type Page, test } from '@playwright/test';

// A phone on which the app has just been installed.
test.use({ storageState: { cookies: [], origins: [] } });

/** The digest by which the trackers would know Giulia, and her name and number. */
const traces = /654bd49998ffa4a1c26d4842450212c9|giulia|C-?1000/i;

/** What has left the app: calls of the phone's services, and measurements. */
async function readSent(page: Page, hits: string[]) {
  const calls = await page.evaluate(() => {
    document.dispatchEvent(new Event('pause')); // whatever waits goes out now
    return new Promise<unknown[][]>(resolve => setTimeout(() => resolve(window._sent!), 500));
  });
  return { calls, text: JSON.stringify(calls) + hits.join('\n') };
}

for (const choice of ['refuses', 'accepts'] as const) {
  test(`a new shopper ${choice} all cookies, signs in and fills the cart`, async ({ page }) => {
    const hits: string[] = [];
    page.on('request', request => {
      if (request.url().endsWith('/collect')) hits.push(request.postData() ?? '');
    });
    await page.goto('/?platform=ios#product/NUB210154');
    const banner = page.getByRole('dialog', { name: 'Cookie Policy' });
    if (choice === 'accepts') await banner.getByRole('button', { name: 'Accetta tutti' }).tap();
    else await banner.getByRole('button', { name: 'Chiudi' }).tap();
    await expect(banner).toBeHidden();

    const slide = (name: string) => page.locator(`.onboarding-page.${name}`);
    for (const name of ['privacy', 'services', 'services2']) {
      await page.getByRole('button', { name: 'Avanti' }).tap();
      await expect(slide(name)).toBeVisible();
      await page.waitForTimeout(700); // the slide comes to rest
    }
    await page.getByRole('button', { name: 'Accedi/Registrati' }).tap();
    await page.getByLabel('E-mail o username').fill('giulia@example.com');
    await page.getByLabel('Password', { exact: false }).first().fill('Prova-1234');
    await page.getByRole('button', { name: 'Accedi', exact: true }).tap();
    await page.getByRole('button', { name: 'Aggiungi al carrello' }).first().tap();
    await expect(page.locator('.js-tab-bar-toolbar-cart-count')).not.toHaveText('0');

    const { calls, text } = await readSent(page, hits);
    const services = new Set(calls.map(([service]) => service));
    expect(text).toContain('add_to_cart');
    expect(hits.join()).toContain('ea=AddToCart');
    if (choice === 'accepts') {
      expect(text).toMatch(traces);
      expect(text).toContain('fb_mobile_add_to_cart');
    } else {
      // Messages about orders need to know whose phone it is.
      const others = calls.filter(([, operation]) => operation !== 'setNamedUser');
      expect(JSON.stringify(others) + hits.join()).not.toMatch(traces);
      expect(text).not.toContain('fb_mobile');
    }
    expect(services).toContain('analytics');

    await page.reload();
    await page.waitForTimeout(3500);
    await expect(page.locator('.onboarding-page')).toHaveCount(0);
    await expect(banner).toBeHidden();
  });
}
