/*
 * Exercises the list and record functions through Backbone, which calls them. A model's `set`
 * compares the old and new value with `isEqual` before it tells of a change, and a collection
 * hands its models to the sorting and searching functions.
 */
import { expect, test, vi } from 'vitest';
import { Collection, Model } from '../backbone';

/**
 * Two models with equal, empty attributes: only their identity tells them apart.
 */
const [tv, radio] = [new Model(), new Model()];

test.each<[string, unknown, unknown, boolean]>([
  ['an equal list', [1, { codes: ['A'] }], [1, { codes: ['A'] }], false],
  ['a longer list', ['A'], ['A', 'B'], true],
  ['a record with another key', { a: undefined }, { b: undefined }, true],
  ['a list in place of a record', {}, [], true],
  ['the same moment', new Date(5), new Date(5), false],
  ['another moment', new Date(5), new Date(6), true],
  ['another model', tv, radio, true],
  ['no number again', Number.NaN, Number.NaN, false],
  ['nothing', { a: 1 }, null, true],
])('a model tells of %s only when it differs', (_case, before, after, isChange) => {
  const model = new Model({ value: before });
  const onChange = vi.fn();
  // The listener joins after construction, so the value given there isn't counted.
  model.on('change:value', onChange).set({ value: after });
  expect(onChange).toHaveBeenCalledTimes(isChange ? 1 : 0);
});

test('a collection sorts, finds and narrows by what its models hold', () => {
  const stores = new Collection([{ km: 7 }, {}, { km: 2, open: true }, { km: 11, open: true }]);
  const readKm = (models: Model[]) => models.map(model => model.get('km'));
  // The ranks are 7, undefined, 2 and 11; the store without a distance goes last instead of
  // upsetting the order.
  expect(readKm(stores.sortBy('km'))).toEqual([2, 7, 11, undefined]);
  expect(readKm(stores.where({ open: true }))).toEqual([2, 11]);
  expect(readKm(stores.reject(store => store.get('open')))).toEqual([7, undefined]);
  expect([stores.findWhere({ km: 7 }), stores.first(), stores.last(3).length]).toEqual([
    stores.at(0),
    stores.at(0),
    3,
  ]);
});
