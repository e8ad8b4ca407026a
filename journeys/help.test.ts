/*
 * Follows one visitor from the returns page back to the menu and into a chat with the shop, on a
 * page whose clock is fixed in advance.
 */
import { expect, test } from './test.ts';

test('a visitor reads how to return a product, and asks the agent in the chat', async ({
  page,
}) => {
  const button = (name: string) =>
    page.getByRole('button', { name, exact: true }).filter({ visible: true });
  const field = (label: string) => page.getByLabel(label, { exact: true });

  // Between the hours of the chat.
  await page.clock.install({ time: '2027-03-10T11:00:00+01:00' });
  // The clock has to be installed by now, or scripts that read the time while loading would see
  // the real one.
  await page.goto('/?platform=ios#user/informations');
  await button('Reso e diritto di recesso').tap();
  await expect(page.getByText('Hai cambiato idea?')).toBeVisible();
  await button('Torna indietro').last().tap();

  await button('Supporto via chat').tap();
  await button('Accetto').tap();
  await field('Nome').fill('Anna');
  await field('Cognome').fill('Verdi');
  await field('Email').fill('anna@example.com');
  await field('Argomento').selectOption('Informazioni generali');
  await button('Inizia la chat').tap();
  await expect(page.getByText('Ciao Anna')).toBeVisible();
  await field('Messaggio').fill('Come faccio un reso?');
  await button('Invia').tap();
  await expect(page.getByText('il corriere passa da te')).toBeVisible();
  await button('Chiudi').tap();
  await button('Termina').tap();
  // Ending the chat must bring back the button that opened it, so the visitor could start another.
  await expect(button('Supporto via chat')).toBeVisible();
});
