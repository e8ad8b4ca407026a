/*
 * Drives a User through its requests and rules without a server. Requests wait in one queue until
 * a test takes them from the front, looks at them and answers by hand, so the order in which User
 * reads and writes is checked too. Every test starts with an empty queue and a fresh user, but env
 * and context are shared by the whole file, so what one test sets there reaches the later ones.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { AppModel, context, env } from '#framework';
import { type Collections, Configuration } from '#shell';
import { type HeldRequest, holdRequests } from '../../../framework/requestsFixture';
import { Districts } from '../../stores/models/Districts';
import { User } from './User';

const requests = holdRequests();
let user: User;

env.API_URL = 'https://api.example';
context.configuration = new Configuration();
// Only the districts are filled in; they let the code 'mi' of the first test become 'Milano'.
context.collections = {
  districts: new Districts([{ code: 'MI', description: 'Milano' }]),
} as Collections;

beforeEach(() => {
  // Emptied in place, because held requests arrive in this very array; a leftover would be taken
  // for the first request of the next test.
  requests.length = 0;
  user = new User({ uid: 'eva@example.com' });
});

/** The end of the address, as "GET profile". */
const describe = ({ method, url }: HeldRequest) => `${method} ${url.split('/').at(-1)}`;

/** Waits for the next request. */
const next = () => vi.waitUntil(() => requests.shift());

test('the record of the server becomes a profile', () => {
  const phone = '+39 333 1234567'; // as somebody has written it when they signed up
  const record = { district: 'mi', town: 'null', profilePicture: '/pictures/eva', phone };
  user.set(user.parse(record as object));
  expect(user.attributes).toMatchObject({
    phone: '3331234567',
    districtName: 'Milano',
    town: null,
    profilePicture: 'https://api.example/pictures/eva',
  });
  // This time the picture address is already whole, and parse must not put the server before it
  // again.
  user.set(user.parse({ ...user.attributes, districtName: 'Monza' }));
  expect(user.attributes).toMatchObject({
    districtName: 'Monza',
    profilePicture: 'https://api.example/pictures/eva',
  });
});

test.each([
  [true, 'error'],
  [false, 'success'],
])('waiting for all: %s. Then a failed list of coupons is an %s', async (waitForAll, outcome) => {
  const ended = new Promise(resolve => {
    user.fetch({
      waitForAll,
      success: () => resolve(['success']),
      error: (_user, failure) => resolve(['error', failure.status]),
    });
  });
  const profile = await next();
  expect(describe(profile)).toBe('GET profile');
  profile.answer({ firstName: 'Eva' });
  const preferences = await next();
  expect(describe(preferences)).toBe('GET getmobileappinfo');
  preferences.answer({ info: '{"cartCode":"7"}' });
  const consents = await next();
  expect(describe(consents)).toBe('GET update-privacy');
  consents.answer({ flagProfilationFlag: true });
  const searches = await next();
  expect(describe(searches)).toBe('GET savedsearches');
  searches.answer({ savedSearches: [{ id: '1', title: 'TV' }] });
  const coupons = await next();
  expect(describe(coupons)).toBe('GET onetimecoupons');
  // With waitForAll the rejection ends the loop in fetchParts, so the loyalty card is not read and
  // error gets the 500; without it the failure is swallowed and success is called.
  coupons.answer('', 500);
  expect(await ended).toEqual(outcome === 'error' ? ['error', 500] : ['success']);
  expect([user.get('firstName'), user.getPreference('cartCode')]).toEqual(['Eva', '7']);
  expect(user.hasSavedSearches()).toBe(true);
});

/**
 * At most 19 months ago whenever the tests run: too young for a shopper, but fine for a child.
 */
const lastYear = `${new Date().getFullYear() - 1}-05-31`;

const complete = {
  firstName: 'Eva',
  lastName: 'Neri',
  taxCode: 'RSSMRA85T10A562S',
  phone: '0212345678',
  town: 'Milano',
  districtName: 'Milano',
  streetName: 'Via Torino',
  streetNumber: '1',
  postalCode: '20123',
};

// Errors come in the order of the rows in checkProfile. The phone has separate rows for length and
// digits, so '12ab' is listed twice. '+39 333 1234567' fails as well, since only parse takes the
// prefix off, not set.
test.each<[object, string[]]>([
  [{ numberOfFamilyMembers: 0, childTwoGender: '' }, []],
  [{ phone: '12ab' }, ['phone', 'phone']],
  [{ phone: '+39 333 1234567' }, ['phone', 'phone']],
  [{ taxCode: 'RSSMRA85T10A562' }, ['taxCode']],
  [{ town: '', postalCode: '2012' }, ['town', 'postalCode']],
  [{ birthDate: lastYear, childOneBirthDate: lastYear }, ['birthDate']],
  [
    { childOneGender: 'X', childOneBirthDate: '2019-02-30' },
    ['childOneGender', 'childOneBirthDate'],
  ],
])('with %j the profile has errors at %j', (changes, expected) => {
  // Setting does not validate; isValid runs the checks and leaves the result in validationError,
  // which is null when nothing is wrong.
  user.set({ ...complete, ...changes });
  user.isValid();
  const errors: { field: string }[] = user.validationError ?? [];
  expect(errors.map(({ field }) => field)).toEqual(expected);
});

test('with digital receipts nobody needs a tax code', () => {
  context.configuration.set({ digitalReceiptEnabled: true });
  user.set({ ...complete, taxCode: null });
  expect(user.isValid()).toBe(true);
  context.configuration.set({ digitalReceiptEnabled: false });
});

test('preferences are saved over those that another device has written meanwhile', async () => {
  user.preference.set({ cartCode: 'old' });
  const saved = vi.fn();
  user.setPreference({ favouriteStoreId: '99' }, saved);
  user.setPreference({ cartCode: null });
  expect(user.preference.attributes).toMatchObject({ favouriteStoreId: '99', cartCode: undefined });

  (await next()).answer({ info: '{"cartCode":"new","favouriteStoreId":"1"}' });
  const first = JSON.parse((await next().then(answerAsSent)).data!);
  // The stored store '1' gives way to '99'. The stored cartCode 'new' is missing from this first
  // write already, because both changes were made before the read was answered.
  expect(first).toEqual({ favouriteStoreId: '99', info: '{"favouriteStoreId":"99"}' });
  // The second save reads again before it writes, so it gets what the first has stored.
  (await next()).answer({ info: first.info });
  await next().then(answerAsSent);
  await vi.waitFor(() => expect(saved).toHaveBeenCalledWith(null, user.preference));
});

function answerAsSent(request: HeldRequest) {
  request.answer({ info: JSON.parse(request.data!).info });
  return request;
}

test('without knowing the stored preferences none is saved', async () => {
  const saved = vi.fn();
  user.saveFavouriteStoreId('99', saved);
  (await next()).answer('', 500);
  await vi.waitFor(() =>
    expect(saved).toHaveBeenCalledWith(expect.objectContaining({ status: 500 })),
  );
  // After the failed read nothing may be written, as that could overwrite unknown preferences; the
  // choice still holds on the device.
  expect(requests).toEqual([]);
  expect(user.getFavouriteStoreId()).toBe('99');
});

test('a product goes on the wish list and off again', async () => {
  user.wishList.add({ productCode: '1' });
  const toggle = (product?: AppModel) =>
    new Promise(resolve => {
      user.toggleProductToWishlist(product, (error, action) => resolve(action ?? String(error)));
      // The request is already in the queue when the toggle returns. A product without a code
      // sends none, hence the optional call.
      requests.shift()?.answer({});
    });
  const product = new AppModel({ code: '2' });
  expect(await toggle(product)).toBe('add');
  expect(user.wishList.pluck('productCode')).toEqual(['2', '1']);
  expect(await toggle(product)).toBe('remove');
  expect(user.wishList.pluck('productCode')).toEqual(['1']);
  expect(await toggle(new AppModel())).toBe('Error: Prodotto non trovato');
});

test.each([
  ['sara@zelvaro.example', 'zelvaro.example', true],
  ['eva@zelvaro.example.net', 'zelvaro.example', false],
  ['eva@notzelvaro.example', 'zelvaro.example', false],
  ['eva@example.com', '', false],
])('%s works for %j: %s', (uid, staffEmailDomain, expected) => {
  env.staffEmailDomain = staffEmailDomain;
  expect(new User({ uid }).isZelvaroUser()).toBe(expected);
});
