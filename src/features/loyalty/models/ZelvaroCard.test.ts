/*
 * Plays the server to a shopper's card: where each operation is sent, how a refusal is settled by
 * reading the card again, which fields are found wrong and what points are worth in euros.
 * Requests gather in one array instead of going out, and a test answers them itself, by index or
 * by taking the first. The array and the user are shared between tests, so both are renewed before
 * each.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { loadConfiguration } from '#shell';
import { holdRequests } from '../../../framework/requestsFixture';
import { User } from '../../account/models/User';
import { ZelvaroCard, type ZelvaroCardAttributes } from './ZelvaroCard';

const requests = holdRequests();
let user: User;

beforeEach(() => {
  loadConfiguration();
  // Emptied in place, as every test reads this same array: `requests[0]` has to be the first
  // request of the current test.
  requests.length = 0;
  user = new User({ uid: 'eva@example.com' });
});

test('a card without a number is asked for, one with a number is linked or let go', () => {
  // The pattern is greedy and cuts up to the last example.com, which ends the user's uid within
  // the address. Only the path that the card adds is left.
  const sent = () => requests.map(({ method, url }) => [method, url.replace(/.*example.com/, '')]);
  const request = {
    birthday: '1990-05-01',
    gender: 'FEMALE',
    city: 'Bari',
    province: 'BA',
  } as const;
  // Without a cardNumber, its id attribute, the card is new to Backbone, so it is checked as a
  // request and saved with "create".
  const card = new ZelvaroCard(
    { ...request, street: 'Via Roma', number: '5', zipcode: '70121' },
    { parent: user },
  );
  card.save();
  new ZelvaroCard({ cardNumber: '7', code: '7' }, { parent: user }).save();
  // Backbone sends a deletion only for a model that has an id, so the cardNumber is needed here
  // though the code isn't.
  new ZelvaroCard({ cardNumber: '7' }, { parent: user }).destroy();
  user.zelvaroCard.fetch();
  expect(sent()).toEqual([
    ['POST', '/request-zelvaro-card'],
    ['POST', '/velmoraCardAssociation/associate'],
    ['POST', '/velmoraCardAssociation/dissociate'],
    ['GET', '/zelvaro-card'],
  ]);
  // Nobody has set flagNewsletter: the false comes from the card's defaults.
  expect(JSON.parse(requests[0]!.data!)).toMatchObject({ city: 'Bari', flagNewsletter: false });
  expect(requests[1]!.data).toBe('{"code":"7"}');
  expect(() => new ZelvaroCard()).toThrow('ZelvaroCard require user model');
});

const complete = {
  birthday: '1990-05-01',
  gender: 'MALE',
  city: 'Bari',
  province: 'BA',
  street: 'Via Roma',
  number: '5',
  zipcode: '70121',
} as const;

// The last two columns are what the server tells of the shopper's card afterwards: first when the
// refused request had worked after all, then when it hadn't.
test.each<[string, Partial<ZelvaroCardAttributes>, 'save' | 'destroy', object, object]>([
  ['asked for', complete, 'save', { cardAssociated: true }, { cardAssociated: false }],
  ['linked', { cardNumber: '7', code: '7' }, 'save', { cardNumber: '7' }, { cardNumber: '8' }],
  ['let go', { cardNumber: '7' }, 'destroy', { cardAssociated: false }, { cardAssociated: true }],
])('a refused card may have been %s before, when only that answer was lost', async (...row) => {
  const [, attributes, operation, done, undone] = row;
  for (const [cardNow, outcome] of [[done, 'success'] as const, [undone, 'error'] as const]) {
    const handlers = { success: vi.fn(), error: vi.fn() };
    const card = new ZelvaroCard(attributes, { parent: user });
    if (operation === 'save') card.save(null, handlers);
    else card.destroy(handlers);
    // The refusal calls no handler yet. It makes the card read itself again, and that second
    // answer decides: for code 7, a card 7 means success, a card 8 an error.
    requests.shift()!.answer({}, 400);
    // The second request is sent only after some asynchronous steps; until then `shift` gives
    // undefined and the wait goes on.
    (await vi.waitUntil(() => requests.shift())).answer(cardNow);
    await vi.waitFor(() => expect(handlers[outcome]).toHaveBeenCalledOnce());
  }
});

test.each<[Partial<ZelvaroCardAttributes>, string[]]>([
  [{}, []],
  [{ phone: '12345678', mobilephone: '' }, ['phone: lungo']],
  [{ phone: '12345678a' }, ['phone: solo numeri']],
  [{ mobilephone: '1234567a' }, ['mobilephone: lungo', 'mobilephone: solo numeri']],
  [{ birthday: '', gender: null }, ['birthday: data', 'gender: sesso']],
  [{ street: 'Via Roma, 5', number: '5/A' }, ['street: speciali', 'number: speciali']],
  [{ city: 'Forlì ~ `', zipcode: '701-1', province: '' }, ['province: provincia', 'zipcode: CAP']],
  [{ familymembers: 'due', gender2: 'X' as never }, ['familymembers: numero', 'gender2: sesso']],
  [{ flagProfilation: null, flagNewsletter: true }, ['flagProfilation: opzione']],
  [{ cardNumber: '', code: '' }, ['code: specificato']],
  [{ cardNumber: '29a', code: '29a' }, ['code: lettere']],
  [{ cardNumber: '29', code: '29' }, []],
])('with %j the card has the errors %j', (changes, expected) => {
  // A row with a cardNumber is checked by its code alone. That holds for the empty string too,
  // since only null or undefined makes a model new.
  const card = new ZelvaroCard({ ...complete, ...changes }, { parent: user });
  const errors = card.validate(card.attributes) ?? [];
  // Compares the order as well, which is that of the checks and not of the row. A field comes
  // twice if two checks fail: 1234567a has neither the right length nor digits only.
  expect(errors.map(({ field }) => field)).toEqual(expected.map(text => text.split(':')[0]));
  for (const [index, { message }] of errors.entries()) {
    expect(message).toContain(expected[index]!.split(': ')[1]);
  }
});

test.each([
  ['city', '  ', 'Il campo è obbligatorio'],
  ['city', "L'Aquila", 'Non sono ammessi caratteri speciali'],
  ['genderspouse', '', 'Il campo è obbligatorio'],
  ['gender2', '', undefined],
  ['profession', '', undefined],
])('left with "%s" at "%s", the form says: %s', (field, value, message) => {
  // Leaving a field is judged by its name: genderspouse has to be filled in, while gender2, for
  // its digit, and profession, which isn't in the pattern, give undefined.
  const errors = user.zelvaroCard.validateSingleField({ [field]: value }, field);
  expect(errors).toEqual(message && [{ field, message }]);
});

test.each([
  [12.5, 12.5],
  ['12.5 EUR', 12.5],
  ['', 0],
  [undefined, 0],
])('points worth %j are worth %d euros', async (value, expected) => {
  const callback = vi.fn();
  // Called without a number, convertPoints asks for the whole balance, here 600.
  user.zelvaroCard.set({ userLoyaltyPoints: 600 });
  user.zelvaroCard.convertPoints(callback);
  expect(requests[0]!.url).toContain('/zelvaro-card/points');
  requests[0]!.answer({ value });
  await vi.waitFor(() => expect(callback).toHaveBeenCalledWith(null, expected));
  // The answer goes to the callback alone; fetching would have set `value` on the card.
  expect(user.zelvaroCard.attributes).not.toHaveProperty('value');
});
