import { differenceInYears, isValid, parseISO } from 'date-fns';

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

const minimumAge = 16;

/** Said of a shopper whom the server would let in no longer. */
export const tooYoung = 'Devi avere almeno 16 anni';

/** Without a date counts as born today; a date that can't be read is not judged. */
export function isTooYoung(birthDate?: string) {
  const birth = birthDate === undefined ? new Date() : parseISO(birthDate);
  return isValid(birth) && differenceInYears(new Date(), birth) < minimumAge;
}

export function findPhoneLengthProblem(phone: string | null | undefined) {
  const isOfWrongLength = phone && (phone.length < 9 || phone.length > 14);
  return isOfWrongLength && 'Il numero di telefono può essere lungo dai 9 ai 14 caratteri';
}

export function findFamilyProblem(members: number | string | null | undefined) {
  return !isNumeric(members || 0) && 'Il numero di membri deve essere un numero valido!';
}
