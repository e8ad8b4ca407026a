/*
 * Checks ListView through what a browser really lays out: the helpers read rectangles, scroll
 * offsets and visibility, so these tests need a real page. A test mounts a list with open or
 * openList, changes its collection, options, size or scroll offset, waits, and then compares the
 * rows on screen. The waits matter because the list defers its work to microtasks, timers, scroll
 * events and a ResizeObserver, and a check made straight after a change would see the old rows.
 */
import { expect, test, vi } from 'vitest';
import { type Example, mount } from '../../../examples/Example';
import { endlessListExample, gridExample, groupsExample } from '../../../examples/ListViewExample';
import { Collection, Model } from '../../backbone';
import { AppCollection } from '../../models/AppCollection';
import { requestNextAnimationFrame } from '../utils/frames';
import { ListView, type ListViewOptions } from './ListView';

/**
 * String(model) gives the id, so that models can be compared with the texts of their rows.
 */
class Item extends Model {
  toString() {
    return this.id;
  }
}

/** Its items may bring their own size. */
class SizedList extends ListView {
  /**
   * A model without a size yields undefined. The expected places show that the list then falls
   * back to its default of 120 pixels, as it does for NaN.
   */
  getListItemSizeAtIndexWithOptions(_index: number, { model }: { model: Model }) {
    return model.get('size');
  }
}

/**
 * Ids count on from `start`, so a later batch doesn't collide with an earlier one: createItems(30,
 * 50) gives item 50 to item 79.
 */
const createItems = (count: number, start = 0) =>
  Array.from({ length: count }, (_, index) => new Item({ id: `item ${start + index}` }));

/**
 * The promise hands its own resolve function to requestNextAnimationFrame as the callback.
 */
const nextFrames = () => new Promise(requestNextAnimationFrame);

/**
 * Two waits are needed. The list is built after a timer and a frame, which sets `rendered`, but
 * its rows come only with the first call of its ResizeObserver, which the further wait lets
 * through.
 */
async function open(example: Example) {
  const list = mount(example) as unknown as ListView;
  await vi.waitFor(() => expect(list.rendered).toBe(true));
  await nextFrames();
  return list;
}

const openList = (options: Partial<ListViewOptions>) =>
  open({ title: '', create: () => new SizedList(options) });

/**
 * The browser clamps the offset to the end of the content, and it fires the scroll event with a
 * coming frame, not at the assignment. Without the wait the rows would still be those of the old
 * offset.
 */
async function scroll(list: ListView, offset: number) {
  list.el.scrollTop = offset;
  await nextFrames();
}

/** The rows in view, from the top left to the bottom right, with their places in the content. */
function getRows({ el, container }: ListView) {
  // Rows are filtered against the box of the list but placed relative to the container, so the
  // places returned don't depend on the scroll offset. Rows that merely touch an edge of the view
  // don't count.
  const view = el.getBoundingClientRect();
  const content = container.getBoundingClientRect();
  return [...el.querySelectorAll<HTMLElement>('.listview-placeholder-container > *')]
    .map(row => ({ text: row.textContent, place: row.getBoundingClientRect() }))
    .filter(
      ({ place: { left, top, right, bottom } }) =>
        left < view.right && right > view.left && top < view.bottom && bottom > view.top,
    )
    .sort((a, b) => a.place.top - b.place.top || a.place.left - b.place.left)
    .map(({ text, place }) => ({
      text,
      top: place.top - content.top,
      left: Math.round(place.left - content.left),
    }));
}

const getTexts = (list: ListView) => getRows(list).map(({ text }) => text);

/**
 * The constant identifier makes start, move and end belong to one finger, and a cancelable event
 * lets a listener prevent the browser's default.
 */
const touch = (list: ListView, type: string, pageY: number) => {
  const changedTouches = [new Touch({ identifier: 1, target: list.el, pageY })];
  list.el.dispatchEvent(new TouchEvent(type, { changedTouches, cancelable: true }));
};

// Products are numbered from 1 and rows are 260 pixels high. At offset 700 with 2 columns,
// floor(700 / 260) * 2 = 4 is the first index, so the first number is 5. The offsets include long
// jumps, a step back and one far beyond the end.
test.each([2, 3, 4])('ten thousand products, %i to a row, scroll without gaps', async columns => {
  const list = await open(gridExample);
  list.setItemsPerRow(columns);
  // setItemsPerRow takes effect only after a timer of 100 milliseconds.
  await vi.waitFor(() => expect(list.options.itemsPerRow).toBe(columns));

  for (const offset of [0, 700, 1500, 200_000, 199_000, 10_000_000, 100]) {
    await scroll(list, offset);
    // Read back from the element, as 10,000,000 is cut down to the last possible offset.
    const { scrollTop, clientHeight } = list.el;
    const first = Math.floor(scrollTop / 260) * columns;
    const end = Math.min(Math.ceil((scrollTop + clientHeight) / 260) * columns, 10_000);
    const numbers = getTexts(list).map(text => Number(text.match(/\d+/)));
    expect(numbers).toEqual(Array.from({ length: end - first }, (_, index) => first + index + 1));
  }
  // The number of elements must stay small however many products there are, since rows are used
  // again.
  expect(list.el.querySelectorAll('.example-card').length).toBeLessThan(50);
});

// Offset 2600 is row 10, which starts with index 20 at 2 to a row. At 3 to a row that index falls
// in row 6 (18, 19, 20), so the list moves to 6 * 260 = 1560 and the product numbered 21 is third
// in view.
test('a wider grid keeps the first product in view', async () => {
  const list = await open(gridExample);
  await scroll(list, 2600);
  list.setItemsPerRow(3);
  await vi.waitFor(() => expect(list.el.scrollTop).toBe(6 * 260));
  await nextFrames();
  expect(getTexts(list)[2]).toContain(' 21€');
});

// At 30 pixels a row, offset 600 starts with item 20. The 29 rows expected are more than the 20
// that `placeholders` sets as the least, so the list must add row elements to fill the view.
test('a tall screen of small rows gets as many as it needs', async () => {
  const list = await openList({ collection: new Collection(createItems(100)), itemHeight: 30 });
  await scroll(list, 600);
  expect(getTexts(list)).toEqual(Array.from({ length: 29 }, (_, index) => `item ${20 + index}`));
});

// In the second case the row starts after 20 free pixels and takes the longer size, 150, so the
// next one starts at 170 and ends at 170 + 120 = 290. In the third, headers take 30 pixels: A
// stands at 30 to 150, the B header ends at 180, the item without a group wraps to 300, and C
// follows its header at 420 + 30 = 450.
test.each([
  {
    name: 'three items to a row',
    options: { itemsPerRow: 3 },
    items: [100, 100, 100, 100, 100, 100, 100],
    tops: [0, 0, 0, 100, 100, 100, 200],
    length: 300,
  },
  {
    name: 'a row as long as its longest item, after free room',
    options: { itemsPerRow: 2, headerSize: 20 },
    items: [100, 150, Number.NaN],
    tops: [20, 20, 170],
    length: 290,
  },
  {
    name: 'groups that each start a row; an item without a group stays in the last one',
    options: { itemsPerRow: 2, groupBy: 'group' },
    items: ['A', 'B', 'B', undefined, 'C'],
    tops: [30, 180, 180, 300, 450],
    length: 570,
  },
])('places $name', async ({ options, items, tops, length }) => {
  // NaN is a number too and becomes a size. The undefined entry becomes a model whose group is
  // undefined.
  const models = items.map(item =>
    typeof item === 'number' ? new Model({ size: item }) : new Model({ group: item }),
  );
  const list = await openList({ collection: new Collection(models), ...options });
  expect(getRows(list).map(({ top }) => top)).toEqual(tops);
  expect(list.container.clientHeight).toBe(length);
});

// Headers are 40 pixels high and rows 72. Lazio has 3 rows, so the next header stands at 40 + 3 *
// 72 = 256, and it is Sicilia that takes this place once Lombardia is gone.
test('headers stand where their groups begin, and end with them', async () => {
  const list = await open(groupsExample);
  const getHeaders = () =>
    [...list.el.querySelectorAll<HTMLElement>('.ui-list-group')].map(el => [
      el.textContent,
      el.offsetTop,
    ]);
  expect(getHeaders()).toEqual([
    ['Lazio', 0],
    ['Lombardia', 40 + 3 * 72],
    ['Sicilia', 80 + 10 * 72],
    ['Toscana', 120 + 14 * 72],
  ]);
  list.collection.remove(list.collection.where({ region: 'Lombardia' }));
  await nextFrames();
  expect(getHeaders()).toEqual([
    ['Lazio', 0],
    ['Sicilia', 40 + 3 * 72],
    ['Toscana', 80 + 7 * 72],
  ]);
  // Groups follow the order of the collection and aren't merged by name: the new item comes last,
  // after Toscana, and opens a group of its own there.
  list.collection.add({ id: 'Rieti', region: 'Lazio' }); // a second group of the same name
  await nextFrames();
  expect(getHeaders().at(0)).toEqual(['Lazio', 0]);
  expect(getHeaders().at(-1)).toEqual(['Lazio', 120 + 12 * 72]);
});

test('follows its collection: one layout for a burst, and back to the start after a reset', async () => {
  const list = await openList({ collection: new Collection(createItems(50)), emptyText: 'Vuoto' });
  await scroll(list, 50 * 120);
  // The spy counts layouts, as a layout measures every item once. One layout of 80 items makes 80
  // calls, while one after each of the 30 additions would make 51 + 52 + ... + 80 = 1965.
  const measure = vi.spyOn(list, 'getListItemSizeAtIndexWithOptions');
  for (const item of createItems(30, 50)) list.collection.add(item);
  await nextFrames();
  expect(measure).toHaveBeenCalledTimes(80);
  expect(list.container.clientHeight).toBe(80 * 120);

  list.collection.reset(createItems(4));
  await nextFrames();
  // Both changes fall into one update: item 1 leaves, and item 4 goes before item 0.
  list.collection.remove(list.collection.at(1));
  list.collection.add(createItems(1, 4), { at: 0 });
  await nextFrames();
  // Reads the rows in document order, unlike getTexts, which sorts them by place. Spare row
  // elements stay in the document but hidden, so they are left out.
  const readDocument = () =>
    [...list.el.querySelectorAll<HTMLElement>('.ui-list-item')]
      .filter(row => row.checkVisibility())
      .map(row => row.textContent);
  expect(readDocument()).toEqual(['item 4', 'item 0', 'item 2', 'item 3']);
  list.collection.comparator = 'id';
  list.collection.sort();
  await nextFrames();
  expect(readDocument()).toEqual(['item 0', 'item 2', 'item 3', 'item 4']);
  // Document order and order on screen must agree after the sort.
  expect(getTexts(list)).toEqual(readDocument());

  list.collection.reset(createItems(3, 7));
  await nextFrames();
  expect(getRows(list)).toMatchObject([
    { text: 'item 7', top: 0 },
    { text: 'item 8', top: 120 },
    { text: 'item 9', top: 240 },
  ]);

  list.collection.reset();
  await nextFrames();
  expect(getRows(list)).toEqual([]);
  expect(list.el.querySelector('.listview-empty:not([hidden])')!.textContent).toBe('Vuoto');
});

test('the rows stand in the document as they are read, also when others come between them', async () => {
  const [a, b, c, d, e] = createItems(5);
  const collection = new Collection([a!, b!, c!]);
  const list = await openList({ collection });
  // Items a and c stay but swap their order, while b leaves and new ones come before and between
  // them.
  collection.reset([d!, c!, e!, a!]);
  await nextFrames();
  const rows = [...list.el.querySelectorAll<HTMLElement>('.ui-list-item')];
  const shown = rows.filter(row => row.checkVisibility()).map(row => row.textContent);
  expect(shown).toEqual(collection.map(String));
});

test('a grid that was turned, out of sight or not, has its products where they belong', async () => {
  const list = await open(gridExample);
  const { el } = list;
  // The wait lets the ResizeObserver report the empty size, so the list knows that it is hidden
  // and puts off its layout.
  const hide = async () => {
    el.hidden = true;
    await nextFrames();
  };
  // Checks numbers and left edges for a given size, with `first` as the expected first index. At
  // 390 by 844 and offset 2600, the end is ceil(3444 / 260) * 2 = 28, so products 21 to 28 are
  // expected, at 0 and 195 pixels.
  const expectRows = async (width: number, height: number, first: number) => {
    Object.assign(el.style, { width: `${width}px`, height: `${height}px` });
    el.hidden = false;
    await nextFrames();
    const { itemsPerRow } = list.options;
    const end = Math.ceil((el.scrollTop + height) / 260) * itemsPerRow;
    expect(getRows(list).map(({ text, left }) => [Number(text.match(/\d+/)), left])).toEqual(
      Array.from({ length: end - first }, (_, index) => [
        first + index + 1,
        Math.round((width / itemsPerRow) * (index % itemsPerRow)),
      ]),
    );
  };

  await expectRows(390, 400, 0); // above the keyboard
  await scroll(list, 2600);
  await expectRows(390, 844, 20);
  await expectRows(844, 390, 20);

  await hide();
  // While hidden, only the option changes. The new layout comes with the new size when the list is
  // shown, and index 20 then lies in the row that starts with 18.
  list.setItemsPerRow(3);
  await vi.waitFor(() => expect(list.options.itemsPerRow).toBe(3));
  await expectRows(820, 1180, 18);

  await hide();
  // A reset must also hold for a list that is out of sight: it opens at the first product, not at
  // the old place.
  list.reset();
  await expectRows(390, 844, 0);
});

test('says that it could not be loaded, or not to its end, and tries again', async () => {
  // Requests are held here instead of being sent, and the test answers them by hand. Popping each
  // one as it is answered makes an empty array mean that nothing is under way.
  const requests: { data?: object; success(items: object[]): void; error(): void }[] = [];
  class Items extends AppCollection {
    sync(_method: string, _collection: object, options: object) {
      requests.push(options as (typeof requests)[0]);
      return undefined as never;
    }
  }
  const collection = new Items();
  const list = await openList({ collection, infinite: true, emptyText: 'Vuoto' });
  list.onLoadMore = done => collection.loadMore(() => done());
  const names = Array.from({ length: 20 }, (_, id) => ({ id }));
  const tapRetry = () => list.el.querySelector<HTMLElement>('.ui-retry-view button')!.click();
  const readMessage = async () => {
    await nextFrames();
    // biome-ignore lint/performance/useDomNodeTextContent: hidden texts must not count.
    return list.el.innerText.match(/Vuoto|Non siamo .*?\./)?.[0];
  };

  collection.fetch({ data: { query: 'tv' } });
  list.refresh();
  // While the request is open there must be neither the empty text nor a failure, even though the
  // collection has no items.
  expect(await readMessage()).toBeUndefined();
  requests.pop()!.error();
  expect(await readMessage()).toBe("Non siamo riusciti a caricare l'elenco.");
  tapRetry();
  // The retry repeats the data of the failed fetch, not a bare request.
  expect(requests[0]!.data).toEqual({ query: 'tv' });
  requests.pop()!.success(names);
  expect(await readMessage()).toBeUndefined();

  await scroll(list, 10_000);
  requests.pop()!.error();
  expect(await readMessage()).toBe("Non siamo riusciti a caricare il resto dell'elenco.");
  // Coming back to the end would normally ask for more, but a list that holds a failure doesn't
  // count as near its end.
  await scroll(list, 0);
  await scroll(list, 10_000);
  expect(requests).toEqual([]); // it waits for the shopper or for the connection
  tapRetry();
  requests.pop()!.success([{ id: 20 }]);
  expect(await readMessage()).toBeUndefined();
  expect(list.getItemAtIndex(20)).toBeDefined();
});

// The press survives a move of 20 pixels, from 100 to 120, and ends at 21.
test('the row under the finger is pressed, and taps wait for one another', async () => {
  const list = await openList({ collection: new Collection(createItems(5)) });
  const onSelectItem = vi.fn<NonNullable<ListView['onSelectItem']>>();
  list.onSelectItem = onSelectItem;
  const row = list.el.querySelectorAll('.ui-list-item')[2]!;
  const point = (type: string, clientX: number) =>
    row.firstElementChild!.dispatchEvent(new PointerEvent(type, { clientX, bubbles: true }));

  point('pointerdown', 100);
  await nextFrames();
  point('pointermove', 120);
  expect(row.className).toContain('touch-active');
  point('pointermove', 121);
  expect(row.className).not.toContain('touch-active');

  const span = row.querySelector('span')!;
  span.click();
  // This tap is dropped, not queued: after `done` a new tap makes the second call.
  span.click();
  expect(onSelectItem).toHaveBeenCalledOnce();
  const [{ view, element }, done] = onSelectItem.mock.lastCall!;
  expect([String(view.model), element]).toEqual(['item 2', span]);
  done();
  span.click();
  expect(onSelectItem).toHaveBeenCalledTimes(2);
});

// The turn is noted at the first offset in a new direction, and the travel from there must exceed
// 50. From 10, offset 60 is exactly 50 away and says nothing, but 61 does. Upwards the count
// starts at 490, so 440 is silent and 439 tells.
test('tells of a new direction after 50 pixels', async () => {
  const list = await openList({ collection: new Collection(createItems(100)) });
  const directions: number[] = [];
  list.on('change:direction', direction => directions.push(direction));
  for (const offset of [10, 60, 61, 500, 490, 440]) await scroll(list, offset);
  expect(directions).toEqual([ListView.TOP_DOWN]);
  await scroll(list, 439);
  expect(directions).toEqual([ListView.TOP_DOWN, ListView.DOWN_TOP]);
});

// A horizontal list doesn't wait for `changeDirectionPan`, so one pixel back is enough.
test('a horizontal list tells of its direction at once', async () => {
  const collection = new Collection(createItems(100));
  const list = await openList({ collection, orientation: 'horizontal' });
  const directions: number[] = [];
  list.on('change:direction', direction => directions.push(direction));
  for (const offset of [1200, 1199]) {
    list.el.scrollLeft = offset;
    await nextFrames();
  }
  expect(directions).toEqual([ListView.LEFT_RIGHT, ListView.RIGHT_LEFT]);
  expect(getRows(list).map(({ text, left }) => [text, left])).toEqual(
    [10, 11, 12, 13].map(index => [`item ${index}`, index * 120]),
  );
});

test('asks for more within 100 pixels of the end, once at a time', async () => {
  const list = await openList({ collection: new Collection(createItems(20)), infinite: true });
  const onLoadMore = vi.fn<(done: () => void) => void>();
  list.onLoadMore = onLoadMore;
  const end = list.el.scrollHeight - list.el.clientHeight;
  // Exactly 100 pixels from the end isn't near enough, as the rest must be below `distance`.
  await scroll(list, end - 100);
  expect(onLoadMore).not.toHaveBeenCalled();
  await scroll(list, end - 99);
  await scroll(list, end - 50);
  expect(onLoadMore).toHaveBeenCalledOnce();
  // Calls the `done` that the hook received, without which the list would not ask again.
  onLoadMore.mock.lastCall![0]();
  await scroll(list, end);
  expect(onLoadMore).toHaveBeenCalledTimes(2);
});

test('a pull of more than twice the indicator refreshes, without the way to the top', async () => {
  const list = await open(endlessListExample);
  const onRefresh = vi.fn<NonNullable<ListView['onRefresh']>>();
  list.onRefresh = onRefresh;
  // Starts the touch at offset `scrolled` and brings the list to its top while the finger is down,
  // so that part of the pull is spent on scrolling.
  const pull = async (distance: number, scrolled = 0) => {
    await scroll(list, scrolled);
    touch(list, 'touchstart', 100);
    await scroll(list, 0);
    touch(list, 'touchmove', 100 + distance);
    await nextFrames();
    touch(list, 'touchend', 100 + distance);
  };
  const indicator = list.el.querySelector<HTMLElement>('.ui-pull-to-refresh')!;

  await pull(120);
  // Of 320 pixels, 200 go into reaching the top. The remaining 120 are exactly twice the
  // indicator's 60, which isn't more than twice.
  await pull(320, 200);
  expect(onRefresh).not.toHaveBeenCalled();
  await pull(400);
  expect(onRefresh).toHaveBeenCalledOnce();
  // The first refresh is still open, so this pull must not start a second one.
  await pull(400);
  expect(onRefresh).toHaveBeenCalledOnce();
  await vi.waitFor(() => expect(indicator.style.transform).toContain('60px'));

  // A failed refresh must also put the indicator away and let the list scroll again.
  onRefresh.mock.lastCall![0](false);
  await vi.waitFor(() => expect(indicator.style.transform).toBe('translate3d(0px, 0px, 0px)'));
  expect(list.el.style.overflowY).toBe('auto');
});

test('a destroyed list lets go of its models', async () => {
  const item = createItems(1)[0]!;
  const collection = new Collection([item]);
  // Grouping by id gives the list a group header too, so that the groups are also taken down.
  const list = await openList({ collection, groupBy: 'id' });
  const change = vi.spyOn(list.findItemView(list.el.querySelector('span')!)!, 'onRender');
  list.destroy();
  await nextFrames();
  // Both a model that had a row and the collection change after the end, and neither may draw a
  // row again.
  item.set({ name: 'new' });
  collection.add(createItems(1, 1));
  await nextFrames();
  expect(change).not.toHaveBeenCalled();
  expect(document.body.children.length).toBe(0);
});
