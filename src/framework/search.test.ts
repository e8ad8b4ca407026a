/*
 * Checks how typed text is split into words, and that a text is found only when it holds every one
 * of them.
 */
import { expect, test } from 'vitest';
import { search } from './search';

// The blank after "frigor " leaves an empty last word, so "frigor" counts as finished and loses a
// letter. Words under 6 or over 23 letters stay whole.
test.each([
  ['Reggio (Emilia)', false, ['reggio', 'emilia']],
  ["  L'Aquila - AQ!", false, ['l', 'aquila', 'aq']],
  ['USB 3.0, 2m', false, ['usb', '3.0', '2m']],
  ['', true, []],
  ['lavatrici', true, ['lavatric']],
  ['frigor', true, ['frigor']],
  ['frigor ', true, ['frigo']],
  ['cavo cuffie nere', true, ['cavo', 'cuffi', 'nere']],
  ['precipitevolissimevolmente', true, ['precipitevolissimevolmente']],
])('splits "%s" into words (without endings: %s)', (text, stem, words) => {
  expect(search.splitWords(text, stem)).toEqual(words);
});

// " -" leaves no words at all, and a needle without words is found in every text.
test.each([
  ['emilia reggio', 'Reggio Emilia', true],
  ['reggio calabria', 'Reggio Emilia', false],
  ['lavatrici', 'Lavatrice da incasso', true],
  [' -', 'Reggio Emilia', true],
])('searching "%s" in "%s" gives %s', (needle, text, isFound) => {
  expect(search.words(needle, text)).toBe(isFound);
});

// Both sides lose their accents, so "cefalu'" is cut to "cefal" and found in "cefalu".
test.each([
  ['L’Aquila', "L'Aquila - Via Verdi"],
  ['sant’antimo', 'Sant’Antimo'],
  ['forli', 'Forlì-Cesena'],
  ["cefalu'", 'Cefalù'],
  ['FORLÌ', 'Forlì-Cesena'],
])('typing "%s" finds "%s"', (typed, text) => {
  expect(search.typedWords(typed, text)).toBe(true);
});

test('without stems a word counts as it was typed', () => {
  expect(search.words('lavatrici', 'Lavatrice', true)).toBe(true);
  expect(search.words('lavatrici', 'Lavatrice', false)).toBe(false);
});
