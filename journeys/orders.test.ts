/*
 * Follows one order from purchase through a partial cancellation to a return with pictures. The
 * order itself is placed through the shop's web service, with the access key that the app uses,
 * and the rest happens on the screen. The order code ties the two together: it picks the row in
 * the list and tells the demo shop which order to age.
 */
import { button, createAddress, signIn } from './shopper.ts';
import { expect, type Page, test } from './test.ts';

const commerce = '/b2ccommercews/v2/zel';

/** Signs in, and answers the key to the shopper's data. */
async function openProfile(page: Page, shopper: string) {
  // Starts listening before the sign-in, since a request sent in the meantime would be missed. The
  // pattern demands the key in the address, so reading it below cannot give null.
  const request = page.waitForRequest(/\/users\/giulia.*access_token=/);
  await signIn(page, shopper);
  await expect(page.getByRole('heading', { name: 'Giulia' })).toBeVisible();
  return new URL((await request).url()).searchParams.get('access_token')!;
}

/** Orders what lies in the shopper's cart, to be collected and paid in a store. */
async function placeOrder(page: Page, access_token: string) {
  // Each call must succeed before the next, so a failure shows at the step that caused it and not
  // as a missing order code.
  const post = async (path: string, data: object) => {
    const address = `${commerce}/users/current/carts/10000000/${path}`;
    const response = await page.request.post(address, { params: { access_token }, data });
    expect(response.ok()).toBe(true);
    return response.json();
  };
  // Delivery mode and store go first, because the order is made from what the cart holds at that
  // moment.
  await post('changeDeliveryMode', { type: 'store' });
  await post('setstore', { store: '558' });
  const form = { condition: true, paymentModeCode: 'PagamentoCassa' };
  const { orderCode } = await post('checkout/placeorder', form);
  return orderCode as string;
}

test('a shopper orders, cancels a parcel, and sends back what came broken', async ({ page }) => {
  const shopper = createAddress('giulia');
  const code = await placeOrder(page, await openProfile(page, shopper));
  // A locator searches anew at each use, so this one still finds the row after the list has been
  // left and opened again.
  const order = page.locator('.orders-list-item').filter({ hasText: code });
  await button(page, 'I miei ordini').tap();
  await order.getByText('In attesa di conferma').tap();
  await button(page, 'Annulla').tap();
  await page.getByText('Annulla prodotto').first().tap();
  await page.getByLabel('Motivo della richiesta').nth(1).selectOption('Ho cambiato idea');
  await button(page, 'Procedi').tap();
  await expect(page.getByText('La richiesta di annullamento è stata presa')).toBeVisible();

  // Ten days later the other one has been collected.
  await page.request.post('/demo/orders', { data: { shopper, code, hours: 250 } });
  await button(page, 'I miei ordini').tap();
  await expect(order).toContainText('Ritirato');
  await order.getByRole('button', { name: 'Restituisci' }).tap();
  await expect(page.getByText('Prodotto annullato')).toBeVisible();
  // A tap fails when several elements match. With one product cancelled, just one may still be
  // offered for return.
  await page.getByText('Restituisci prodotto').tap();
  await page
    .getByLabel('Motivo della richiesta')
    .selectOption('Il prodotto è arrivato danneggiato');
  await button(page, 'Procedi').tap();
  await page.getByText('Reso con sostituzione stesso prodotto').tap();
  await page
    .getByLabel('Scegli la modalità di ritiro merce')
    .selectOption('Lo spedisco da un ufficio postale');
  await button(page, 'Continua').tap();

  await page.getByLabel('Descrizione').fill('Il disco è graffiato');
  // Any valid PNG will do as the picture of the damage, and this one needs no file on disk.
  const buffer = await page.screenshot();
  // The button has another name once a file is attached, so each round has its own pair of names.
  for (const [action, source] of [
    ['Scegli file', 'Scatta una foto'],
    ['Allega un altro file', 'Scegli un file'],
  ] as const) {
    await button(page, action).tap();
    // The wait begins together with the tap, as the chooser may open before the tap has returned.
    const [chooser] = await Promise.all([
      page.waitForEvent('filechooser'),
      button(page, source).tap(),
    ]);
    await chooser.setFiles({ name: 'graffio.png', mimeType: 'image/png', buffer });
  }
  await expect(button(page, 'Elimina file')).toHaveCount(2);
  await button(page, 'Invia').tap();
  await expect(page.getByText('Abbiamo ricevuto la tua richiesta di reso')).toBeVisible();
  await button(page, 'I miei ordini').tap();
  await expect(order).toContainText('Reso');
});
