/*
 * Picks three products in a list, compares them in a table, then removes them until the comparison
 * closes by itself. The bar in the list and the table show the same choice, so a removal in one
 * has to show in the other.
 */
import { expect, test } from './test.ts';

test('choose products in a list, see what they differ in, and keep the best', async ({ page }) => {
  await page.goto('/?platform=ios#productlist/C2101');
  // A locator is looked up anew at each use. A chosen product's button no longer has this name, so
  // first() moves on to the next product not yet chosen.
  const choose = page.getByRole('button', { name: 'compara prodotto non selezionato' });
  const bar = page.locator('.compare-bar');
  await choose.first().tap();
  await expect(bar).toHaveText(/Seleziona ancora 1 prodotto/);
  await choose.first().tap();
  await expect(bar).toHaveText(/Confronta 2 prodotti/);
  await choose.first().tap();
  await bar.getByRole('button', { name: 'Confronta 3 prodotti' }).tap();

  const table = page.getByRole('dialog', { name: 'Confronto' }).getByRole('table');
  const brands = table.getByRole('row', { name: /^Marca/ });
  await expect(brands.getByRole('cell')).toHaveCount(3);
  // These products share the value, so the row must vanish when only differences are shown, while
  // the brands stay.
  const same = table.getByRole('row', { name: /^Tipo di display LED/ });
  await expect(same).toBeVisible();
  await page.getByRole('switch', { name: 'Solo differenze' }).tap();
  await expect(same).toBeHidden();
  await expect(brands).toBeVisible();

  // One alone can't be compared.
  const remove = table.getByRole('button', { name: 'Rimuovi dal confronto' });
  await remove.first().tap();
  await expect(brands.getByRole('cell')).toHaveCount(2);
  // The count goes from three to two to one; at one the dialog closes, and the bar asks for one
  // more product.
  await remove.first().tap();
  await expect(page.getByRole('dialog')).toHaveCount(0);
  await expect(bar).toHaveText(/Seleziona ancora 1 prodotto/);
  await bar.getByRole('button', { name: 'Chiudi comparazione' }).tap();
  await expect(bar).toBeHidden();
  await expect(page.getByRole('button', { name: /compara prodotto selezionato/ })).toHaveCount(0);
});
