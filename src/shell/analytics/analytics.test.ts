import { afterEach, expect, test, vi } from 'vitest';
import { pubsub } from '#framework';
import { report } from '.';

afterEach(() => pubsub.off('analytics'));

test('the trackers hear the payload with its label, then the name', () => {
  const track = vi.fn();
  pubsub.on('analytics', track);

  report('search', { data: { label: 'tv', action: 'HomePage' } });
  report('select_content', { content_type: 'footer', item_id: 'home' });
  report('screenView', {
    event: 'openScreen',
    screenType: 'checkout',
    screenName: 'cart empty',
    productEntryNumber: 0,
  });
  report('removeFromCart');

  expect(track.mock.calls).toEqual([
    [{ event: 'search', data: { label: 'tv', action: 'HomePage' } }, 'search'],
    [{ content_type: 'footer', item_id: 'home' }, 'select_content'],
    [expect.objectContaining({ event: 'openScreen', screenName: 'cart empty' }), 'screenView'],
    [{}, 'removeFromCart'],
  ]);
});

test('the shop goes on when a tracker fails', () => {
  const onError = vi.spyOn(window, 'reportError').mockImplementation(() => {});
  const failure = new Error('No data layer');
  pubsub.on('analytics', () => {
    throw failure;
  });
  report('logout', { event: 'logout' });
  expect(onError).toHaveBeenCalledWith(failure);
});

// Never runs: `tsc` fails as soon as one of these lines compiles.
void (() => {
  // @ts-expect-error a missing field
  report('screenView', { screenType: 'searchResult', screenName: 'searchResult?q=tv' });
  // @ts-expect-error a missing payload
  report('login');
  // @ts-expect-error an unknown field
  report('viewSearchResults', { searchTerm: 'tv', hits: 3 });
  // @ts-expect-error a field of another event
  report('login', { method: 'email', pageNumber: 2 });
  // @ts-expect-error a field of another kind of screen
  report('screenView', { screenType: 'home', screenName: 'home', query: 'tv' });
  // @ts-expect-error the screen of another kind
  report('screenView', { screenType: 'home', screenName: 'search' });
  // @ts-expect-error a payload where there is nothing to tell
  report('tab-volantino', { index: 1 });
  // @ts-expect-error an unknown event
  report('tab-volantini');
});
