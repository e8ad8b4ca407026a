/*
 * Follows the packaged choices from the read-only cache through the one record of lists into a
 * collection for a single field, and on to the options in the page.
 */
import { expect, test, vi } from 'vitest';
import { SelectField } from '#framework';
import { Enums, ProfileEnums } from './Enums';

test('without the server a field offers the choices that are packaged with the app', async () => {
  const lists = new ProfileEnums([], {
    defaultAssetsPath: 'assets/data/profileEnums.json',
    cacheFileName: 'profileEnums.json',
  });
  lists.fetch({ cache: ProfileEnums.CACHE_READ_ONLY, reset: true });
  // The fetch is not awaited, so the test polls until the record is there.
  await vi.waitFor(() => expect(lists).toHaveLength(1));

  const genders = new Enums();
  // The record holds plain objects; this turns them into models identified by their key.
  genders.set(lists.first()!.get('genders')!, { parse: true });
  const field = new SelectField({ field: 'gender', collection: genders });
  document.body.replaceChildren(field.el);
  field.render();
  await vi.waitFor(() => expect(field.el.querySelectorAll('option')).toHaveLength(2));
  expect([...field.select.options].map(({ value, text }) => [value, text])).toEqual([
    ['FEMALE', 'Femmina'],
    ['MALE', 'Maschio'],
  ]);
  expect(lists.first()!.get('professions')).toHaveLength(10);
});
