import { expect, test } from 'vitest';
import { context, env } from '#framework';
import type { Collections } from '#shell';
import { holdRequests } from '../../../framework/requestsFixture';
import { User } from '../../account/models/User';
import { Districts } from '../../stores/models/Districts';
import { Address, type AddressAttributes, type AddressChecks } from './Address';

const requests = holdRequests();
Object.assign(env, { API_URL: '', API_BASE_SITE: 'b', API_BASE_SITE_VERSION: 'v2' });
context.collections = {
  districts: new Districts([{ code: 'MI', description: 'Milano' }]),
} as Collections;
const user = new User({ uid: 'eva@example.com' });

const place = { town: 'Milano', districtName: 'Milano', streetName: 'Via Roma', streetNumber: '1' };
const complete = {
  shipping: { firstName: 'Eva', lastName: "D'Angelo", phone: '3331234567' },
  billing: { companyName: 'Eva Rossi', taxCode: 'FRRGLI88E49F205K' },
};

const inbox = 'La PEC e/o il Codice destinatario sono obbligatori nel caso si inserisca la P.IVA';
const tooLong = 'Il codice fiscale deve avere necessariamente 16 caratteri';

test.each<
  [
    type: 'shipping' | 'billing',
    change: Partial<AddressAttributes>,
    errors: string[],
    checks?: AddressChecks,
  ]
>([
  ['shipping', {}, []],
  ['shipping', { firstName: '' }, ['firstName: Campo obbligatorio']],
  ['shipping', { lastName: 'R2' }, ['lastName: Il campo contiene caratteri non validi']],
  ['shipping', { phone: '' }, ['phone: Inserire numero valido']],
  ['shipping', { phone: '' }, [], { validatePhone: false }],
  [
    'shipping',
    { phone: '333a' },
    [
      'phone: Il numero di telefono può essere lungo dai 9 ai 14 caratteri',
      'phone: Il numero telefono può contenere solo numeri',
    ],
  ],
  ['shipping', { taxCode: '12345678903' }, [`taxCode: ${tooLong}`], { validateTaxCode: true }],
  ['shipping', { streetNumber: ' 12 / B ' }, []],
  ['shipping', { streetNumber: '12,B' }, ['streetNumber: Formato numero civico non valido!']],
  ['shipping', { streetNumber: '' }, ['streetNumber: Campo obbligatorio']],
  [
    'shipping',
    { streetNumber: '' },
    ['streetNumber: Formato numero civico non valido!'],
    { validateStreetNumber: false },
  ],
  ['shipping', { postalCode: '2012' }, ['postalCode: Lunghezza del campo diversa da 5']],
  ['shipping', { postalCode: '2012a' }, ['postalCode: Il campo deve essere solo numerico']],
  ['billing', {}, []],
  ['billing', { companyName: ' ' }, ['companyName: La ragione sociale deve essere specificata!']],
  ['billing', { taxCode: '123456789012' }, [`taxCode: ${tooLong}`]],
  ['billing', { taxCode: '12345678904' }, ['taxCode: La partita IVA non è valida']],
  [
    'billing',
    { taxCode: '' },
    ['taxCode', 'vatCode'].map(
      field => `${field}: Il codice fiscale o la partita IVA deve essere specificato!`,
    ),
  ],
  ['billing', { vatCode: '12345678903' }, [`emailPec: ${inbox}`, `codDestinatario: ${inbox}`]],
  ['billing', { vatCode: '1234567890123', codDestinatario: 'ABC1234' }, []],
  [
    'billing',
    { vatCode: '1234567890 23', emailPec: 'eva@pec.example' },
    ['vatCode: La partita IVA deve contenere solo caratteri alfanumerici'],
  ],
  ['billing', { codDestinatario: 'ABC' }, ['codDestinatario: Deve essere di 7 caratteri']],
])('a %s address with %j lacks %j', (type, change, expected, checks) => {
  const address = new Address({}, { type, parent: user });
  const record = { ...place, postalCode: '20121', ...complete[type], ...change };
  const errors = address.validate(record, checks) ?? [];
  expect(errors.map(({ field, message }) => `${field}: ${message}`)).toEqual(expected);
});

test('the server knows country and VAT number in its own way', () => {
  const address = new Address(
    { addressId: '7', vatCode: 'ab1' },
    { type: 'billing', parent: user },
  );
  address.save(null, { validate: false });
  address.destroy();
  expect(requests.map(({ method, url }) => `${method} ${url}`)).toEqual([
    'POST /b/v2//users/eva@example.com/billingaddress',
    'POST /b/v2//users/eva@example.com/removeAddress',
  ]);
  expect(JSON.parse(requests[0]!.data!)).toMatchObject({ vatCode: 'AB1', countryIso: 'it' });

  requests[0]!.answer({ addressId: '7', countryIso: 'it' });
  expect(address.get('countryIso')).toBe('Italia');
});

test('two letters are enough to name a province', () => {
  const address = new Address({ district: 'mi' }, { type: 'shipping', parent: user });
  expect(address.get('districtName')).toBe('Milano');
  address.set({ district: 'mi', districtName: 'Monza' });
  expect(address.get('districtName')).toBe('Monza');
});

test('what an iPhone writes passes too', () => {
  const address = new Address({ streetName: 'Via Sant’Anna' }, { type: 'shipping', parent: user });
  expect(address.get('streetName')).toBe("Via Sant'Anna");
});

test('an address is empty as long as nothing would arrive there', () => {
  const company = { ...place, postalCode: '20121', companyName: 'Eva Rossi' };
  const isEmpty = (billingAddress: boolean) =>
    new Address({ ...company, billingAddress }, { parent: user }).isEmpty();
  expect([isEmpty(true), isEmpty(false)]).toEqual([false, true]);
});
