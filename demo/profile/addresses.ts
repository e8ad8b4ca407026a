/*
 * Keeps two lists of addresses for each shopper, one for parcels and one for invoices, and lets
 * them be read, saved and removed. Each change puts a new list into the shopper's book, so
 * books.get has to hand back the same object every time. Changed lists go through keepOneDefault,
 * which leaves exactly one default unless the list is empty. The short paths read that default,
 * while the ones with a type read the whole list.
 */
import { type Context, Hono } from 'hono';
import { paths } from '../../config/paths.ts';
import type { AddressAttributes, AddressType } from '../../src/features/profile/models/Address';
import { fail } from '../errors.ts';
import { say } from '../messages.ts';
import { ShopperMap } from '../ShopperMap.ts';

export type AddressRecord = Partial<AddressAttributes>;

/** The addresses of each shopper, those for parcels and those for invoices. */
const books = new ShopperMap((username): Record<AddressType, AddressRecord[]> => {
  // The addresses named below are constants declared later, so this function must not run before
  // the module has loaded.
  if (username !== 'giulia@example.com') return { shipping: [], billing: [] };
  return { shipping: [home, office], billing: [person, company] };
});

/**
 * The constants that follow spread one another while the module loads, so each must stay below the
 * one it builds on.
 */
const place: AddressRecord = {
  phone: '3331234567',
  streetName: 'Via Torino',
  streetNumber: '21',
  postalCode: '20123',
  town: 'Milano',
  district: 'MI',
  districtName: 'Milano',
  countryIso: 'it',
};

const home: AddressRecord = {
  ...place,
  addressId: '1',
  firstName: 'Giulia',
  lastName: 'Ferretti',
  normalizeStatus: 'NORMALIZED',
  shippingAddress: true,
  defaultAddress: true,
};

/** The street has fewer houses than that. */
const office: AddressRecord = {
  ...home,
  addressId: '3',
  streetName: 'Via Volta',
  streetNumber: '412',
  postalCode: '20900',
  town: 'Monza',
  district: 'MB',
  districtName: 'Monza e della Brianza',
  note: 'Studio Ferretti',
  normalizeStatus: 'NOT_NORMALIZED',
  warnings: [{ field: 'civic' }],
  defaultAddress: false,
};

const person: AddressRecord = {
  ...place,
  addressId: '2',
  companyName: 'Giulia Ferretti',
  taxCode: 'FRRGLI88E49F205K',
  billingAddress: true,
  defaultAddress: true,
};

/**
 * Must switch off the default it takes over from person, or the list would start with two.
 */
const company: AddressRecord = {
  ...person,
  addressId: '4',
  companyName: 'Studio Ferretti',
  taxCode: null,
  vatCode: '12345678903',
  codDestinatario: 'ABC1234',
  streetName: 'Via Volta',
  streetNumber: '12',
  postalCode: '20900',
  town: 'Monza',
  district: 'MB',
  districtName: 'Monza e della Brianza',
  defaultAddress: false,
};

/** Where a shopper gets parcels or invoices, unless told otherwise. */
export function getDefaultAddress(username: string, type: AddressType): AddressRecord {
  // An empty book gives an empty record, not an error.
  return books.get(username)[type].find(address => address.defaultAddress) ?? {};
}

export const addresses = new Hono()
  .get('/shippingaddress', context => sendDefault(context, 'shipping'))
  .get('/billingaddress', context => sendDefault(context, 'billing'))
  .post('/shippingaddress', context => save(context, 'shipping'))
  .post('/billingaddress', context => save(context, 'billing'))
  .get(`/${paths.addresses}/:type{shipping|billing}`, context => {
    // The pattern in the path lets only these two words through, which is what makes the cast
    // hold.
    const type = context.req.param('type') as AddressType;
    return context.json({ addresses: books.get(context.var.shopper)[type] });
  })
  .post(`/${paths.addresses}/:type{shipping|billing}`, context =>
    save(context, context.req.param('type') as AddressType),
  )
  .post('/removeAddress', async context => {
    const { addressId }: AddressRecord = await context.req.json();
    const book = books.get(context.var.shopper);
    // The request names no type, so both lists are searched by id, shipping first.
    const type = (['shipping', 'billing'] as const).find(type => findById(book[type], addressId));
    if (!type) return fail(context, 404, 'UnknownIdentifierError', 'Questo indirizzo non esiste');
    // If the default goes, the first address left takes its place: once Giulia removes '1', '3'
    // becomes the default.
    book[type] = keepOneDefault(book[type].filter(address => address.addressId !== addressId));
    return context.json(say("L'indirizzo è stato cancellato"));
  });

function sendDefault(context: Context, type: AddressType) {
  return context.json(getDefaultAddress(context.var.shopper, type));
}

/** Changes the address with this id, or adds a new one. */
async function save(context: Context, type: AddressType) {
  const record: AddressRecord = await context.req.json();
  const book = books.get(context.var.shopper);
  // An id that isn't in this list counts as new: the address is added under a fresh id, not the
  // one sent.
  const known = findById(book[type], record.addressId);
  const saved: AddressRecord = {
    ...record,
    addressId: known?.addressId ?? crypto.randomUUID(),
    shippingAddress: type === 'shipping',
    billingAddress: type === 'billing',
  };
  const others = book[type].filter(address => address !== known);
  // A changed address keeps its place in the list, which matters because the first one is the
  // fallback default.
  const list = known
    ? book[type].map(address => (address === known ? saved : address))
    : [...others, saved];
  // The very object in the list has to be passed, since keepOneDefault compares by identity.
  book[type] = keepOneDefault(list, record.defaultAddress ? saved : undefined);
  // Read again because keepOneDefault makes copies and may have changed the flag: a shopper's
  // first address becomes the default even if that wasn't asked for.
  const answer = findById(book[type], saved.addressId);
  return context.json({ ...answer, ...say("L'indirizzo è stato salvato") });
}

/**
 * Saved addresses all have an id, so a missing one finds nothing.
 */
function findById(list: AddressRecord[], id?: string) {
  return list.find(({ addressId }) => addressId === id);
}

/** Without another choice it is the one so far, or else the first. */
function keepOneDefault(list: AddressRecord[], chosen?: AddressRecord) {
  const preferred = chosen ?? list.find(address => address.defaultAddress) ?? list[0];
  return list.map(address => ({ ...address, defaultAddress: address === preferred }));
}
