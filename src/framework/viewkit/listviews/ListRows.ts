import type { Model } from '../../backbone';
import { cancelNextAnimationFrame, requestNextAnimationFrame } from '../utils/frames';
import { translate3d } from '../utils/style';
import type { ListItemView } from './ListItemView';
import type { Position } from './ListLayout';
import type { ListView } from './ListView';

/** Rows this near to the view can't wait: a quick finger gets so far in a slow frame. */
const NEAR_DISTANCE = 200;
/** When rows this near are missing, those ahead are drawn, one in a frame ... */
const READY_DISTANCE = 400;
/** ... until so much is ready. A few rows in successive frames are less work than one by one. */
const AHEAD_DISTANCE = 1500;

/** An element that shows one item after the other. */
export interface ListRow<Item extends Model = Model> {
  el: HTMLElement;
  view?: ListItemView<Item>;
  position?: Position<Item>;
}

/** The few elements that show the rows of a long list: those far from the view are used again. */
export class ListRows<Item extends Model> {
  readonly el = document.createElement('div');
  /** By their models. Those that have shown theirs longest come first. */
  private shown = new Map<Item, ListRow<Item>>();
  private unused: ListRow<Item>[];
  /** The first and the last item that should be ready, and whether all between them are. */
  private range = { startIndex: 0, endIndex: -1 };
  private isReady = true;
  private nextFrame = 0;

  constructor(private list: ListView<Item>) {
    this.el.className = 'listview-placeholder-container';
    this.unused = Array.from({ length: list.options.placeholders }, () => this.add());
  }

  /** Shows the rows that have come into view or near it, and one of those to be ready. */
  show() {
    const hasMoved = this.followView();
    if (this.isReady && !hasMoved) return;
    const missing = this.getReadyPositions().filter(({ model }) => !this.shown.has(model));
    this.isReady = missing.length === 0;
    cancelNextAnimationFrame(this.nextFrame);
    const isFirst = this.shown.size === 0; // whoever opens a list waits only for what is in view
    const { startIndex, endIndex } = this.list.getStartEndIndex(isFirst ? 0 : NEAR_DISTANCE);
    const next =
      missing.find(({ index }) => index > endIndex) ??
      missing.findLast(({ index }) => index < startIndex);
    for (const position of missing) {
      const isNear = position.index >= startIndex && position.index <= endIndex;
      if (isNear || (!isFirst && position.start === next?.start)) this.showAt(position);
    }
    if (next) this.nextFrame = requestNextAnimationFrame(() => this.show());
  }

  /** Follows a new layout. Rows that still show the same are only moved, unless `isRedrawn`. */
  place(isRedrawn = false) {
    this.range = this.list.getStartEndIndex(READY_DISTANCE, AHEAD_DISTANCE);
    this.isReady = false;
    const { positions } = this.list.layout;
    const ready = new Map(this.getReadyPositions().map(position => [position.model, position]));
    const released: ListRow<Item>[] = [];
    let hasNewOrder = false;
    for (const [model, row] of this.shown) {
      const { index } = row.position!;
      // Far from the view, one that has kept its place may wait there until it is used again.
      const hasStayed = !isRedrawn && positions[index]?.model === model;
      const position = ready.get(model) ?? (hasStayed ? positions[index] : undefined);
      if (!position) {
        this.shown.delete(model);
        row.el.style.display = 'none';
        released.push(row);
        continue;
      }
      hasNewOrder ||= position.index !== index;
      this.move(row, position);
      if (isRedrawn) row.view!.renderNow();
    }
    this.unused.unshift(...released); // they have a view already
    this.show();
    if (hasNewOrder) this.sort(); // a further page, which comes while the list scrolls, changes none
  }

  /** The row that shows a model. */
  getRow(model?: Item) {
    return model && this.shown.get(model);
  }

  /** The row that an element belongs to. */
  findRow(element: Element) {
    return [...this.shown.values()].find(({ el }) => el.contains(element));
  }

  destroy() {
    cancelNextAnimationFrame(this.nextFrame);
    for (const { view } of [...this.shown.values(), ...this.unused]) view?.destroy();
  }

  /** Once the view comes near an end of what is ready, all spare rows go ahead of it. */
  private followView() {
    const { list, range } = this;
    const { startIndex, endIndex } = list.getStartEndIndex(READY_DISTANCE);
    if (endIndex > range.endIndex) {
      this.range = list.getStartEndIndex(READY_DISTANCE, AHEAD_DISTANCE);
    } else if (startIndex < range.startIndex) {
      this.range = list.getStartEndIndex(AHEAD_DISTANCE, READY_DISTANCE);
    }
    return this.range !== range;
  }

  private getReadyPositions() {
    const { startIndex, endIndex } = this.range;
    return this.list.layout.positions.slice(startIndex, endIndex + 1);
  }

  private showAt(position: Position<Item>) {
    const row = this.unused.shift() ?? this.takeFarRow() ?? this.add();
    const { el } = row;
    row.view ??= this.createView(el, position);
    row.view.setModel(position.model).renderNow();
    if (el.style.display) {
      el.style.display = '';
      this.putInOrder(row, position); // a row in use stays: to move it takes as long as to draw it
    }
    this.move(row, position);
    this.shown.set(position.model, row);
  }

  /** Keyboards and screen readers go through the rows as they stand in the document. */
  private putInOrder({ el }: ListRow<Item>, { index }: Position<Item>) {
    const { models } = this.list.collection;
    const previous = this.getRow(models[index - 1]);
    if (previous) previous.el.after(el);
    else this.getRow(models[index + 1])?.el.before(el);
  }

  /** Puts all rows in order: the list may have been sorted or filtered anew. */
  private sort() {
    const rows = [...this.shown.values()].sort(
      (one, other) => one.position!.index - other.position!.index,
    );
    let previous = rows[0]?.el;
    for (const { el } of rows.slice(1)) {
      const isBehind = previous!.compareDocumentPosition(el) & Node.DOCUMENT_POSITION_FOLLOWING;
      if (!isBehind) previous!.after(el);
      previous = el;
    }
  }

  private move(row: ListRow<Item>, position: Position<Item>) {
    const { column, start } = position;
    const previous = row.position;
    row.position = position;
    if (column === previous?.column && start === previous.start) return;
    const side = `${100 * column}%`; // of the row, whatever the width of the list becomes
    const [x, y] = this.list.isVertical() ? [side, start] : [start, side];
    translate3d(row.el, x, y, 0, true);
    if (column !== previous?.column) {
      row.el.classList.remove(`col-${previous?.column}`);
      row.el.classList.add(`col-${column}`);
    }
  }

  private takeFarRow() {
    const { startIndex, endIndex } = this.range;
    for (const [model, row] of this.shown) {
      const { index } = row.position!;
      if (index >= startIndex && index <= endIndex) continue;
      this.shown.delete(model);
      return row;
    }
    return undefined;
  }

  private add(): ListRow<Item> {
    const el = document.createElement('div');
    el.className = this.list.options.itemClass;
    el.style.display = 'none';
    this.el.append(el);
    return { el };
  }

  private createView(el: HTMLElement, { model, index }: Position<Item>) {
    const { list } = this;
    const view = list.getListItemViewAtIndexWithOptions(index, {
      el,
      model,
      state: list.state,
      parentList: list,
      removeOnDestroy: true,
    });
    list.listenTo(view, 'all', (name, ...args) => list.trigger(name, ...args));
    return view;
  }
}
