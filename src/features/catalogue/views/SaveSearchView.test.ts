/*
 * Takes one search through a failed save, a successful one and a change, each by a tap on the same
 * button. The steps build on each other: what the bar keeps as its model after one decides whether
 * the next asks for a name and which request it sends.
 */
import { expect, test, vi } from 'vitest';
import { context } from '#framework';
import { type Collections, screens } from '#shell';
import { holdRequests } from '../../../framework/requestsFixture';
import { User } from '../../account/models/User';
import { SearchProducts } from '../models/SearchProducts';
import { SaveSearchView } from './SaveSearchView';

const requests = holdRequests();
const prompt = vi.fn();

test('a search is saved under a name, and then changed', async () => {
  context.collections = {} as Collections;
  context.dialogs = { prompt } as never;
  context.user = new User({ uid: 'eva@example.com' });
  screens.requestSignIn = (_options, callback) => void callback(true, true);
  const collection = new SearchProducts([], { query: 'TV', filters: { ram: ['8 GB'] } });
  const bar = new SaveSearchView({ collection });
  document.body.replaceChildren(bar.render().el);
  const expectText = (text: string) => vi.waitFor(() => expect(bar.el.textContent).toContain(text));

  // The request is held until the bar has shown that it is saving, and answered only then. Returns
  // method, last part of the address and body, such as "PUT 7 …".
  const save = async (body: object, status = 200) => {
    await vi.waitFor(() => bar.el.querySelector('button')!.click());
    await vi.waitFor(() => expect(requests).not.toEqual([]));
    const request = requests.shift()!;
    await expectText('Salvando');
    request.answer(body, status);
    return `${request.method} ${request.url.split('/').at(-1)} ${request.data}`;
  };

  prompt.mockImplementation((_text, callback) => callback({ buttonIndex: 2, input1: 'TV' }));
  await save({}, 500);
  await expectText('Si è verificato un errore');
  expect(context.user.savedSearches.length).toBe(0);

  expect(await save({ id: '7', title: 'TV' })).toMatch(
    /^POST savedsearches .*"TV".*"query":"TV","filters":{"ram":\["8 GB"\]}/,
  );
  await expectText('Ricerca salvata!');
  expect(context.user.savedSearches.map(String)).toEqual(['TV']);

  await expectText('Modifica');
  expect(await save({ id: '7', title: 'TV' })).toMatch(/^PUT 7 /);
  // Three saves but two prompts: the failure dropped the model, so the second asked again, while
  // the third had a model to change.
  expect(prompt).toHaveBeenCalledTimes(2);
});
