/*
 * Takes a signed-in shopper through the wish list and through the loyalty card with its coupon.
 * Both tests begin with `openProfile` under a new address, so lists, cart and card start without
 * the traces of other runs. The steps then build on each other: what is saved or put into the cart
 * early is counted at the end.
 */
import { button, createAddress, field, signIn } from './shopper.ts';
import { expect, type Page, test } from './test.ts';

async function openProfile(page: Page) {
  // The profile button shows that the sign-in is through; moving on earlier could overtake it.
  await signIn(page, createAddress('luca'));
  await expect(button(page, 'MODIFICA PROFILO')).toBeVisible();
}

test('save products from a list, a product and the cart; label one, and buy it', async ({
  page,
}) => {
  await openProfile(page);
  // This address differs from the one `signIn` opened only after the `#`, and for that a browser
  // does not load the document anew.
  await page.goto('/?platform=ios#productlist/C2101');
  await button(page, 'Salva in wishlist').first().tap();
  await expect(button(page, 'Prodotto già salvato in wishlist')).toHaveCount(1);

  await page.goto('/?platform=ios#product/LUD530133');
  // Tied to a name, because the page of an earlier product may still be in the document when the
  // next one opens.
  const product = (name: string) => page.locator('.product-page', { hasText: name });
  await product('Ludovara').getByRole('button', { name: 'Salva in wishlist' }).first().tap();
  await expect(page.getByText(/lista dei desideri/i).first()).toBeVisible();

  await page.goto('/?platform=ios#product/NUB210154');
  await product('Nubelo').getByRole('button', { name: 'Aggiungi al carrello' }).first().tap();
  await button(page, 'Vai al carrello').tap();
  await button(page, 'Salva nella lista dei desideri').tap();
  await button(page, 'Procedi').tap();
  await expect(page.getByText('Il tuo carrello è vuoto')).toBeVisible();

  await page.goto('/?platform=ios#user/wishlist');
  const wishes = page.locator('.wish-list-item').filter({ visible: true });
  // One from the list, one from the product page and one moved out of the cart. The last saved
  // comes first, hence Nubelo.
  await expect(wishes).toHaveCount(3);
  await expect(wishes.first()).toContainText('Nubelo Mira Lite');
  await wishes.first().getByRole('button', { name: 'Aggiungi Label' }).tap();
  const sheet = page.getByRole('dialog', { name: 'Aggiungi Label' });
  await sheet.getByRole('textbox').fill('Per la cucina');
  await sheet.getByRole('button', { name: 'Applica' }).tap();
  await expect(wishes.first().getByText('Per la cucina')).toBeVisible();

  await wishes.first().getByRole('button', { name: 'Aggiungi al carrello' }).tap();
  // Agrees to take the product off the wish list now that it is in the cart: three wishes become
  // two, and the cart counts one.
  await button(page, 'Elimina').tap();
  await expect(wishes).toHaveCount(2);
  await expect(page.locator('.js-tab-bar-toolbar-cart-count')).toHaveText('1');
});

test('ask for a loyalty card, and put the coupon into the cart that comes with it', async ({
  page,
}) => {
  await openProfile(page);
  await page.goto('/?platform=ios#product/NUB210154');
  await button(page, 'Aggiungi al carrello').first().tap();
  await expect(page.locator('.js-tab-bar-toolbar-cart-count')).toHaveText('1');

  await page.goto('/?platform=ios#user/card');
  await button(page, 'Richiedi Zelvaro club').tap();
  // The name comes from the account. Waiting for it keeps the form from being filled before that
  // data is there.
  await expect(field(page, 'Nome')).toHaveValue('Luca');
  await field(page, 'Sesso').selectOption('Maschio');
  await field(page, 'Città').fill('Lodi');
  await field(page, 'Provincia').selectOption('Lodi');
  await field(page, 'Indirizzo').fill('Via Volta');
  await field(page, 'Numero civico').fill('12');
  await field(page, 'CAP').fill('26900');
  // `all()` does not wait but takes what is there, which works because the form is already open.
  // The exact text leaves out the "Non acconsento" choices.
  for (const consent of await page.getByText('Acconsento', { exact: true }).all()) {
    await consent.tap();
  }
  await button(page, 'Richiedi').tap();
  await expect(page.getByText('Luca Moretti')).toBeVisible();

  await page.goto('/?platform=ios#user/promos');
  await page.getByRole('heading', { name: 'Il tuo benvenuto' }).tap();
  await button(page, 'Aggiungi coupon al carrello').tap();
  await expect(button(page, 'Rimuovi il coupon CLUB5')).toBeVisible();
});
