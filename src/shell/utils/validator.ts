import { __ } from '#framework';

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

/** What a field may suffer from, each as a message. Only the first that applies counts. */
export type FieldCheck = [field: string, ...problems: (string | false | null | undefined)[]];

/** What a model's `validate` answers: nothing when all is well. */
export function findErrors(checks: FieldCheck[]): FieldError[] | undefined {
  const errors = checks.flatMap(([field, ...problems]) => {
    const message = problems.find(Boolean);
    return message ? [{ field, message: __(message) }] : [];
  });
  return errors.length > 0 ? errors : undefined;
}

/** What is wrong with a part of an address, such as a street with its number. */
export const findAddressProblem = createCharacterCheck(/^[\dA-Za-zÀ-ÖØ-öø-ÿ°|_\\\-()/'. ]+$/);

/** What is wrong with a name: it has letters, apostrophes and blanks. */
export const findNameProblem = createCharacterCheck(/^(?! *$)[A-Za-zÀ-ÖØ-öø-ÿ'’ ]+$/);

function createCharacterCheck(accepted: RegExp) {
  return (text: string | null | undefined) =>
    accepted.test(text ?? '') ? undefined : 'Il campo contiene caratteri non validi';
}

/** What is wrong with the fiscal code of a person, or with the VAT number given in its place. */
export function findTaxCodeProblem(code: string | null | undefined) {
  if (!code) return 'Il codice fiscale deve essere specificato!';
  if (code.length !== 16 && code.length !== 11) {
    return 'Il codice fiscale deve avere necessariamente 16 caratteri';
  }
  if (!isAlphanumeric(code)) return 'Il codice fiscale deve contenere solo caratteri alfanumerici';
  if (code.length === 16) return isTaxCode(code) ? undefined : 'Il codice fiscale non è valido';
  return isVatCode(code) ? undefined : 'La partita IVA non è valida';
}

/** What is wrong with a VAT number. */
export function findVatCodeProblem(code: string) {
  if (code.length !== 11) return 'La partita IVA deve avere necessariamente 11 caratteri';
  if (!isAlphanumeric(code)) return 'La partita IVA deve contenere solo caratteri alfanumerici';
  return isVatCode(code) ? undefined : 'La partita IVA non è valida';
}

export function isEmail(text: string) {
  return /^[^\s@"(),:;<>[\\\]]+@([a-z\d]([a-z\d-]*[a-z\d])?\.)+[a-z][a-z\d-]*[a-z\d]$/i.test(text);
}

export function isAlphanumeric(text: string) {
  return /^[A-Z\d]+$/i.test(text);
}

/** Agreed name. */
export function validateAddressFields(
  field: string,
  value: string | null | undefined,
  errors: FieldError[],
) {
  errors.push(...(findErrors([[field, findAddressProblem(value)]]) ?? []));
}

/** Agreed name. */
export function validateAlfabetic(
  field: string,
  value: string | null | undefined,
  errors: FieldError[],
) {
  errors.push(...(findErrors([[field, findNameProblem(value)]]) ?? []));
}
