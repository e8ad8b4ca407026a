import { __ } from '../../framework';

export interface FieldError {
  field: string;
  message: string;
}

/** What a letter (by its place in the alphabet) or a digit adds at the 1st, 3rd, 5th ... place. */
const oddPlaceValues = [
  1, 0, 5, 7, 9, 13, 15, 17, 19, 21, 2, 4, 18, 20, 11, 3, 6, 8, 12, 14, 16, 10, 22, 25, 24, 23,
];

const alphabet = 'ABCDEFGHIJKLMNOPQRSTUVWXYZ';

/** The Italian fiscal code, whose last letter follows from the others. Empty for an empty text. */
export function isTaxCode(code: string): boolean | '' {
  if (!code) return '';
  const characters = code.toUpperCase();
  if (!/^[A-Z0-9]{16}$/.test(characters)) return false;

  let sum = 0;
  for (const [index, character] of [...characters.slice(0, 15)].entries()) {
    const value = /\d/.test(character) ? Number(character) : alphabet.indexOf(character);
    sum += index % 2 === 0 ? oddPlaceValues[value]! : value;
  }
  return characters[15] === alphabet[sum % 26];
}

/** The Italian VAT number, whose last digit follows from the others. Empty for an empty text. */
export function isVatCode(code: string): boolean | '' {
  if (!code) return '';
  if (!/^\d{11}$/.test(code)) return false;

  let sum = 0;
  for (const [index, digit] of [...code.slice(0, 10)].map(Number).entries()) {
    const value = index % 2 === 0 ? digit : digit * 2;
    sum += value > 9 ? value - 9 : value;
  }
  return Number(code[10]) === (10 - (sum % 10)) % 10;
}

/** Adds an error unless the value can be part of an address, such as a street with its number. */
export const validateAddressFields = createCharacterCheck(/^[\dA-Za-zÀ-ÖØ-öø-ÿ°|_\\\-()/'. ]+$/);

/** Adds an error unless the value is a name: letters, apostrophes and blanks. */
export const validateAlfabetic = createCharacterCheck(/^(?! *$)[A-Za-zÀ-ÖØ-öø-ÿ'’ ]+$/);

function createCharacterCheck(accepted: RegExp) {
  return (field: string, value: string | null | undefined, errors: FieldError[]) => {
    if (accepted.test(value ?? '')) return;
    errors.push({ field, message: __('Il campo contiene caratteri non validi') });
  };
}
