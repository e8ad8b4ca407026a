/*
 * Completes the profile of a new shopper in three parts: picture, personal data and consents. Each
 * part is saved and confirmed before the next begins. The data is first sent incomplete on
 * purpose, and the consents are opened a second time to see what was stored.
 */
import { button, createAddress, createTaxCode, field, signIn } from './shopper.ts';
import { expect, test } from './test.ts';

test('a new shopper adds a picture, completes the data and decides about each consent', async ({
  page,
}) => {
  await signIn(page, createAddress('luca'));
  await expect(page.getByRole('heading', { name: 'Luca' })).toBeVisible();
  const buffer = await page.screenshot();
  await button(page, 'Cambia la tua foto').tap();
  const [chooser] = await Promise.all([
    page.waitForEvent('filechooser'),
    button(page, 'Galleria').tap(),
  ]);
  await chooser.setFiles({ name: 'luca.png', mimeType: 'image/png', buffer });
  await field(page, 'Ingrandisci la foto').fill('2');
  await button(page, 'Usa la foto').tap();
  await expect(page.getByText('La tua foto è stata salvata')).toBeVisible();
  // In the menu and in the tab bar.
  await expect(page.locator('.user-picture img[src*="/shoppers/"]')).toHaveCount(2);

  await button(page, 'MODIFICA PROFILO').tap();
  await button(page, 'Modifica i tuoi dati').tap();
  await expect(field(page, 'Nome')).toHaveValue('Luca');
  // The number has ten random digits and a check digit. For 1234567890, the digits in odd places
  // add up to 25 and the others, doubled and less 9 where above 9, to 22; the sum 47 needs 3 more
  // to reach a full ten, which gives 12345678903.
  await field(page, 'Codice fiscale').fill(createTaxCode());
  await field(page, 'Città').fill('Sant’Angelo Lodigiano');
  await field(page, 'Provincia').selectOption('Lodi');
  await field(page, 'Indirizzo').fill('Via Volta');
  // House number and CAP are still empty, so this attempt must be refused with a message tied to
  // the field.
  await button(page, 'Salva').tap();
  await expect(field(page, 'CAP')).toHaveAccessibleDescription('Il CAP deve essere specificato!');
  await field(page, 'Numero civico').fill('12');
  await field(page, 'CAP').fill('26866');
  await button(page, 'Salva').tap();
  await expect(page.getByText('I tuoi dati sono stati salvati')).toBeVisible();

  await button(page, 'Gestisci la tua privacy').tap();
  // Eight consents with two choices each, none made in advance. The count also waits for the form,
  // which `all()` below would not do.
  await expect(page.getByRole('radio')).toHaveCount(16);
  await expect(page.getByRole('radio', { checked: true })).toHaveCount(0);
  for (const refusal of await page.getByText('Non acconsento', { exact: true }).all()) {
    await refusal.tap();
  }
  await button(page, 'Salva').tap();
  await expect(page.getByText('Aggiornamento della privacy avvenuto con successo')).toBeVisible();
  await button(page, 'Gestisci la tua privacy').tap();
  // Of the sixteen choices, the eight refusals must come back selected.
  await expect(page.getByRole('radio', { name: 'Non acconsento', checked: true })).toHaveCount(8);
});
