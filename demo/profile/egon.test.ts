/*
 * Sends variations of one good address to the demo's address service and passes each answer to the
 * app's own judge, so that both sides are tested together.
 */
import { expect, test } from 'vitest';
import { judge } from '../../src/features/profile/models/normalizeAddress';
import { visit } from '../testShop';

const place = {
  department: 'Bologna',
  town: 'Bologna',
  street: 'Via Roma',
  civic: '5',
  zip: '40121',
};

// Each row gives a name, what differs from the good address, the expected next step and the
// expected status. '5/A' is read as house 5 with a warning, while '999' is beyond the last house.
test.each([
  ['recognised', {}, 'use', 'NORMALIZED'],
  ['corrected', { street: 'v. roma', town: 'bologna' }, 'use', 'NORMALIZED'],
  ['doubtful for its door', { civic: '5/A' }, 'use', 'NOT_NORMALIZED'],
  ['doubtful for its number', { civic: '999' }, 'use', 'NOT_NORMALIZED'],
  ['one of several', { zip: '40199' }, 'choose', 'NOT_NORMALIZED'],
  ['unknown', { street: 'Via Zeta' }, 'choose', 'NOT_NORMALIZED'],
  ['blocked', { department: 'Milano' }, 'refuse', undefined],
  ['out of order', { street: 'Via Guasta' }, 'use', 'ERROR'],
])('the README has an address that is %s', async (_answer, changes, next, normalizeStatus) => {
  const ask = await visit();
  const response = await ask(
    `/egon/normalize?${new URLSearchParams({ ...place, ...changes })}`,
    {},
  );
  const resp = await response.json();
  // "Via Guasta" gets a 503, which reaches the judge as 'ERROR'.
  const verdict = judge({ status: response.ok ? 'OK' : 'ERROR', resp });
  expect([verdict.next, verdict.changes.normalizeStatus]).toEqual([next, normalizeStatus]);
});
