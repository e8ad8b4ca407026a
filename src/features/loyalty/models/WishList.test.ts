/*
 * Checks how the wish list, its items and the removal of several products talk to the server and
 * what they make of its answers. Requests wait in a queue: a test takes the oldest with `shift()`,
 * answers it, and then finds the follow-up request, if there is one, at the front. Each test
 * starts with an empty queue and a new user, who owns the list.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { context, pubsub } from '#framework';
import { loadConfiguration } from '#shell';
import { holdRequests } from '../../../framework/requestsFixture';
import { User } from '../../account/models/User';
import { DeleteWishlistItem } from './DeleteWishlistItem';
import { WishListItem } from './WishList';

const requests = holdRequests();
let user: User;

beforeEach(() => {
  loadConfiguration();
  // Emptied in place, as the tests hold on to this same array.
  requests.length = 0;
  context.auth = { isLoggedIn: () => true, userId: 'eva@example.com' } as typeof context.auth;
  user = new User({ uid: 'eva@example.com' });
  // It must be the very object that owns the list: `refresh()` compares the two and reads nothing
  // when they differ.
  context.user = user;
});

/**
 * Cuts the address up to and including the user's id, so that only the path below the user is
 * compared.
 */
function describe({ method, url, data }: (typeof requests)[0]) {
  return [method, url.replace(/.*eva@example.com/, ''), data];
}

test('the list shows the latest first, and keeps what it had when the server is silent', () => {
  const { wishList } = user;
  wishList.fetch();
  requests.shift()!.answer({ entries: ['A', 'B', 'C'].map(productCode => ({ productCode })) });
  expect(wishList.pluck('productCode')).toEqual(['C', 'B', 'A']);
  wishList.fetch();
  // No `entries` at all keeps the three models, while the empty array further down clears the
  // list.
  requests.shift()!.answer({});
  expect(wishList.length).toBe(3);
  wishList.fetch();
  requests.shift()!.answer({ entries: [] });
  expect(wishList.length).toBe(0);
});

test('a change of a product takes over what the server makes of it', () => {
  const item = user.wishList.add({ productCode: 'A', title: 'old' });
  const result = vi.fn();
  const onNotice = vi.fn();
  pubsub.on('notify', onNotice);
  item.updateLabel({}, { productCode: 'A', title: 'Per Eva & Co' }, result);
  expect(describe(requests[0]!)).toEqual(['POST', '/wishlist/add/title', '{"code":"A"}']);
  // The answer holds the whole list, so the item has to pick its own entry by product code and
  // pass over B. Of the two messages only the INFO one may reach the shopper as a notice.
  requests.shift()!.answer({
    entries: [{ productCode: 'B' }, { productCode: 'A', title: 'Per Eva & Co' }],
    messages: [
      { type: 'INFO', message: 'Salvato' },
      { type: 'ERROR', message: 'Mai visto' },
    ],
  });
  return vi.waitFor(() => {
    expect(result).toHaveBeenCalledWith({ status: 'INFO' });
    expect(onNotice.mock.calls).toEqual([['Salvato', undefined]]);
    expect(item.get('title')).toBe('Per Eva & Co');
    expect(describe(requests[0]!)).toEqual(['GET', '/wishlist', undefined]); // there may be more
    pubsub.off('notify', onNotice);
  });
});

test('what the server keeps is looked for anew, but not in the name of the next shopper', () => {
  const item = user.wishList.add({ productCode: 'A' });
  item.destroy();
  // The failed removal puts the item back and reads the list again. Being back in its list, the
  // item can be destroyed a second time below.
  requests.shift()!.answer({}, 500);
  expect(describe(requests.shift()!)).toEqual(['GET', '/wishlist', undefined]);
  item.destroy();
  // With another user in place, `refresh()` returns before it fetches, so the second failure
  // leaves the queue empty.
  context.user = new User({ uid: 'ada@example.com' });
  requests.shift()!.answer({}, 500);
  expect(requests).toEqual([]);
});

test('several go at once, or stay when that fails', async () => {
  const deletion = new DeleteWishlistItem({}, { parent: user.wishList });
  const result = vi.fn();
  const onError = vi.fn();
  pubsub.on('error', onError);
  deletion.multipleRemove({}, { productCodes: 'A|B' }, result);
  // The product codes don't travel in the body, which stays an empty object.
  expect(describe(requests[0]!)).toEqual(['POST', '/wishlist/multiple/remove', '{}']);
  requests.shift()!.answer({}, 500);
  await vi.waitFor(() => expect(result).toHaveBeenCalledOnce());
  expect(result.mock.lastCall![0]).toMatchObject({ status: 'ERROR', resp: { status: 500 } });
  expect(onError.mock.lastCall![0]).toContain('cancellazione multipla');

  deletion.removeAll({}, {}, result);
  requests.shift()!.answer({});
  // A success without messages calls back with no argument, unlike the failure above, which passes
  // a status and the response.
  await vi.waitFor(() => expect(result).toHaveBeenLastCalledWith());
  pubsub.off('error', onError);
});

// For the last row the euro sign and the dots go, which leaves "1234567,00", then the comma
// becomes a dot. A missing price gives the number 0, not a text.
test.each([
  [undefined, 0],
  ['12,90 €', '12.90'],
  ['1.234.567,00 €', '1234567.00'],
])('the trackers read the price %j as %j', (productPrice, price) => {
  const item = new WishListItem({ productCode: 'A', productPrice });
  expect(item.toAnalytics()).toMatchObject({ id: 'A', price, imageUrl: null });
});
