/*
 * Checks where a scroll ends and when sub-views are destroyed, on real elements that the browser
 * lays out.
 */
import { expect, test, vi } from 'vitest';
import { BaseView } from './BaseView';

test('scrolls to an element from wherever it stands', async () => {
  const view = new BaseView();
  view.el.style.cssText = 'height: 200px; overflow: auto';
  view.el.innerHTML = '<div style="height: 900px"></div><div style="height: 900px"></div>';
  document.body.replaceChildren(view.el);
  // Each start has to lead to the same goal: from 300 the target's top is 600 below the view's,
  // and 300 + 600 - 50 = 850.
  for (const start of [0, 300, 1400]) {
    view.el.scrollTop = start;
    view.scrollToElement(view.el, view.el.lastElementChild as HTMLElement, true, 50);
    await vi.waitFor(() => expect(view.el.scrollTop).toBe(850));
    view.scrollToElement(view.el.lastElementChild as HTMLElement);
    await vi.waitFor(() => expect(view.el.scrollTop).toBe(900));
  }
});

test('a sub-view ends when another one replaces it, and with the view that keeps it', () => {
  const host = new BaseView();
  const [first, second, late] = [new BaseView(), new BaseView(), new BaseView()];
  const listEnded = () => [first, second, late].map(({ destroyed }) => destroyed);
  const onSave = vi.fn();
  host.listenTo(first, 'save', onSave);
  // Replacing a view by itself must skip `removeSubView`, which would destroy it and drop the
  // host's listener.
  host.addSubView('form', first).replaceSubView('form', first);
  first.trigger('save');
  expect([listEnded(), onSave.mock.calls.length]).toEqual([[false, false, false], 1]);
  host.replaceSubView('form', second);
  expect(listEnded()).toEqual([true, false, false]);
  expect(host.getSubView('form')).toBe(second);
  // Ends `second`, which is still kept; `late` comes after the end and is destroyed as it is
  // added.
  host.destroy();
  host.addSubView('retry', late);
  expect(listEnded()).toEqual([true, true, true]);
});
