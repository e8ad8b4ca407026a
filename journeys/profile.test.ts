import { expect, test } from '@playwright/test';
import { button, createAddress, field, signIn } from './shopper.ts';

test('a new shopper adds a picture, completes the data and decides about each consent', async ({
  page,
}, { retry }) => {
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
  // Nobody else may have the code: not even who tried before.
  const code = ['RSSMRA85T10A562S', 'RSSMRA85T11A562R', 'RSSMRA85T12A562W'][retry]!;
  await field(page, 'Codice fiscale').fill(code);
  await field(page, 'Città').fill('Sant’Angelo Lodigiano');
  await field(page, 'Provincia').selectOption('Lodi');
  await field(page, 'Indirizzo').fill('Via Volta');
  await button(page, 'Salva').tap();
  await expect(field(page, 'CAP')).toHaveAccessibleDescription('Il CAP deve essere specificato!');
  await field(page, 'Numero civico').fill('12');
  await field(page, 'CAP').fill('26866');
  await page.waitForTimeout(500); // the bar takes a quicker tap for a nervous one
  await button(page, 'Salva').tap();
  await expect(page.getByText('I tuoi dati sono stati salvati')).toBeVisible();

  await button(page, 'Gestisci la tua privacy').tap();
  await expect(page.getByRole('radio')).toHaveCount(16);
  await expect(page.getByRole('radio', { checked: true })).toHaveCount(0);
  for (const refusal of await page.getByText('Non acconsento', { exact: true }).all()) {
    await refusal.tap();
  }
  await button(page, 'Salva').tap();
  await expect(page.getByText('Aggiornamento della privacy avvenuto con successo')).toBeVisible();
  await button(page, 'Gestisci la tua privacy').tap();
  await expect(page.getByRole('radio', { name: 'Non acconsento', checked: true })).toHaveCount(8);
});
