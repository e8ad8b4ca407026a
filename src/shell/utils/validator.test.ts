/*
 * Checks the two Italian codes by their check characters, and the field validators by the errors
 * they add to a list.
 */
import { expect, test } from 'vitest';
import {
  type FieldError,
  isTaxCode,
  isVatCode,
  validateAddressFields,
  validateAlfabetic,
} from './validator';

// In the first code each of the eight odd places adds 1 and the even ones 0; the sum 8 stands for
// "I".
test.each([
  ['AAAAAA00A00A000I', true],
  ['AAAAAA00A00A000J', false],
  ['RSSMRA85T10A562S', true],
  ['rssmra85t10a562s', true],
  ['RSSMRA85T10A562', false],
  ['RSSMRA85T10A56-S', false],
  ['', ''],
])('isTaxCode of "%s" is %j', (code, expected) => {
  expect(isTaxCode(code)).toBe(expected);
});

// For 12345678903 the sum is 25 + 22 = 47, so the last digit must be 10 - 7 = 3.
test.each([
  ['00000000000', true],
  ['12345678903', true],
  ['12345678904', false],
  ['1234567890', false],
  ['12345 78903', false],
  ['', ''],
])('isVatCode of "%s" is %j', (code, expected) => {
  expect(isVatCode(code)).toBe(expected);
});

test.each([
  ['an address', validateAddressFields, "Località Sant'Anna 12/b (sc. A)", 'Via Roma, 1'],
  ['an address', validateAddressFields, 'Piazza 4° Novembre\\interno_3|B-2', ''],
  ['an address', validateAddressFields, ' ', undefined],
  ['a name', validateAlfabetic, "D'Angelò", 'Anna2'],
  ['a name', validateAlfabetic, 'Dell’Orto Müller', '   '],
  ['a name', validateAlfabetic, 'Ø', null],
])('as %s %o takes "%s" and refuses "%s"', (_kind, validate, valid, invalid) => {
  const errors: FieldError[] = [];
  validate('valid', valid, errors);
  validate('invalid', invalid, errors);
  // Both values went into the same list, so a single entry shows that the valid one added nothing.
  expect(errors).toEqual([{ field: 'invalid', message: 'Il campo contiene caratteri non validi' }]);
});
