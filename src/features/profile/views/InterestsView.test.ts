/*
 * Checks that choices add up over several calls, while the unknown SPORT and the bare string PHOTO
 * change nothing.
 */
import { expect, test } from 'vitest';
import { Enums } from '#shell';
import { InterestsView } from './InterestsView';

test('interests are added to those that are chosen, as far as the shop knows them', () => {
  const collection = new Enums([
    { key: 'MUSIC', value: 'Musica' },
    { key: 'PHOTO', value: 'Fotografia' },
  ]);
  const interests = new InterestsView({ collection });
  expect(interests.getValue()).toEqual([]);
  interests.setValue(['PHOTO', 'SPORT']).setValue(['MUSIC']).setValue('PHOTO');
  // The order is that of the collection, not of the calls.
  expect(interests.getValue()).toEqual(['MUSIC', 'PHOTO']);
  collection.remove('MUSIC');
  expect(interests.getValue()).toEqual(['PHOTO']);
});
