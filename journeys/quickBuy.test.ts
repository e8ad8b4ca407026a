/*
 * Buys without an account in two ways: the whole cart by PayPal, and a single product by the
 * wallet. Each payment is first broken off and then repeated, to show that a cancelled attempt
 * leaves the way open for another. The account comes into being or is signed in to during the
 * purchase, and the count in the tab bar tells what became of the cart.
 */
import { badge, button, createAddress, createTaxCode, openProduct } from './shopper.ts';
import { expect, type Page, test } from './test.ts';

const receipt = (page: Page) => page.getByRole('dialog', { name: 'Riepilogo ordine' });

async function fillCart(page: Page) {
  await openProduct(page, 'LUD530133');
  await button(page, 'Aggiungi al carrello').first().tap();
  // The count shows that the product has arrived; leaving the page earlier could cut the request
  // off.
  await expect(badge(page)).toHaveText('1');
}

test('a guest buys the cart by PayPal, and signs in only then', async ({ page }) => {
  const confirmation = page.getByRole('dialog', { name: 'Conferma i tuoi dati' });
  // Stops at the dialog that asks for the shopper's data, so the caller decides whether to close
  // or to complete it. The street must arrive there without the house number: "Via Torino 21
  // Milano" gives "Via Torino".
  const payByPayPal = async () => {
    await button(page, 'Cassa veloce PayPal').tap();
    await button(page, 'Continua').tap();
    // The payment page sits in a frame, which locators of the page itself do not enter.
    const provider = page.frameLocator('.in-app-browser iframe');
    await expect(provider.getByRole('radio', { name: 'Via Torino 21 Milano' })).toBeChecked();
    await provider.getByRole('button', { name: /^Paga/ }).tap();
    await expect(confirmation.getByLabel('Indirizzo').first()).toHaveValue('Via Torino');
  };

  await fillCart(page);
  await button(page, 'Vai al carrello').tap();
  await payByPayPal();
  await button(page, 'Chiudi').last().tap();
  await expect(page.getByText('Pagamento annullato')).toBeVisible();
  // Payment was approved but the order was not confirmed, so the product is still in the cart.
  await expect(badge(page)).toHaveText('1');

  await payByPayPal();
  const field = (name: RegExp) => confirmation.getByRole('textbox', { name });
  await field(/^Codice fiscale/).fill('MRTLCU95S23F205Z');
  await field(/^E-mail/)
    .last()
    .fill(createAddress('luca'));
  await field(/^Password/).fill('Prova-1234');
  await confirmation.getByRole('checkbox', { name: 'Acconsento' }).check();
  await confirmation.getByRole('button', { name: 'Continua' }).tap();
  await expect(receipt(page).getByText('Il tuo ordine è confermato')).toBeVisible();
  await expect(receipt(page).getByText('Luca Moretti').first()).toBeVisible();
  await expect(badge(page)).toHaveText('0');
});

test('a guest buys a product by the wallet, and has an account and the cart afterwards', async ({
  page,
}) => {
  const sheet = page.getByRole('dialog', { name: 'Portafoglio di prova' });
  const buy = button(page, 'Acquista con Apple Pay');

  await fillCart(page);
  // The first product stays in the cart while this second one is bought directly.
  await openProduct(page, 'NUB210154');
  await page.getByLabel('Per usare Apple Pay').fill(createTaxCode());
  await buy.tap();
  await sheet.getByRole('button', { name: 'Annulla' }).tap();
  // The sheet must be gone before the next tap, which it might otherwise cover.
  await expect(sheet).toBeHidden();

  await buy.tap();
  await sheet.getByLabel('E-mail').fill(createAddress('nora'));
  await sheet.getByRole('button', { name: 'Paga' }).tap();
  await button(page, 'Imposta più tardi').tap();
  await expect(receipt(page).getByText('Il tuo ordine è confermato')).toBeVisible();
  await expect(receipt(page).getByText('Nubelo Mira Lite').first()).toBeVisible();
  // Still the first product: the direct purchase has neither bought nor dropped it.
  await expect(badge(page)).toHaveText('1');
});
