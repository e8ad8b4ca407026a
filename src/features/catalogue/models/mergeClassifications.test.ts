/*
 * Compares three products whose groups and features come in different orders, some of them
 * incomplete, and checks the merged table in a single expectation. The values of a row follow the
 * order of the products, whatever order their own features have.
 */
import { expect, test } from 'vitest';
import { loadConfiguration } from '#shell';
import { mergeClassifications } from './mergeClassifications';
import { Product } from './Product';

/**
 * Without a value the list of feature values is empty.
 */
const feature = (name: string, value?: string, comparable = true) => ({
  name,
  comparable,
  featureValues: value ? [{ value }] : [],
});

const createProduct = (classifications: object[]) =>
  new Product({ code: 'A', classifications } as object, { parse: true });

loadConfiguration();

test('puts the facts of all products side by side, and marks what differs', () => {
  const products = [
    [
      { name: 'Schermo', features: [feature('Pollici', '55'), feature('Tipo', 'LED')] },
      { name: 'Peso', features: [feature('Peso', '14')] },
      { name: 'Imballo', features: [feature('Base', 'Sì', false)] },
    ],
    [
      { name: 'Schermo', features: [feature('Tipo', 'LED'), feature('Pollici', '65')] },
      { name: 'Suono' },
      { name: 'Peso', features: [feature('Peso', '14')] },
    ],
    [
      { name: 'Suono', features: [feature('Canali', '2')] },
      { name: 'Schermo', features: [feature('Pollici', '65'), feature('Tipo', 'LED')] },
      { name: 'Peso', features: [feature('Peso', '14')] },
    ],
  ].map(createProduct);
  // Groups appear in the order they are first met, so "Suono" comes last. "Imballo" is gone, as
  // its only feature isn't comparable. "Canali" is known for the third product alone, and the two
  // undefined values beside "2" count as a difference.
  expect(mergeClassifications(products)).toEqual([
    {
      name: 'Schermo',
      differs: true,
      features: [
        { name: 'Pollici', values: ['55', '65', '65'], differs: true },
        { name: 'Tipo', values: ['LED', 'LED', 'LED'], differs: false },
      ],
    },
    {
      name: 'Peso',
      differs: false,
      features: [{ name: 'Peso', values: ['14', '14', '14'], differs: false }],
    },
    {
      name: 'Suono',
      differs: true,
      features: [{ name: 'Canali', values: [undefined, undefined, '2'], differs: true }],
    },
  ]);
});
