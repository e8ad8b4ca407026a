import { render, type TemplateResult } from 'lit-html';
import { Collection, type Model } from '../../backbone';
import { __ } from '../../translate';
import { BaseView, type BaseViewOptions } from '../BaseView';
import type { State } from '../State';
import { getContextOptions } from '../utils/getContextOptions';
import { scrollTo } from '../utils/scrollTo';
import { overflowScrolling } from '../utils/style';
import { followTaps } from './followTaps';
import { ListGroupView, type ListGroupViewOptions } from './ListGroupView';
import { ListItemView, type ListItemViewOptions } from './ListItemView';
import { calculateLayout, findItemAt, type ListLayout } from './ListLayout';
import { PullToRefresh } from './PullToRefresh';
import { RowRing } from './RowRing';
import './ListView.css';

export interface ListViewOptions<Item extends Model = Model> extends BaseViewOptions {
  collection: Collection<Item>;
  orientation: 'vertical' | 'horizontal';
  /** The class of every row element. */
  itemClass: string;
  /** The size of an item along the list: its height, or its width in a horizontal list. */
  itemHeight: number;
  itemWidth: number;
  itemsPerRow: number;
  /** How many row elements there are at least. They are used in turn. */
  placeholders: number;
  /** Asks for more items `distance` pixels before the end. */
  infinite: boolean;
  distance: number;
  pullToRefresh: boolean;
  /** The indicator follows the finger. Otherwise the browser's own bounce shows it. */
  pullToRefreshWithOverscroll: boolean;
  /** The height of the indicator. A pull of more than twice this refreshes. */
  pullToRefreshSize: number;
  pullToRefreshContent: BaseView | TemplateResult | string;
  pullToRefreshClass: string;
  /** The class of the row under the finger. */
  touchActiveClassName: string;
  /** What stands in place of the rows of an empty collection. */
  emptyText: string;
  emptyView?: BaseView;
  /** Milliseconds until the list is built, say those of a page's animation. */
  delayedRender: number;
  headerView?: BaseView;
  footerView?: BaseView;
  /** Pixels left free before the first row. */
  headerSize: number;
  /** Pixels that the list moves in a new direction before it says so. */
  changeDirectionPan: number;
  /** The attribute, or the function of a model, whose value opens a new group when it changes. */
  groupBy?: string | ((model: Item) => unknown);
  groupWidth: number;
  groupHeight: number;
}

export interface ListSelection<Item extends Model = Model> {
  view: ListItemView<Item>;
  /** The innermost element under the finger. */
  element: Element;
}

/**
 * A collection of any length, shown by a few row elements: those that leave the view at one end come
 * back at the other with new content. Passes on every event of its rows, and triggers "scroll:start"
 * and "change:direction" with one of the four directions.
 */
export class ListView<Item extends Model = Model> extends BaseView {
  static readonly ORIENTATION_VERTICAL = 'vertical';
  static readonly ORIENTATION_HORIZONTAL = 'horizontal';
  static readonly TOP_DOWN = 1;
  static readonly DOWN_TOP = 2;
  static readonly LEFT_RIGHT = 4;
  static readonly RIGHT_LEFT = 8;

  declare options: ListViewOptions<Item>;
  declare collection: Collection<Item>;

  listWidth = 0;
  listHeight = 0;
  /** Holds the rows and the group headers. */
  readonly container = createElement('listview-container');
  private groupsContainer = createElement('listview-groups-container');
  private emptyElement = createElement('listview-empty empty');
  /** Both are there once the list is built. */
  private ring?: RowRing<Item>;
  private indicator?: PullToRefresh<Item>;

  private layout: ListLayout<Item> = { positions: [], groups: [], containerSize: 0 };
  private groupViews = new Map<unknown, BaseView>();
  /** How much of the rows has left the view. */
  private scrollOffset = 0;
  private scrollPosition = 0;
  private direction?: number;
  /** Where the present direction began, until the list has told of it. */
  private turnedAt?: number;

  private isUpdateDue = false;
  private isLoadingMore = false;
  private renderTimer = 0;
  private itemsPerRowTimer = 0;

  constructor(options: Partial<ListViewOptions<Item>> = {}) {
    super(options);
    const defaults: Partial<ListViewOptions<Item>> = {
      orientation: 'vertical',
      itemClass: 'ui-list-item',
      itemHeight: 120,
      itemWidth: 120,
      itemsPerRow: 1,
      placeholders: 20,
      infinite: false,
      distance: 100,
      pullToRefresh: false,
      pullToRefreshWithOverscroll: false,
      pullToRefreshSize: 60,
      pullToRefreshContent: __('Pull to refresh...'),
      pullToRefreshClass: 'ui-pull-to-refresh',
      touchActiveClassName: 'touch-active',
      emptyText: '',
      delayedRender: 0,
      headerSize: 0,
      changeDirectionPan: 50,
      groupWidth: 50,
      groupHeight: 30,
    };
    this.setDefaultOptions(getContextOptions('ListView'), defaults);
    this.setCollection(this.collection ?? []);
    this.debounce('triggerScrollStart');
    this.el.addEventListener('scroll', () => this.onScroll(), { passive: true });
    followTaps(this);
  }

  protected kitClass() {
    return 'ui-list-view';
  }

  // What a list of its own kind overrides

  /** The view of a row: it takes `options.el` as its element. */
  getListItemViewAtIndexWithOptions(
    _index: number,
    options: ListItemViewOptions<Item>,
  ): ListItemView<Item> {
    return new ListItemView(options);
  }

  /** The size of an item along the list. */
  getListItemSizeAtIndexWithOptions(_index: number, _options: { model: Item; state?: State }) {
    return this.isVertical() ? this.options.itemHeight : this.options.itemWidth;
  }

  getListGroupViewWithOptions(options: ListGroupViewOptions): BaseView {
    return new ListGroupView(options);
  }

  getListGroupSizeWithOptions(_options: { group: unknown; state?: State }) {
    return this.isVertical() ? this.options.groupHeight : this.options.groupWidth;
  }

  /** Whether there is more to ask for. */
  shouldLoadMore() {
    return true;
  }

  /** Hook: a row was tapped. Further taps wait until `done` is called. */
  onSelectItem?(selection: ListSelection<Item>, done: () => void): void;

  /** Hook: the end is near. The next request waits until `done` is called. */
  onLoadMore?(done: () => void): void;

  /** Hook: the list was pulled. It rests until `done` is called, with false after a failure. */
  onRefresh?(done: (success?: boolean) => void): void;

  // Building and updating

  /** Builds the list, once, after the delay that the options ask for. */
  render() {
    clearTimeout(this.renderTimer);
    this.renderTimer = window.setTimeout(() => super.render(), this.options.delayedRender);
    return this;
  }

  onRender(rendered: boolean) {
    if (rendered) return;
    const { orientation, emptyText, emptyView, headerView, footerView } = this.options;
    this.el.classList.add('overflow-scroll', orientation);
    this.resume();
    this.ring = new RowRing(this);
    if (this.options.pullToRefresh) this.indicator = new PullToRefresh(this);
    this.container.append(this.groupsContainer, this.ring.el);
    render([emptyText, emptyView?.el], this.emptyElement);
    render(
      [this.indicator?.el, headerView?.el, this.emptyElement, this.container, footerView?.el],
      this.el,
    );
    for (const view of [headerView, emptyView, footerView]) view?.render();

    this.sync();
    if ('fetching' in this.collection && this.collection.fetching) this.emptyElement.hidden = true;
  }

  onDestroy() {
    super.onDestroy();
    clearTimeout(this.renderTimer);
    clearTimeout(this.itemsPerRowTimer);
    this.ring?.destroy();
    for (const view of this.groupViews.values()) view.destroy();
  }

  getCollection() {
    return this.collection;
  }

  /** Shows another collection, or a plain list of models, from its start. */
  setCollection(items: Collection<Item> | Item[]) {
    if (this.collection) this.stopListening(this.collection);
    this.collection = items instanceof Collection ? items : new Collection(items);
    this.listenTo(this.collection, 'add remove sort sync', this.updateSoon);
    this.listenTo(this.collection, 'reset', this.reset);
    this.reset();
  }

  /** Goes back to the start and shows what the collection holds now. */
  reset() {
    this.el.scrollTo(0, 0);
    this.sync();
  }

  /** Shows what the collection holds now. */
  sync() {
    this.emptyElement.hidden = this.collection.length > 0;
    this.resizeContainer().updateAllContents();
  }

  /** Measures the list and draws it anew, after it was hidden, turned or given another size. */
  refresh() {
    requestAnimationFrame(() => this.sync());
    return this;
  }

  /** Lays out the items and gives the content its length. */
  resizeContainer() {
    if (!this.ring) return this;
    this.listWidth = this.el.clientWidth || this.listWidth;
    this.listHeight = this.el.clientHeight || this.listHeight;
    if (!this.listWidth || !this.listHeight) return this;
    this.measureScroll();
    this.layout = calculateLayout(this);
    this.container.style.setProperty('--length', `${this.layout.containerSize}px`);
    this.container.style.setProperty('--items-per-row', String(this.options.itemsPerRow));
    return this;
  }

  /** Draws every row anew. */
  updateAllContents() {
    if (!this.ring) return this;
    this.ring.show(this.layout.positions, true);
    this.renderGroups();
    return this;
  }

  /** Changes the width of a grid. The first item in view stays where it is. */
  setItemsPerRow(itemsPerRow: number) {
    clearTimeout(this.itemsPerRowTimer);
    if (itemsPerRow === this.options.itemsPerRow) return;
    // A device that is being turned has its new size by then.
    this.itemsPerRowTimer = window.setTimeout(() => {
      const side = this.isVertical() ? 'top' : 'left';
      const { startIndex } = this.getStartEndIndex();
      const before = this.layout.positions[startIndex]?.[side] ?? 0;
      this.options.itemsPerRow = itemsPerRow;
      this.resizeContainer();
      const after = this.layout.positions[startIndex]?.[side] ?? 0;
      this.el.scrollBy({ [side]: after - before });
      this.measureScroll();
      this.updateAllContents();
    }, 100);
  }

  setEmptyText(text: string) {
    this.options.emptyText = text;
    this.options.emptyView = undefined;
    render(text, this.emptyElement);
  }

  // Scrolling

  isVertical() {
    return this.options.orientation === 'vertical';
  }

  /** Holds the list still. */
  pause() {
    overflowScrolling(this.el, false);
    return this;
  }

  resume() {
    overflowScrolling(this.el, true, this.options.orientation);
    return this;
  }

  scrollTop(animated = false, duration?: number) {
    this.scrollTo(0, animated, duration, () => this.changeDirection(this.getDirection(false)));
  }

  scrollBottom(animated = false, duration?: number) {
    const { scrollHeight, scrollWidth } = this.el;
    const end = this.isVertical() ? scrollHeight : scrollWidth;
    this.scrollTo(end, animated, duration, () => this.changeDirection(this.getDirection(true)));
  }

  scrollTo(position: number, animated = false, duration = 200, done = () => {}) {
    this.pause(); // a list that still glides would fight against it
    const side = this.isVertical() ? 'scrollTop' : 'scrollLeft';
    scrollTo(this.el, position, animated ? duration : 0, side).then(() => {
      this.resume();
      done();
    });
  }

  /** Tells that the list is scrolled in this direction. */
  changeDirection(direction: number) {
    this.direction = direction;
    this.turnedAt = undefined;
    this.trigger('change:direction', direction);
  }

  /** Guarded: it tells of the first frame after half a second of rest. */
  triggerScrollStart() {
    this.trigger('scroll:start');
  }

  /** Asks for more items, unless that is under way. */
  loadMore() {
    if (this.isLoadingMore || !this.onLoadMore || !this.shouldLoadMore()) return;
    this.isLoadingMore = true;
    this.onLoadMore(() => {
      this.isLoadingMore = false;
    });
  }

  /** Refreshes as if the list had been pulled. */
  pullToRefresh() {
    this.indicator?.refresh();
  }

  isRefreshing() {
    return this.indicator?.isRefreshing ?? false;
  }

  /** The row that an element belongs to. */
  findItemView(element: Element) {
    return this.ring?.findView(element);
  }

  /** The length of the view along the list. */
  getListSize() {
    return this.isVertical() ? this.listHeight : this.listWidth;
  }

  /** The first and the last item in view, or within `margin` pixels of it. */
  getStartEndIndex(margin = 0) {
    const { positions } = this.layout;
    const side = this.isVertical() ? 'top' : 'left';
    const start = findItemAt(positions, side, this.scrollOffset - margin);
    const end = this.scrollOffset + this.getListSize() + margin;
    return {
      startIndex: start - (positions[start]?.column ?? 0), // its row may have others before it
      endIndex: findItemAt(positions, side, end),
    };
  }

  private onScroll() {
    const previous = this.scrollPosition;
    this.measureScroll();
    const travel = this.scrollPosition - previous;
    if (travel) this.followDirection(travel > 0);
    this.triggerScrollStart();
    this.ring?.show(this.layout.positions);
    const { infinite, distance } = this.options;
    const rest = this.layout.containerSize - this.scrollOffset - this.getListSize();
    if (infinite && rest < distance) this.loadMore();
  }

  private measureScroll() {
    const isVertical = this.isVertical();
    const { el, container } = this;
    this.scrollPosition = isVertical ? el.scrollTop : el.scrollLeft;
    this.scrollOffset = this.scrollPosition;
    if (this.options.headerView) {
      this.scrollOffset -= isVertical ? container.offsetTop : container.offsetLeft;
    }
  }

  /** Tells of a new direction when the list has gone some way in it: page bars follow it. */
  private followDirection(isForward: boolean) {
    const { scrollPosition } = this;
    const direction = this.getDirection(isForward);
    if (direction !== this.direction && scrollPosition > 0) {
      this.direction = direction;
      this.turnedAt = scrollPosition;
    }
    if (this.turnedAt === undefined) return;
    const travel = Math.abs(scrollPosition - this.turnedAt);
    if (travel > this.options.changeDirectionPan || !this.isVertical()) {
      this.changeDirection(direction);
    }
  }

  private getDirection(isForward: boolean) {
    if (this.isVertical()) return isForward ? ListView.TOP_DOWN : ListView.DOWN_TOP;
    return isForward ? ListView.LEFT_RIGHT : ListView.RIGHT_LEFT;
  }

  /** One update for all that happens to the collection in one go. */
  private updateSoon() {
    if (this.isUpdateDue) return;
    this.isUpdateDue = true;
    queueMicrotask(() => {
      this.isUpdateDue = false;
      if (!this.destroyed) this.sync();
    });
  }

  private renderGroups() {
    const [size, margin] = this.isVertical()
      ? (['height', 'marginTop'] as const)
      : (['width', 'marginLeft'] as const);
    const views = new Map<unknown, BaseView>();
    for (const [index, { group, ...place }] of this.layout.groups.entries()) {
      const view =
        this.groupViews.get(group) ??
        this.getListGroupViewWithOptions({ group, index, state: this.state });
      view.el.style[size] = `${place.size}px`;
      view.el.style[margin] = `${place.margin}px`;
      views.set(group, view.render());
    }
    for (const [group, view] of this.groupViews) if (!views.has(group)) view.destroy();
    this.groupViews = views;
    this.groupsContainer.replaceChildren(...Array.from(views.values(), view => view.el));
  }
}

function createElement(className: string) {
  const element = document.createElement('div');
  element.className = className;
  return element;
}
