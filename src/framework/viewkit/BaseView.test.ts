import { expect, test, vi } from 'vitest';
import { BaseView } from './BaseView';

test('scrolls to an element from wherever it stands', async () => {
  const view = new BaseView();
  view.el.style.cssText = 'height: 200px; overflow: auto';
  view.el.innerHTML = '<div style="height: 900px"></div><div style="height: 900px"></div>';
  document.body.replaceChildren(view.el);
  for (const start of [0, 300, 1400]) {
    view.el.scrollTop = start;
    view.scrollToElement(view.el, view.el.lastElementChild as HTMLElement, true, 50);
    await vi.waitFor(() => expect(view.el.scrollTop).toBe(850));
    view.scrollToElement(view.el.lastElementChild as HTMLElement);
    await vi.waitFor(() => expect(view.el.scrollTop).toBe(900));
  }
});
