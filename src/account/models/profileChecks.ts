import { isValid, parseISO } from 'date-fns';

// What may be wrong with the data of a person. A field that is left empty is never wrong here.

export function isNumeric(value: unknown) {
  return /^\d+$/.test(String(value));
}

export function findGenderProblem(gender: string | null | undefined) {
  const isUnknown = gender && gender !== 'MALE' && gender !== 'FEMALE';
  return isUnknown && 'Il sesso deve essere specificato tra Maschio e Femmina!';
}

export function findDateProblem(date: string | null | undefined) {
  return date && !isValid(parseISO(date)) && 'La data specificata deve essere valida!';
}

export function findPhoneLengthProblem(phone: string | null | undefined) {
  const isOfWrongLength = phone && (phone.length < 9 || phone.length > 14);
  return isOfWrongLength && 'Il numero di telefono può essere lungo dai 9 ai 14 caratteri';
}

export function findFamilyProblem(members: number | string | null | undefined) {
  return !isNumeric(members || 0) && 'Il numero di membri deve essere un numero valido!';
}
