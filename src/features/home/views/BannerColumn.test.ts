/*
 * Runs the real column and list in a laid-out page, with small views in place of the widgets.
 * Showing records resets the list and renders it; the views then note in one shared array what the
 * column tells them. Pauses, frames and the observer make much of this late, so the tests wait for
 * results instead of reading them at once.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { AppView } from '#framework';
import { type Banner, HomeBanners } from '../models/HomeBanners';
import { BannerColumn } from './BannerColumn';
import { BannerView, type PromotionEvent } from './BannerView';

/**
 * Entries of two parts tell of sight, those of three of analytics.
 */
const heard: unknown[][] = [];

class NotedView extends BannerView {
  /**
   * The id as text lets the tests read the order from the page.
   */
  onRender() {
    this.el.textContent = String(this.model.id ?? '');
  }

  onSightChange(isInSight: boolean) {
    heard.push([this.model.id, isInSight]);
  }

  toAnalyticsOfPromotion(event: PromotionEvent, slot: string) {
    heard.push([this.model.id, event, slot]);
  }
}

class BrokenView extends NotedView {
  preinitialize() {
    // Thrown while the widget is constructed, which is inside the column's `try`.
    throw new Error('Broken');
  }
}

// Vitest moves this call above the imports. The view classes are read only when a widget is
// loaded, by which time they exist.
vi.mock('./widgets', () => ({
  loadWidget: async (type: string) =>
    ({ title: AppView, extra_discount: BrokenView })[type] ?? NotedView,
}));

let banners: HomeBanners;
let column: BannerColumn;

const cell = { column: 'A', row: 1, size: 'THREEXONE' };
const show = (...records: object[]) => {
  banners.reset({ zelAppComponents: records } as never, { parse: true } as object);
  return column.renderBanners();
};
const listShown = () => [...column.el.children].map(({ textContent }) => textContent);

beforeEach(() => {
  heard.length = 0;
  banners = new HomeBanners();
  column = new BannerColumn({ collection: banners });
  document.body.innerHTML = `
    <style>.banner { height: 220px }</style>
    <div class="scroller" style="height: 500px; overflow: auto"></div>`;
  // Must come before the first render, when the column looks for the scroller around it to observe
  // against.
  document.querySelector('.scroller')!.append(column.el);
});

afterEach(() => column.destroy());

test('a banner that can’t be built, or a flyer, leaves the others and their numbers alone', async () => {
  // The column hands the failure to `reportError`, which arrives here as an event of the window.
  const onError = vi.fn((event: Event) => event.preventDefault());
  addEventListener('error', onError, { once: true });
  const onReady = vi.fn();
  column.on('ready', onReady);
  // Numbers follow the places in the list, not what stands: the flyer keeps 2 and the broken
  // banner 3, so the last one has 4.
  await show(
    { uid: 'flyer', compType: 'FLYER', canvasCode: 'v1', ...cell },
    { uid: 'broken', compType: 'EXTRADISCOUNT', ...cell },
    { uid: 'shown', compType: 'STORE', ...cell },
  );
  await vi.waitFor(() => expect(listShown()).toEqual(['', 'shown']));
  await vi.waitFor(() => expect(onReady).toHaveBeenCalledOnce());
  expect(onError).toHaveBeenCalledOnce();
  // The empty carousel that every page begins with has the first place.
  await vi.waitFor(() => expect(heard).toContainEqual(['shown', 'view', '4']));
});

test('tells each banner whether it is seen, and once that all of it was', async () => {
  const stores = ['A', 'B', 'C'].map(uid => ({ uid, compType: 'STORE', ...cell }));
  await show(...stores);
  const scroller = document.querySelector('.scroller')!;
  const listSeen = () => heard.filter(([id]) => id === 'C');
  expect(listSeen()).toEqual([]);
  // 9999 is cut to the end of the scroller. C is reached twice, yet its view is told once.
  for (const top of [9999, 0, 9999]) {
    scroller.scrollTop = top;
    await vi.waitFor(() =>
      expect(listSeen().findLast(({ length }) => length === 2)?.[1]).toBe(top > 0),
    );
  }
  // Tells the banners in sight at once, so no wait is needed before the check.
  column.setShown(false);
  expect(listSeen()).toEqual([
    ['C', true],
    ['C', 'view', '4'],
    ['C', false],
    ['C', true],
    ['C', false],
  ]);
});

test('of a new list only what is new is built, and nothing goes before it stands', async () => {
  const listStores = (names: string) =>
    [...names].map(uid => ({ uid, compType: 'STORE', ...cell }));
  await show(...listStores('ABCD'));
  await vi.waitFor(() => expect(listShown()).toEqual(['', 'A', 'B', 'C', 'D']));
  // Skips A and B: `third` is the element of C.
  const [hero, , , third] = column.el.children;
  const { offsetHeight } = column.el;

  // Both run at the same time. The newer list makes the older one drop X after its pause instead
  // of inserting it.
  const older = show(...listStores('AXC'));
  const newest = show(...listStores('AYCEF'));
  await older;
  expect(column.el.offsetHeight).toBe(offsetHeight);
  await newest;
  // Y takes the place of B and E that of D, while A and C keep their elements.
  await vi.waitFor(() => expect(listShown()).toEqual(['', 'A', 'Y', 'C', 'E', 'F']));
  expect([column.el.children[0], column.el.children[3]]).toEqual([hero, third]);
});

test('the place in the grid follows the banner', () => {
  const model = new (banners.model as typeof Banner)({ column: 'B', row: 3, size: '2x1' });
  const view = new BannerView({ model });
  const listClasses = () => [...view.el.classList].filter(name => /^(row|col|size)-/.test(name));
  model.set({ row: 5 });
  // Row 5 gives `row-4`. On a phone the column and size classes are fixed, whatever the model
  // says.
  expect(listClasses()).toEqual(
    view.isSmartphone ? ['col-a', 'row-4', 'size-smartphone'] : ['col-b', 'row-4', 'size-2x1'],
  );
});
