/*
 * Drives the shipping-address page in a browser while the test holds its requests and decides each
 * answer. `open` shows the page for a complete address, the test types and saves, then answers the
 * check at '/egon/normalize' and, where that lets the address through, the save at
 * '/shippingaddress'. What the form shows and what the record holds are checked apart, because
 * after a refusal they differ.
 */
import { expect, test, vi } from 'vitest';
import { page } from 'vitest/browser';
import { holdRequests } from '../../../framework/requestsFixture';
import { Address, type AddressAttributes } from '../models/Address';
import { createPageFixture, createReceiver, edit, field, home, press } from './pageFixture';
import { ShipmentInfoPage } from './ShipmentInfoPage';

const requests = holdRequests();
const receive = createReceiver(requests);

function open(changes: Partial<AddressAttributes> = {}) {
  const { user: parent, state, viewstack, show } = createPageFixture(requests);
  const record = { ...home, addressId: '7', ...changes };
  const address = new Address(record, { type: 'shipping', parent });
  show(new ShipmentInfoPage(edit(address, state)));
  return { address, viewstack };
}

const save = () => press('Salva');

test('what was typed outlives a refusal, and is sent again', async () => {
  const { address, viewstack } = open();
  await field('Numero civico').fill('7');
  await save();
  (await receive('/egon/normalize')).answer({ status: 'OK' });
  const errors = [{ subject: 'phone', message: 'Numero non attivo' }];
  (await receive('/shippingaddress')).answer({ errors }, 400);
  await expect.element(page.getByText('Numero non attivo')).toBeVisible();
  await expect.element(field('Numero civico')).toHaveValue('7');
  // `onSave` has set the record to '7' before asking, so the refusal must bring '5' back while the
  // field keeps '7'.
  expect(address.get('streetNumber')).toBe('5');

  await save();
  (await receive('/egon/normalize')).answer({ status: 'OK' });
  const { data, answer } = await receive('/shippingaddress');
  // `countryIso` comes from `onSave`, not from a field.
  expect(JSON.parse(data!)).toMatchObject({ addressId: '7', streetNumber: '7', countryIso: 'it' });
  answer({});
  await vi.waitFor(() => expect(viewstack.size()).toBe(0));
  expect(address.get('streetNumber')).toBe('7');
});

test('a refused address begins anew, and nothing else', async () => {
  open();
  await field('Nome').fill('Ada');
  await save();
  (await receive('/egon/normalize')).answer({ status: 'KO', blocker: true });
  await press('modifica i dati evidenziati');
  await expect.element(field('Indirizzo')).toHaveValue('');
  await expect.element(field('Nome')).toHaveValue('Ada');
  // A blocked check must not lead on to a save.
  expect(requests).toEqual([]);
});

test('who stands by the number is asked again only about another place', async () => {
  const { address } = open({ warnings: [{}] });
  await field('Presso').fill('Neri');
  await press('Civico errato');
  await press('Ignora');
  // "Ignora" saves straight away, without a check before it.
  (await receive('/shippingaddress')).answer({});
  await vi.waitFor(() => expect(address.get('warnings')).toBeUndefined());
  await expect.element(field('Presso')).toHaveValue('Neri');

  // "Presso" isn't part of the compared place, so this save skips the check too.
  await save();
  (await receive('/shippingaddress')).answer({}, 500);
  await field('Indirizzo').fill('Via Verdi');
  await receive('/egon/autocomplete');
  // The street is part of it: the check is back.
  await save();
  await receive('/egon/normalize');
});
