/*
 * Plays the shake page in a real browser with a recorded platform in place of the phone. The fake
 * watcher hands its callback to the variable shake, so a test shakes the phone by calling it, and
 * isFelt decides whether the watcher reports that it works. The loading screen's show is a mock
 * that tells when taps are held.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { page } from 'vitest/browser';
import { context } from '#framework';
import { recordPlatform } from '#platform';
import { holdRequests } from '../../../framework/requestsFixture';
import { createLoyaltyFixture } from '../../loyalty/views/loyaltyFixture';
import { ShakePage } from './ShakePage';

const requests = holdRequests();
const show = vi.fn();
let shake: (() => void) | undefined;
let game: ShakePage;
/** Whether the phone tells how it moves. */
let isFelt: boolean;
const requestPermission = vi.fn();

beforeEach(async () => {
  shake = undefined;
  show.mockClear();
  isFelt = true;
  const start = async (onShake: () => void) => {
    shake = onShake;
    return isFelt;
  };
  recordPlatform({ shakeWatcher: { start, stop() {}, requestPermission } });
  context.vibrate = () => {};
  const { state, show: push } = createLoyaltyFixture(requests);
  Object.assign(context.loadingScreen, { show });
  game = new ShakePage({ state, animated: false });
  push(game);
  // The page starts watching only once it is in sight and a delay has passed, so the tests wait
  // until the callback has arrived.
  await vi.waitFor(() => expect(shake).toBeDefined());
});

/** The middle of each bag on the screen. */
const listPlaces = () =>
  [...document.querySelectorAll('.bags > img')].map(bag => {
    const { x, y, width, height } = bag.getBoundingClientRect();
    return { x: x + width / 2, y: y + height / 2 };
  });

test('the bags swing to where the phone is tilted', async () => {
  const before = listPlaces();
  expect(before).toHaveLength(7);
  const tilt = { beta: 45, gamma: 45 };
  // With the screen upright, 45 of 90 degrees on both axes makes a pull of 0.5 to the side and 0.5
  // down.
  window.dispatchEvent(new DeviceOrientationEvent('deviceorientation', tilt));
  await vi.waitFor(() => {
    const moves = listPlaces().map(({ x }, index) => x - before[index]!.x);
    expect(Math.min(...moves)).toBeGreaterThan(10);
  });
});

test('a shake lets them fall: they pile up inside the page, and one game is played', async () => {
  expect(game.closeTop()).toBe(false);
  shake!();
  // The second shake finds hasFallen set and returns, which is why only one request is made in the
  // end.
  shake!();
  expect(show).toHaveBeenCalledOnce(); // nobody taps their way out
  expect(game.closeTop()).toBe(true);
  const { bottom, width } = document.querySelector('.shake-page')!.getBoundingClientRect();
  await vi.waitFor(() => {
    const places = listPlaces();
    expect(Math.min(...places.map(({ y }) => y))).toBeGreaterThan(bottom - 350);
    expect(Math.max(...places.map(({ y }) => y))).toBeLessThan(bottom);
    expect(places.every(({ x }) => x > 0 && x < width)).toBe(true);
  });
  await vi.waitFor(() => expect(requests).toHaveLength(1));
  requests[0]!.answer({});
  await vi.waitFor(() => expect(document.querySelector('.shake-page')).toBeNull());
});

test.each([
  ['agrees shakes it', true],
  ['refuses taps instead', false],
])('who has to be asked before their iPhone is felt and %s', async (_case, agrees) => {
  isFelt = false;
  requestPermission.mockImplementation(async () => {
    isFelt = agrees;
    return agrees;
  });
  // The first watch has already succeeded in beforeEach. This second one finds isFelt false, and
  // so brings up the button.
  game.startShake();
  const button = page.getByRole('button', { name: 'Scuoti' });
  await button.click();
  await expect.element(button).not.toBeInTheDocument();
  expect(game.closeTop()).toBe(!agrees); // the bags fall
  expect(show).toHaveBeenCalledOnce(); // also while the phone looks for its sensors
});
