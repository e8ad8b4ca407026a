/*
 * Plays a shopper who completes and saves their data in a mounted page while the requests are held
 * back and answered by hand. Before each test the page gets a fresh shopper and a clone of them to
 * edit. The tests then press save, take the held requests in the order the page sends them, and
 * check what was posted or shown. Where the form or the address is refused, an empty queue proves
 * that nothing was sent.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { page } from 'vitest/browser';
import type { ViewStack } from '#framework';
import { type HeldRequest, holdRequests } from '../../../framework/requestsFixture';
import type { User } from '../../account/models/User';
import { FullUserDataPage } from './FullUserDataPage';
import { createPageFixture, createReceiver, field, home, press } from './pageFixture';

const requests = holdRequests();
const receive = createReceiver(requests);

const suggestion = {
  street: 'Via Roma',
  civic: '5',
  zipCode: '40121',
  city: 'Bologna',
  department: 'Bologna',
};

let viewstack: ViewStack;
let shopper: User;

beforeEach(() => {
  const { user, state, show, ...fixture } = createPageFixture(requests, {
    ...home,
    taxCode: 'FRRGLI88E49F205K',
    birthDate: '1988-05-09',
    postalCode: '40199',
  });
  // The form edits the clone, while the page still reads the known invoice inbox from
  // `originalModel`.
  const options = { state, animated: false, originalModel: user, model: user.clone() as User };
  show(new FullUserDataPage(options));
  viewstack = fixture.viewstack;
  shopper = user;
});

const save = () => press('Salva');
const section = () => document.querySelector('section')!;

/** Answers what comes until the page has closed. */
async function answerAll() {
  const answered: HeldRequest[] = [];
  while (viewstack.size() > 0) {
    // The page sends its next request only after the last one is answered, so the queue can be
    // empty for a while. The wait ends with a new request or with the closing of the page, and in
    // the latter case `shift` gives undefined.
    await vi.waitFor(() => expect(requests.length > 0 || viewstack.size() === 0).toBe(true));
    const request = requests.shift();
    if (!request) break;
    answered.push(request);
    request.answer({});
  }
  return answered;
}

test('parcels and invoice go to the corrected home of the shopper', async () => {
  await save();
  (await receive('/egon/normalize')).answer({ status: 'KO', suggestions: [suggestion] });
  await press('40121');
  // Taking a suggestion makes the page check the address again, now with 40121 instead of 40199.
  (await receive('zip=40121')).answer({ status: 'OK' });
  // The reads that follow the saves are answered too, but they are no POST.
  const sent = (await answerAll()).filter(({ method }) => method === 'POST');
  // Leaves the last part of the path: "/a/update-profile?b=1" becomes "update-profile".
  expect(sent.map(({ url }) => url.replace(/.*\/|\?.*/g, ''))).toEqual([
    'update-profile',
    'shippingaddress',
    'billingaddress',
  ]);
  const records = sent.map(({ data }) => JSON.parse(data!));
  expect(records.map(({ postalCode }) => postalCode)).toEqual(['40121', '40121', '40121']);
  expect(records[2].companyName).toBe('Eva Rossi');
});

test.each([
  ['none', {}, { codDestinatario: '0000000' }],
  ['that of the shopper', { emailPec: 'eva@pec.example' }, { emailPec: 'eva@pec.example' }],
])('an invoice to a company goes to its inbox: %s', async (_case, known, expected) => {
  // Set after the clone was made, so the inbox can reach the invoice only through the original
  // shopper.
  shopper.billingAddress.set(known);
  await page.getByLabelText('Fattura ad un indirizzo differente').click();
  const company = { 'Nome e cognome o Ragione Sociale': 'Rossi srl', 'Partita IVA': '12345678903' };
  for (const [label, value] of Object.entries(company)) await field(label).fill(value);
  const place = { Città: 'Bologna', Indirizzo: 'Via Verdi', 'Numero civico': '3', CAP: '40121' };
  // The fields of the home bear the same labels and come first, hence `last`.
  for (const [label, value] of Object.entries(place)) await field(label).last().fill(value);
  await field('Provincia').last().selectOptions('Bologna');
  await save();
  (await receive('/egon/normalize')).answer({ status: 'OK' });
  const invoice = (await answerAll()).find(({ url }) => url.includes('billingaddress'))!;
  expect(JSON.parse(invoice.data!)).toMatchObject({ companyName: 'Rossi srl', ...expected });
});

test('of two places only the one that nobody knows begins anew', async () => {
  await page.getByLabelText('Spedisci ad un indirizzo differente').click();
  const values = ['Ada', 'Neri', '3339876543', '00199', 'Roma', 'Roma', 'Via Verdi', '3'];
  for (const [index, input] of [...section().querySelectorAll('input')].entries()) {
    // Assigning a value fires no input event, so the fields ask for no suggestions that would join
    // the queue.
    input.value = values[index]!;
  }
  await save();
  (await receive('town=Bologna')).answer({ status: 'OK' });
  (await receive('town=Roma')).answer({ status: 'KO' });
  await press('Crea un nuovo indirizzo');
  await vi.waitFor(() => {
    const typed = [...section().querySelectorAll('input')].map(({ value }) => value);
    // Name and phone stay, as only the five fields of the place are emptied.
    expect(typed).toEqual(['Ada', 'Neri', '3339876543', '', '', '', '', '']);
  });
  await expect.element(field('CAP').first()).toHaveValue('40199');
  expect(requests).toEqual([]);
});

test('a number that no address may have is marked where the shopper lives', async () => {
  await field('Numero civico').first().fill('5, interno 2');
  await save();
  const message = page.getByText('Formato numero civico non valido!');
  await expect.element(message).toBeVisible();
  expect(requests).toEqual([]);
});
