import { isValid, lightFormat, parseISO } from 'date-fns';

/** "2026-12-24T00:00:00Z" gives "24/12/2026", and what is no date gives nothing. */
export function writeDate(text = '') {
  const date = parseISO(text);
  return isValid(date) ? lightFormat(date, 'dd/MM/yyyy') : undefined;
}
