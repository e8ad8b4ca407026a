/*
 * Pushes a plain page over the tested one and pops it again, reading `aria-hidden` on page and bar
 * after each step.
 */
import { expect, test, vi } from 'vitest';
import { BarView, PageView, State, ViewStack } from '#framework';
import { PageViewWithAriaHiddenHandler } from './PageViewWithAriaHiddenHandler';

test('screen readers pass over a covered page and its bar', async () => {
  const calls: string[] = [];
  // These replace the optional hooks that the page calls on its bar, and record their order.
  const bar = Object.assign(new BarView(), {
    activate: () => calls.push('activate'),
    deactivate: () => calls.push('deactivate'),
  });
  const viewstack = new ViewStack();
  const state = new State({ viewstack });
  const page = new PageViewWithAriaHiddenHandler({ state });
  page.addSubView('navigationBar', bar);
  const readHidden = () => [page, bar].map(view => view.el.getAttribute('aria-hidden'));

  viewstack.pushView(page);
  expect(readHidden()).toEqual(['false', 'false']);
  viewstack.pushView(new PageView({ state }));
  expect(readHidden()).toEqual(['true', 'true']);
  viewstack.popView();
  // The return is awaited, as it need not be complete when `popView` returns.
  await vi.waitFor(() => expect(readHidden()).toEqual(['false', 'false']));
  expect(calls).toEqual(['activate', 'deactivate', 'activate']);
});
