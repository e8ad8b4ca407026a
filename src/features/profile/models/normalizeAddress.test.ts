/*
 * Feeds hand-made answers of the address service straight to judge, so no request is sent. Each
 * case pins the next step of the form and the values that the address takes over.
 */
import { expect, test } from 'vitest';
import type { NormalizationResult } from './EgonAddresses';
import { judge } from './normalizeAddress';

const known = {
  city: 'Bologna',
  civic: '5',
  department: 'Bologna',
  departmentSig: 'BO',
  street: 'Via Roma',
  zipCode: '40121',
  egonCodeCity: '7',
  egonCodeCivic: '5',
  egonCodeDepartment: '3',
  egonCodeStreet: '9',
};
/**
 * The code '0' marks a part as unknown. With only the number unknown, a "KO" still leads to 'use';
 * once the street is '0' as well, the shopper has to choose.
 */
const withoutNumber = { ...known, civic: '', egonCodeCivic: '0' };
const suggestion = { street: 'Via Roma', civic: '5', zipCode: '40121', city: 'B', department: 'B' };
const warnings = [{ field: 'civic' }];

// An empty list of suggestions still counts as a list, so a blocker with [] leads to 'choose' and
// only a blocker without any list to 'refuse'. A status that is neither "OK" nor "KO" is handled
// like a failed request.
test.each<[answer: string, result: Partial<NormalizationResult>, next: string, changes: object]>([
  ['the address as it was typed', { status: 'OK' }, 'use', { normalizeStatus: 'NORMALIZED' }],
  [
    'a corrected address',
    { status: 'OK', normalizedAddress: known },
    'use',
    { normalizeStatus: 'NORMALIZED', streetName: 'Via Roma', district: 'BO', egonCodeCity: '7' },
  ],
  [
    'a doubt about the number',
    { status: 'OK', normalizedAddress: known, warnings },
    'use',
    { normalizeStatus: 'NOT_NORMALIZED', streetNumber: '5', warnings },
  ],
  [
    'all but the number',
    { status: 'KO', normalizedAddress: withoutNumber, warnings },
    'use',
    { normalizeStatus: 'NOT_NORMALIZED', egonCodeCivic: '0', warnings },
  ],
  [
    'neither the number nor the street',
    { status: 'KO', normalizedAddress: { ...withoutNumber, egonCodeStreet: '0' } },
    'choose',
    { normalizeStatus: 'NOT_NORMALIZED', town: 'Bologna' },
  ],
  [
    'other addresses',
    { status: 'KO', suggestions: [suggestion] },
    'choose',
    { normalizeStatus: 'NOT_NORMALIZED' },
  ],
  ['nothing', { status: 'KO' }, 'choose', { normalizeStatus: 'NOT_NORMALIZED' }],
  [
    'a refusal with an empty list',
    { status: 'KO', blocker: true, suggestions: [] },
    'choose',
    { normalizeStatus: 'NOT_NORMALIZED' },
  ],
  ['a refusal', { status: 'KO', blocker: true }, 'refuse', {}],
  ['something else', { status: 'WAIT' as 'OK' }, 'use', { normalizeStatus: 'ERROR' }],
])('when the service answers %s', (_answer, result, next, changes) => {
  const verdict = judge({ status: 'OK', resp: result as NormalizationResult });
  // Only the keys named in a case are compared, so the other corrections and the suggestions may
  // differ.
  expect(verdict).toMatchObject({ next, changes });
  // A number that the service doesn't know stays as it was typed.
  expect(verdict.changes.streetNumber).not.toBe('');
});

test('an address stands as it was typed when the service is out of order', () => {
  const resp = { status: 503 } as JQuery.jqXHR;
  // The comparison covers the whole verdict here: nothing but the status changes, so the typed
  // values stay.
  const verdict = { next: 'use', changes: { normalizeStatus: 'ERROR' } };
  expect(judge({ status: 'ERROR', resp })).toEqual(verdict);
});
