/*
 * Drives sign-in through other networks as a shopper would: the app's own buttons are found on the
 * page, while the network's form is reached through the iframe of the in-app browser. The tests
 * open the sign-in screen, ask for a network, then agree under one of the names it offers. That
 * name decides the outcome: let in, turned away as too young, or asked for a date of birth.
 */
import { expect, type Page, test } from './test.ts';

async function openSignIn(page: Page) {
  await page.goto('/?platform=ios#user');
  await page.getByRole('button', { name: 'ACCEDI' }).tap();
}

const ask = (page: Page, network: string) =>
  page.getByRole('button', { name: `Accedi con ${network}` }).tap();

/** The page of the network. */
const frame = (page: Page) => page.frameLocator('.in-app-browser iframe');

async function agreeAs(page: Page, name: string) {
  await frame(page).getByLabel(name).check();
  await frame(page).getByRole('button', { name: 'Acconsento' }).click();
}

for (const network of ['Facebook', 'Google', 'PayPal', 'Apple']) {
  test(`${network} asks again after a refusal, and lets a shopper in who has an account`, async ({
    page,
  }) => {
    await openSignIn(page);
    await ask(page, network);
    await frame(page).getByRole('button', { name: 'Rifiuto' }).click();
    await ask(page, network);
    // Waits until the network's form is there again, so that "Annulla", which belongs to the app
    // and not to the iframe, gives up a sign-in that is really under way.
    await frame(page).getByRole('button', { name: 'Acconsento' }).waitFor();
    await page.getByRole('button', { name: 'Annulla' }).tap();
    await ask(page, network);
    await agreeAs(page, 'Giulia');
    await expect(page.getByRole('heading', { name: 'Giulia' })).toBeVisible();
  });
}

test('who is too young stays outside, and a new shopper tells the date of birth', async ({
  page,
}) => {
  await openSignIn(page);
  await ask(page, 'Google');
  await agreeAs(page, 'Pietro');
  await expect(page.getByText('È necessario avere almeno 16 anni')).toBeVisible();
  await page.getByRole('button', { name: 'Torna indietro' }).tap();

  await ask(page, 'PayPal');
  await agreeAs(page, 'Dario');
  await page.getByLabel('Data di nascita').fill('1990-05-31');
  // A name given as text also matches longer names, and a tap on several matches is an error,
  // hence the last one.
  await page.getByRole('button', { name: 'Registrati' }).last().tap();
  await expect(page.getByRole('heading', { name: 'Dario', exact: true })).toBeVisible();
});
