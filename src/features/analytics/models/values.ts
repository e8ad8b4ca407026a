import { parseISO } from 'date-fns';

const DAY = 86_400_000;

export function isText(value: unknown): value is string {
  return typeof value === 'string';
}

/** What is no text tells nothing. */
export function text(value: unknown) {
  return isText(value) ? value : '';
}

/** No service takes a longer text, nor half of an emoji at its end. */
export const MAX_TEXT = 100;

export function cutText<Value>(value: Value) {
  return isText(value) ? value.slice(0, MAX_TEXT).toWellFormed() : value;
}

/** What is no finite number counts as 0. */
export function number(value: unknown) {
  return Number.isFinite(value) ? (value as number) : 0;
}

/** The whole days from now to a date, below zero when it has passed. */
export function days(date?: string | null) {
  const left = Math.floor((parseISO(date ?? '').getTime() - Date.now()) / DAY);
  return Number.isNaN(left) ? undefined : left;
}

/** How much `price` is below `full`, or 0 when one of them isn't known. */
export function difference(full: unknown, price: unknown) {
  return number(Number(full ?? Number.NaN) - Number(price ?? Number.NaN));
}
