/*
 * Drives swipe rows inside a real list with synthetic pointer events and checks where the drawer
 * moves, where it rests and which events reach the list. Each test opens a list of two rows, drags
 * one and reads the drawer's inline transform. A drag stays in progress until the function it
 * returned is called, so a test can look at the row before and after the release.
 */
import { expect, test, vi } from 'vitest';
import { Collection, Model } from '../../backbone';
import '../../styles/base.css';
import type { ListItemViewOptions } from './ListItemView';
import { ListView } from './ListView';
import { SwipeListItemView, type SwipeListItemViewOptions } from './SwipeListItemView';

async function openList(swipeOptions: Partial<SwipeListItemViewOptions> = {}) {
  const rows: SwipeListItemView[] = [];
  const list = new ListView({ collection: new Collection([new Model(), new Model()]) });
  // Must be replaced before the list renders, since the list gets its rows from here.
  list.getListItemViewAtIndexWithOptions = (_index: number, options: ListItemViewOptions) => {
    const row = new SwipeListItemView({ ...options, ...swipeOptions });
    rows.push(row);
    return row;
  };
  const events: string[] = [];
  list.on('all', name => events.push(name));
  document.body.replaceChildren(list.render().el);
  await vi.waitFor(() => expect(rows.map(row => row.rendered)).toEqual([true, true]));
  return { list, rows, events };
}

function drag(row: SwipeListItemView, ...distances: [x: number, y?: number][]) {
  // The events have to bubble: the row listens for the press on its own element, for moves and the
  // release on the document.
  const point = (type: string, clientX: number, clientY: number) =>
    row.drawer.dispatchEvent(new PointerEvent(type, { clientX, clientY, bubbles: true }));
  point('pointerdown', 200, 50);
  for (const [x, y = 0] of distances) point('pointermove', 200 + x, 50 + y);
  // The position doesn't matter here, as the row settles by its last move.
  return () => point('pointerup', 0, 0);
}

/**
 * The inline style holds the target of a transition at once, so no animation has to finish.
 */
const expectAt = (row: SwipeListItemView, x: number) =>
  vi.waitFor(() => expect(row.drawer.style.transform).toBe(`translate3d(${x}px, 0px, 0px)`));

// Friction starts at 80, so 180 shows sqrt(80 * 180) = 120. For -900 the root is about 268, and
// the cap of half the row's width gives 195: the row must be 390 or 391 pixels wide.
test.each([
  { drag: 60, shown: 60, rest: 0, events: ['dragging:start', 'dragging:end'] },
  { drag: 70, shown: 70, rest: 88, events: ['dragging:start', 'swipe:left', 'dragging:end'] },
  { drag: 180, shown: 120, rest: 88, events: ['dragging:start', 'swipe:left', 'dragging:end'] },
  { drag: -900, shown: -195, rest: -88, events: ['dragging:start', 'swipe:right', 'dragging:end'] },
  { drag: 70, shown: 0, rest: 0, events: ['dragging:start', 'dragging:end'], left: false },
])('a row dragged by $drag shows $shown and rests at $rest', async testCase => {
  const { drag: distance, shown, rest, events: expected, ...options } = testCase;
  const { rows, events } = await openList(options);
  const release = drag(rows[0]!, [distance]);
  await expectAt(rows[0]!, shown);
  release();
  await expectAt(rows[0]!, rest);
  expect(events).toEqual(expected);
});

test('the finger feels the threshold, also on its way back', async () => {
  const vibrateCallback = vi.fn();
  const { rows } = await openList({ vibrateCallback });
  // With a width of 64, the second move crosses the threshold and the last one crosses back; 70
  // changes nothing.
  drag(rows[0]!, [63], [64], [70], [63]);
  expect(vibrateCallback).toHaveBeenCalledTimes(2);
});

test('an open row goes on from where it is, and closes when another is touched', async () => {
  const { rows } = await openList();
  const [first, second] = rows as [SwipeListItemView, SwipeListItemView];
  first.openDrawer('left_active', false);
  // Counts from the resting place: 88 - 20 = 68, still at least 64, so the release opens the row
  // again.
  const release = drag(first, [-20]);
  await expectAt(first, 68);
  release();
  await expectAt(first, 88);
  // A press without a move is enough to send "dragging:start" through the list to the first row.
  drag(second);
  await expectAt(first, 0);
  expect(first.status).toBe('normal');
});

test('a row with another model is closed', async () => {
  const { list, rows } = await openList();
  rows[0]!.openDrawer('right_active');
  await expectAt(rows[0]!, -88);
  list.setCollection([new Model()]);
  await expectAt(rows[0]!, 0);
});
