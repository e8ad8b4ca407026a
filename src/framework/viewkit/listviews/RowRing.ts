import type { Model } from '../../backbone';
import { translate3d } from '../utils/style';
import type { ListItemView } from './ListItemView';
import type { Position } from './ListLayout';
import type { ListView } from './ListView';

/** The rows this near to the view are ready: a quick finger gets so far in a slow frame. */
const READY_DISTANCE = 250;

/** A row element and the item that it shows at the moment. */
interface Slot<Item extends Model> {
  el: HTMLElement;
  index: number;
  column: number;
  view?: ListItemView<Item>;
}

/**
 * The few elements that show the rows of a long list. They are used in turn: of twenty, the fourth
 * shows item 3, then item 23, then item 43.
 */
export class RowRing<Item extends Model> {
  readonly el = document.createElement('div');
  private slots: Slot<Item>[] = [];
  private firstIndex = 0;

  constructor(private list: ListView<Item>) {
    this.el.className = 'listview-placeholder-container';
    this.addSlots(list.options.placeholders);
  }

  /** Makes sure that the rows in view and near it are there; `force` draws every row anew. */
  show(positions: Position<Item>[], force = false) {
    const { startIndex, endIndex } = this.list.getStartEndIndex(READY_DISTANCE);
    const isShown = this.firstIndex <= startIndex && endIndex < this.firstIndex + this.slots.length;
    if (isShown && !force) return;

    this.addSlots(Math.max(this.countNeededSlots(), endIndex - startIndex + 1));
    const { length } = this.slots;
    // All spare rows go ahead of the movement: several at once are less work than one by one.
    const first = startIndex < this.firstIndex ? endIndex + 1 - length : startIndex;
    this.firstIndex = Math.max(0, Math.min(first, positions.length - length));

    for (let index = this.firstIndex; index < this.firstIndex + length; index += 1) {
      const slot = this.slots[index % length]!;
      if (slot.index === index && !force) continue;
      slot.index = index;
      this.updateSlot(slot, positions[index]);
    }
  }

  /** The row that an element belongs to. */
  findView(element: Element) {
    return this.slots.find(({ el }) => el.contains(element))?.view;
  }

  destroy() {
    for (const { view } of this.slots) view?.destroy();
  }

  /** Enough for the rows in view and near it, and half as many to spare. */
  private countNeededSlots() {
    const { itemHeight, itemWidth, itemsPerRow } = this.list.options;
    const length = this.list.getListSize() + 2 * READY_DISTANCE;
    const rows = length / (this.list.isVertical() ? itemHeight : itemWidth) + 1;
    return Math.ceil(1.5 * rows) * itemsPerRow;
  }

  private addSlots(count: number) {
    while (this.slots.length < count) {
      const el = document.createElement('div');
      el.className = this.list.options.itemClass;
      this.el.append(el);
      this.slots.push({ el, index: -1, column: -1 });
    }
  }

  private updateSlot(slot: Slot<Item>, position?: Position<Item>) {
    const { el } = slot;
    el.style.display = position ? '' : 'none';
    if (!position) return;

    const { model, column, left, top } = position;
    slot.view ??= this.createView(slot, model);
    slot.view.setModel(model).render();
    translate3d(el, left, top, 0, true);
    if (column !== slot.column) {
      el.classList.remove(`col-${slot.column}`);
      el.classList.add(`col-${column}`);
      slot.column = column;
    }
  }

  private createView({ el, index }: Slot<Item>, model: Item) {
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
