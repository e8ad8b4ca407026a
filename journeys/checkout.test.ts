/*
 * Buys the same kind of cart in several ways and checks the receipt and the emptied cart after
 * each. The ways table holds what differs, the steps of paying and the name on the receipt, while
 * openCheckout and the loop do what is common. Most ways go through the payment provider's page,
 * which sits in a frame and is reached by its own locators. The last test loses the answer to a
 * payment on purpose and expects the app to learn the outcome at its next start.
 */
import { createAddress, sendSignIn } from './shopper.ts';
import { expect, type Page, test } from './test.ts';

// Grants the location and fixes it, so that no permission prompt stops a test and the position is
// the same on any machine.
test.use({
  permissions: ['geolocation'],
  geolocation: { latitude: 45.464, longitude: 9.19 },
});

const choose = (page: Page, name: string) => page.getByRole('radio', { name }).tap();
/**
 * Limited to the checkout, since pages outside it can have buttons of the same name.
 */
const press = (page: Page, name: string) =>
  page.locator('.checkout-page').getByRole('button', { name }).first().tap();

/**
 * The box is checked before going on, so that Continua isn't tapped while the consent is still
 * missing.
 */
async function agreeAndGoOn(page: Page) {
  const conditions = page.getByRole('checkbox', { name: 'condizioni generali' });
  await conditions.tap();
  await expect(conditions).toBeChecked();
  await press(page, 'Continua');
}

/** The payment provider's page. */
const provider = (page: Page) => page.frameLocator('.in-app-browser iframe');
const payThere = (page: Page) => provider(page).getByRole('button', { name: /^Paga/ }).tap();

/**
 * Only a new card and the instalments ask for this step; the saved card and PayPal are done after
 * payThere.
 */
async function confirmByCode(page: Page) {
  await provider(page).getByLabel('Codice').fill('123456');
  await provider(page).getByRole('button', { name: 'Conferma' }).tap();
}

interface Way {
  name: string;
  /** What the receipt calls it. */
  label: string;
  /**
   * Starts on the open checkout and ends with the last tap of the payment; the receipt is left to
   * the caller.
   */
  pay(page: Page): Promise<void>;
}

const ways: Way[] = [
  {
    name: 'a new card',
    label: 'Carta di Credito',
    async pay(page) {
      await choose(page, 'Carta di credito');
      await agreeAndGoOn(page);
      await provider(page).getByText('Carte di prova').tap();
      await provider(page).getByText('5100 0000 2222 3331').tap();
      await provider(page).getByLabel('Salva carta').check();
      await payThere(page);
      await confirmByCode(page);
    },
  },
  {
    name: 'a saved card',
    label: 'Carta di Credito',
    // No method is chosen here: the saved card has to be the one already selected.
    async pay(page) {
      await expect(page.getByRole('radio', { name: 'Visa' })).toBeChecked();
      await agreeAndGoOn(page);
      await provider(page).getByLabel('Codice di sicurezza').fill('123');
      await payThere(page);
    },
  },
  {
    name: 'PayPal',
    label: 'PayPal',
    async pay(page) {
      await choose(page, 'PayPal');
      await agreeAndGoOn(page);
      await payThere(page);
    },
  },
  {
    name: 'instalments',
    label: 'Klarna',
    async pay(page) {
      await choose(page, 'Klarna');
      await agreeAndGoOn(page);
      await payThere(page);
      await confirmByCode(page);
    },
  },
  {
    name: 'the wallet of the phone',
    label: 'Apple Pay',
    // The wallet's button is on the app's own page, not in the provider's frame.
    async pay(page) {
      await choose(page, 'Apple Pay');
      await agreeAndGoOn(page);
      await page.getByRole('button', { name: 'Paga', exact: true }).tap();
    },
  },
  {
    name: 'cash at the desk of a store',
    label: 'Pagamento in negozio',
    // There is nothing to pay now, so this way skips both the conditions and the provider; a store
    // has to be picked before the order can be confirmed.
    async pay(page) {
      await press(page, 'Ritira in negozio');
      await page.getByRole('button', { name: 'Ritira qui' }).first().tap();
      await expect(page.getByRole('button', { name: 'Cambia negozio' })).toBeVisible();
      await press(page, 'Conferma la prenotazione');
    },
  },
];

/**
 * Signs in by way of the address page and only then turns to the cart. Nothing is added here: the
 * cart comes with the account.
 */
async function openCheckout(page: Page) {
  await page.goto('/?platform=ios#user');
  await page.getByRole('button', { name: 'Indirizzi di spedizione' }).tap();
  // Each try needs a cart that nobody has ordered yet.
  await sendSignIn(page, createAddress('giulia'));
  // An address on show proves that the sign-in is complete; going to the cart earlier could find
  // it still a guest's.
  await expect(page.getByRole('article').first()).toBeVisible();

  await page.getByRole('button', { name: 'Carrello' }).tap();
  await page.getByRole('button', { name: 'Vai alla cassa' }).first().tap();
}

for (const { name, label, pay } of ways) {
  test(`an order is paid by ${name}`, async ({ page }) => {
    await openCheckout(page);
    await pay(page);

    const receipt = page.getByRole('dialog', { name: 'Riepilogo ordine' });
    await expect(receipt.getByText('Il tuo ordine è confermato')).toBeVisible();
    await expect(receipt.getByText(label, { exact: true })).toBeVisible();
    await receipt.getByRole('button', { name: 'Continua con i tuoi acquisti' }).first().tap();
    await expect(receipt).toBeHidden();
    await page.getByRole('button', { name: 'Carrello' }).tap();
    // The order must have used up the cart, so that the same goods can't be ordered twice.
    await expect(page.getByText('Il tuo carrello è vuoto')).toBeVisible();
  });
}

test('a payment whose answer got lost is told at the next start', async ({ page }) => {
  await openCheckout(page);
  // fetch lets the request reach the server, so the payment does take place; abort then keeps the
  // answer from the app.
  await page.route('**/ingenico/authorize?*', async route => {
    await route.fetch();
    await route.abort();
  });
  // The app can't find out by asking for the confirmation either, which leaves it to say that it
  // doesn't know.
  await page.route('**/orderConfirmation?*', route => route.abort());
  await ways.find(({ name }) => name === 'a saved card')!.pay(page);
  await expect(page.getByText('non sappiamo ancora se il pagamento è riuscito')).toBeVisible();
  // The routes go before the reload, so that the new start can ask the server and get an answer.
  await page.unrouteAll();
  await page.reload();
  await expect(page.getByText(/Il tuo ordine \d+ è confermato/)).toBeVisible();
});
