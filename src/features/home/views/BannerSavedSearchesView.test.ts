/*
 * Checks the strip of saved searches against real collections: that it follows login, logout and
 * changes to the list, and that a chip goes away only after a confirmed deletion that the server
 * accepts.
 */
import { afterEach, expect, test, vi } from 'vitest';
import { context, pubsub, ViewStack } from '#framework';
import { holdRequests } from '../../../framework/requestsFixture';
import type { User } from '../../account/models/User';
import { SavedSearches } from '../../catalogue/models/SavedSearches';
import { BannerSavedSearchesView } from './BannerSavedSearchesView';

const requests = holdRequests();

/**
 * The title doubles as the id, so a test can remove 'B' by name. The parent supplies the address
 * that the collection needs for its requests.
 */
const createUser = (...titles: string[]) => {
  const parent = { getResourceUrl: () => '/savedsearches' } as object as User;
  const records = titles.map(title => ({ id: title, title, query: title.toLowerCase() }));
  return { savedSearches: new SavedSearches(records, { parent }) } as User;
};

// The context and pubsub outlive a test. Without this cleaning, strips from an earlier test would
// go on reacting to events.
afterEach(() => {
  context.user = undefined;
  pubsub.off();
});

test('the strip follows the shopper and the searches, the newest first', async () => {
  const strip = new BannerSavedSearchesView({});
  document.body.replaceChildren(strip.render().el);
  const shows = (...titles: string[]) =>
    vi.waitFor(() => {
      const chips = [...strip.el.querySelectorAll('.title')].map(chip => chip.textContent);
      // Compares visibility and order at once: the strip has to be hidden exactly when no titles
      // are expected.
      expect([strip.el.hidden, chips]).toEqual([titles.length === 0, titles]);
    });
  await shows();

  // The user is set before the event, because the strip reads context.user and ignores the
  // argument of the event.
  context.user = createUser('A', 'B', 'C');
  pubsub.trigger('user:fetch', context.user);
  await shows('C', 'B', 'A');
  context.user.savedSearches.add({ id: 'D', title: 'D' });
  context.user.savedSearches.remove('B');
  await shows('D', 'C', 'A');

  const { user } = context;
  context.user = undefined;
  pubsub.trigger('logout', user);
  await shows();
});

test('a search is deleted after a question, and stays when the server refuses', async () => {
  // The question appears in the view stack, whose element must be in the document for the selector
  // below to find it.
  context.viewstack = new ViewStack();
  context.user = createUser('TV');
  const strip = new BannerSavedSearchesView({});
  document.body.replaceChildren(strip.render().el, context.viewstack.el);
  const errors: unknown[] = [];
  pubsub.on('error', error => errors.push(error));

  // The refusal comes first, so the same chip is still there for the second round, in which the
  // deletion succeeds.
  for (const status of [500, 200]) {
    // The assertion makes the click throw while the button is missing, and waitFor then tries
    // again.
    await vi.waitFor(() => strip.el.querySelector<HTMLElement>('.js-remove')!.click());
    const findConfirm = () => document.querySelector<HTMLElement>('.ui-modal:last-child .confirm')!;
    await vi.waitFor(() => findConfirm().click());
    expect(document.body.textContent).toContain('Eliminare la ricerca "tv"');
    await vi.waitFor(() => expect(requests.length).toBe(1));
    // Taking the request out lets the next round expect exactly one again.
    requests.pop()!.answer({}, status);
    await vi.waitFor(() => expect(strip.el.hidden).toBe(status === 200));
  }
  // The refused deletion raises one error and the accepted one none.
  expect(errors.length).toBe(1);
});
