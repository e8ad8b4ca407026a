/*
 * Opens named samples of the rate example and compares the class names of the star elements, in
 * order, with what each rating should draw. The later test changes a rating by a tap and by code,
 * then checks that a tap leaves a view without editing alone.
 */
import { expect, test, vi } from 'vitest';
import { mount } from '../../examples/Example';
import { rateViewExample } from '../../examples/RateViewExample';
import type { RateView } from './RateView';

async function open(name: string) {
  const example = mount(rateViewExample);
  return vi.waitFor(() => {
    const view = example.getSubView<RateView>(name)!;
    expect(view.rendered).toBe(true);
    return view;
  });
}

const getStars = ({ el }: RateView) => Array.from(el.children, star => star.className).join(' ');

test.each([
  ['0', 'empty empty empty empty empty'],
  ['3.5', 'full full full half empty'],
  ['4.7', 'full full full full half'],
  ['5', 'full full full full full'],
])('shows a rating of %s', async (rate, stars) => {
  const view = await open(rate);
  expect(getStars(view)).toBe(stars);
  expect(view.el.ariaLabel).toBe(`${rate} su 5`);
});

test('a new rating comes from the program, and from a tap where that is allowed', async () => {
  const view = await open('edit');
  (view.el.children[3] as HTMLElement).click();
  await vi.waitFor(() => expect(getStars(view)).toBe('full full full full empty'));
  // The null changes nothing, so 1.5 stands: star 2 is half because 2 - 1 < 1.5, star 3 empty
  // because 3 - 1 is not.
  view.update('1.5').update(null);
  await vi.waitFor(() => expect(getStars(view)).toBe('full half empty empty empty'));

  const fixed = await open('2');
  (fixed.el.children[3] as HTMLElement).click();
  // A permitted tap would set the option at once, so this needs no wait for a render.
  expect(fixed.value()).toBe(2);
});
