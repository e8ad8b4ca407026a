/*
 * Pins how consents are read from a server answer and written back, and that a record can't be
 * made without its shopper. The read cases call parse directly, so a flag missing from the answer
 * is missing from the result too.
 */
import { expect, test } from 'vitest';
import { loadConfiguration } from '#shell';
import { User } from '../../account/models/User';
import { Privacy } from './Privacy';

loadConfiguration();
const parent = new User({ uid: 'eva@example.com' });

// A null falls back to the default of its own flag: flagComunicationFlag becomes 'false', the
// others stay null.
test.each([
  ['a boolean', { flagProfilationFlag: true }, { flagProfilationFlag: 'true' }],
  ['a refusal', { flagComunicationFaxFlag: false }, { flagComunicationFaxFlag: 'false' }],
  ['no decision', { flagComunicationFaxFlag: null }, { flagComunicationFaxFlag: null }],
  ['nothing about the rest', { flagComunicationFlag: null }, { flagComunicationFlag: 'false' }],
  [
    'letters by their other name',
    { flagTraditionalMailFlag: true },
    { flagComunicationTraditionalMailFlag: 'true', flagTraditionalMailFlag: 'true' },
  ],
  [
    'a message beside it',
    { messages: [], flagProfilationFlag: true },
    { flagProfilationFlag: 'true' },
  ],
  ['no record at all', null, {}],
])('the server may answer with %s', (_case, answer, consents) => {
  expect(new Privacy({}, { parent }).parse(answer)).toEqual(consents);
});

test('a decision about letters is sent under both names', () => {
  // The two names now disagree, and toJSON lets flagComunicationTraditionalMailFlag overwrite the
  // other, so 'true' gives way to 'false'.
  const privacy = new Privacy({ flagTraditionalMailFlag: 'true' }, { parent });
  privacy.set({ flagComunicationTraditionalMailFlag: 'false' });
  expect(privacy.toJSON()).toMatchObject({ flagTraditionalMailFlag: 'false' });
});

test('a record belongs to a shopper', () => {
  expect(() => new Privacy()).toThrow('Privacy require user model');
});
