/*
 * Checks the countdown's text, bar width and interval against a faked clock. Each test mounts a
 * countdown through `show`, lets fake time pass and reads the page, and the real clock returns
 * afterwards.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { Countdown } from './Countdown';

beforeEach(() => {
  vi.useFakeTimers({ now: new Date('2026-05-04T10:00:00') });
});
afterEach(() => {
  vi.useRealTimers();
});

function show(end: string) {
  // The start lies five minutes before the faked now, so an end at 10:05 puts the bar at half.
  const countdown = new Countdown({ start: '05/04/2026 09:55:00', end });
  document.body.replaceChildren(countdown.el);
  countdown.renderNow();
  countdown.setRunning(true);
  return countdown;
}

const read = (selector: string) => document.querySelector(selector)!.textContent;
const getWidth = () => document.querySelector<HTMLElement>('.fill')!.style.width;

test('an offer counts down in the units that are left, and tells a screen reader once', () => {
  const { el } = show('05/05/2026 10:00:06');
  expect(read('.time')).toBe('');
  vi.advanceTimersByTime(1000);
  expect(read('.time')).toBe('1g 5s');
  // Seven seconds have now passed, which leaves 86,399 seconds. The label still names the day,
  // because the first tick alone wrote it.
  vi.advanceTimersByTime(6000);
  expect(read('.time')).toBe('23h 59m 59s');
  expect(el.ariaLabel).toBe('Scade tra 1 giorni ');
});

test('out of sight it rests, and is right again afterwards', () => {
  const countdown = show('2026-05-04T10:05:00');
  expect(getWidth()).toBe('50%');
  countdown.setRunning(false);
  expect(vi.getTimerCount()).toBe(0);
  vi.advanceTimersByTime(180_000);
  countdown.setRunning(true);
  vi.advanceTimersByTime(1000);
  // After 181 seconds 119 are left, and 481 of 600 have passed: 80%.
  expect(read('.time')).toBe('1m 59s');
  expect(getWidth()).toBe('80%');
  vi.advanceTimersByTime(300_000);
  expect(read('.time')).toBe('0s');
  expect(vi.getTimerCount()).toBe(0);
});

test.each(['05/04/2026 09:59:00', 'domani'])(
  'an end that has passed or makes no sense: %s',
  end => {
    show(end);
    expect([read('.time'), getWidth(), vi.getTimerCount()]).toEqual(['0s', '', 0]);
  },
);
