/*
 * Drives the point picker on a real view stack, with spies in place of the calls that convert and
 * spend points. Each test opens the page through one helper, which turns on fake timers and hands
 * back the page with ways to tap and to apply. The table checks where the taps stop; the last test
 * follows one visit from the first tap over the delayed conversion to the save that closes the
 * page.
 */
import { afterEach, expect, test, vi } from 'vitest';
import { AppModel, pubsub, State, ViewStack } from '#framework';
import { loadConfiguration } from '#shell';
import type { Cart } from '../../cart/models/Cart';
import type { ZelvaroCard } from '../../loyalty/models/ZelvaroCard';
import { PlaceOrder } from '../models/PlaceOrder';
import { ZelvaroCardSelectPointPage } from './ZelvaroCardSelectPointPage';

loadConfiguration();

afterEach(() => {
  vi.useRealTimers();
  pubsub.off('notify');
});

/** Of a card with 1000 points, for a cart that takes so many. */
function openPicker(maxSpendLoyaltyPointsForCart: number, spentLoyaltyPoints = 0) {
  vi.useFakeTimers();
  // Answers at once through a callback, at 100 points to the euro, so that 600 points come back as
  // 6.
  const convertPoints = vi.fn((points: number, done) => done(null, points / 100));
  const card = Object.assign(
    new AppModel({ userLoyaltyPoints: 1000, maxBonus: 10, loyaltyPointsThreshold: 200 }),
    { convertPoints },
  ) as object as ZelvaroCard;
  const spendPoints = vi.fn(async (_points: number) => ({ message: 'Fatto' }));
  const cart = Object.assign(new AppModel({ spentLoyaltyPoints }), { spendPoints });
  const parent = cart as object as Cart;
  const order = new PlaceOrder({ maxSpendLoyaltyPointsForCart }, { parent });
  const viewstack = new ViewStack();
  const page = new ZelvaroCardSelectPointPage({
    state: new State({ viewstack }),
    animated: false,
    model: card,
    cart: parent,
    order,
  });
  viewstack.pushView(page);
  const tap = (...deltas: number[]) => {
    // Just the sign counts: a delta above zero is a tap on plus, anything else a tap on minus.
    for (const delta of deltas) delta > 0 ? page.onIncrease() : page.onDecrease();
    return page.spentLoyaltyPoints;
  };
  const apply = () => page.getNavigationBar()!.trigger('rightClick');
  return { page, viewstack, convertPoints, spendPoints, tap, apply };
}

// After the name come the cart's maximum, the points spent before, the taps, the points expected
// and the notices expected. A step is 200 points: with a maximum of 400 the third tap wants 600,
// is refused and gives the one notice.
test.each([
  ['as far as the card has some', 5000, 0, [1, 1, 1, 1, 1, 1], 1000, 0],
  ['as far as the cart takes them, which it says', 400, 0, [1, 1, 1], 400, 1],
  ['not below zero', 5000, 0, [-1, -1, 1], 200, 0],
  ['less also where the cart takes fewer by now', 200, 800, [-1], 600, 0],
])('points are added %s', (_case, maximum, spent, taps, expected, notices) => {
  const onNotify = vi.fn();
  pubsub.on('notify', onNotify);
  const { tap } = openPicker(maximum, spent);
  expect(tap(...taps)).toBe(expected);
  expect(onNotify).toHaveBeenCalledTimes(notices);
});

test('asks once what they are worth, and applies them after a first tap', async () => {
  const { page, viewstack, convertPoints, spendPoints, tap, apply } = openPicker(5000);
  apply();
  expect(spendPoints).not.toHaveBeenCalled();
  tap(1, 1, 1);
  await vi.advanceTimersByTimeAsync(799);
  expect(convertPoints).not.toHaveBeenCalled();
  expect(page.el.querySelector('output')!.textContent).toBe('600pt');
  await vi.advanceTimersByTimeAsync(1);
  expect(convertPoints.mock.lastCall![0]).toBe(600);
  expect(page.spentValue).toBe(6);
  // Leads back to 600 points, yet both taps changed the number, so the value is gone until it has
  // been asked for again.
  tap(1, -1);
  expect(page.spentValue).toBeUndefined();
  await vi.advanceTimersByTimeAsync(800);

  apply();
  await vi.runAllTimersAsync();
  expect(spendPoints.mock.lastCall![0]).toBe(600);
  expect(viewstack.size()).toBe(0);
});
