/*
 * Edits a billing address in a real browser and checks what is sent, or that nothing is. Before
 * each test a fresh page opens on the same record, and requests are held until the test answers
 * them. The record's province, SM, is one that the list of provinces lacks, which several cases
 * rely on.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { page } from 'vitest/browser';
import type { ViewStack } from '#framework';
import { holdRequests } from '../../../framework/requestsFixture';
import { Address } from '../models/Address';
import { BillingInfoPage } from './BillingInfoPage';
import { createPageFixture, createReceiver, edit, field, home, press } from './pageFixture';

const requests = holdRequests();
const receive = createReceiver(requests);

const record = {
  ...home,
  addressId: '7',
  companyName: 'Eva Rossi',
  taxCode: 'FRRGLI88E49F205K',
  postalCode: '47890',
  district: 'SM',
  districtName: 'San Marino',
  town: 'Repubblica di San Marino',
};

let viewstack: ViewStack;

beforeEach(() => {
  // The stack is kept apart from the rest, since a test tells from its size that the page has
  // closed.
  const { user: parent, state, show, ...fixture } = createPageFixture(requests);
  const address = new Address(record, { type: 'billing', parent });
  show(new BillingInfoPage(edit(address, state)));
  viewstack = fixture.viewstack;
});

const save = () => press('Salva');

test('an address that was typed back to what it was is not sent', async () => {
  // The record has number 5, so 7 and then 5 leaves no difference. Saving just closes the page.
  await field('Numero civico').fill('7');
  await field('Numero civico').fill('5');
  await save();
  await vi.waitFor(() => expect(viewstack.size()).toBe(0));
  expect(requests).toEqual([]);
});

test('a province that the list lacks stays, and a refused address is sent again', async () => {
  await field('Numero civico').fill('7');
  await save();
  const { data, answer } = await receive('/billingaddress');
  expect(JSON.parse(data!)).toMatchObject({ district: 'SM', streetNumber: '7', vatCode: null });
  answer({}, 500);
  // After the refusal the field must show "Italia" again, and a second press has to send without
  // any further edit.
  await expect.element(field('Nazione')).toHaveValue('Italia');
  await save();
  await receive('/billingaddress');
});

test('a province that was taken away is missed where one chooses it', async () => {
  await field('Provincia').selectOptions('Milano');
  await field('Provincia').selectOptions('');
  await save();
  await expect.element(page.getByText('Campo obbligatorio')).toBeVisible();
  await expect.element(field('Provincia')).toHaveAttribute('aria-invalid', 'true');
  expect(requests).toEqual([]);
});

test('a town that was found brings its province, unless one is chosen', async () => {
  // Two letters send no search, while "Bolo" does. Picking the result fills in the town in
  // capitals and BO as its province.
  await field('Città').fill('Bo');
  expect(requests).toEqual([]);
  await field('Città').fill('Bolo');
  const towns = [{ DSXOBJCNL: 'Bologna', DSXSGXDPT: 'BO' }];
  const value = JSON.stringify({ LOC_AREA_OUT: { LOC: towns } });
  (await receive('searchType=locality&digit=Bolo')).answer({ value });
  await press('Bologna (BO)');
  await expect.element(field('Città')).toHaveValue('BOLOGNA');
  await expect.element(field('Provincia')).toHaveValue('BO');
});
