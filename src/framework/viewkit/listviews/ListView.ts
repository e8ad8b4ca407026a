import type { TemplateResult } from 'lit-html';
import { Collection, type Model } from '../../backbone';
import type { AppCollection, FetchOptions } from '../../models/AppCollection';
import { __ } from '../../translate';
import { BaseView, type BaseViewOptions } from '../BaseView';
import type { State } from '../State';
import { getContextOptions } from '../utils/getContextOptions';
import { scrollTo } from '../utils/scrollTo';
import { overflowScrolling } from '../utils/style';
import { followTaps } from './followTaps';
import { ListGroups } from './ListGroups';
import { ListGroupView, type ListGroupViewOptions } from './ListGroupView';
import { ListItemView, type ListItemViewOptions } from './ListItemView';
import { calculateLayout, findItemAt, type ListLayout, type Position } from './ListLayout';
import { ListLoader } from './ListLoader';
import { ListRows } from './ListRows';
import { PullToRefresh } from './PullToRefresh';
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
  /** How many row elements there are at least. */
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

/** What a list asks of its collection, if that comes from a server. */
type FetchedCollection = Partial<Pick<AppCollection, 'fetching' | 'previousFetchData'>>;

/**
 * A collection of any length, shown by a few row elements: those that leave the view at one end come
 * back at the other with new content. Passes on every event of its rows, and triggers "scroll:start"
 * and "change:direction" with one of the four directions. Agreed names.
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

  /** The size of the list when it was last on screen. */
  listWidth = 0;
  listHeight = 0;
  /** Holds the rows and the group headers. */
  readonly container = createElement('listview-container');
  private groups = new ListGroups(this);
  private emptyElement = createElement('listview-empty empty');
  private loader = new ListLoader(this);
  /** Both are there once the list is built. */
  private rows?: ListRows<Item>;
  private indicator?: PullToRefresh<Item>;

  /** Where everything stands. */
  layout: ListLayout<Item> = { positions: [], groups: [], containerSize: 0 };
  private isVisible = false;
  private sizeObserver = new ResizeObserver(() => this.onResize());
  /** How much of the rows has left the view. */
  scrollOffset = 0;
  private scrollPosition = 0;
  private scrolledAt = 0;
  private direction?: number;
  /** Where the present direction began, until the list has told of it. */
  private turnedAt?: number;

  private isUpdateDue = false;
  private isRedrawDue = false;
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
    this.renderTimer = window.setTimeout(() => this.requestRender(), this.options.delayedRender);
    return this;
  }

  /** Builds it in the next frame. */
  requestRender() {
    return super.render();
  }

  onRender(rendered: boolean) {
    if (rendered) return;
    const { orientation, emptyText, emptyView, headerView, footerView } = this.options;
    this.el.classList.add('overflow-scroll', orientation);
    this.resume();
    this.rows = new ListRows(this);
    if (this.options.pullToRefresh) this.indicator = new PullToRefresh(this);
    this.container.append(this.groups.el, this.rows.el);
    this.renderTemplate([emptyText, emptyView?.el], this.emptyElement);
    const content = [
      this.indicator?.el,
      headerView?.el,
      this.emptyElement,
      this.container,
      this.loader.el,
      footerView?.el,
    ];
    this.renderTemplate(content);
    for (const view of [headerView, emptyView, footerView]) view?.render();
    this.sizeObserver.observe(this.el); // its first call brings the rows
  }

  onDestroy() {
    super.onDestroy();
    this.sizeObserver.disconnect();
    clearTimeout(this.renderTimer);
    clearTimeout(this.itemsPerRowTimer);
    this.rows?.destroy();
    this.groups.destroy();
  }

  getCollection() {
    return this.collection;
  }

  /** Shows another collection, or a plain list of models, from its start. */
  setCollection(items: Collection<Item> | Item[]) {
    if (this.collection) this.stopListening(this.collection);
    this.collection = items instanceof Collection ? items : new Collection(items);
    this.listenTo(this.collection, 'add remove sort', () => this.updateSoon());
    this.listenTo(this.collection, 'reset', this.reset);
    this.listenTo(this.collection, 'request', this.updateEmptyText);
    this.listenTo(this.collection, 'sync', this.onFetched);
    this.listenTo(this.collection, 'error', this.onFailed);
    this.loader.hideFailure();
    this.reset();
  }

  /** Goes back to the start and shows what the collection holds now. */
  reset() {
    this.el.scrollTo(0, 0);
    this.scrollPosition = 0; // a hidden list can't scroll, and takes this place when it is shown
    this.scrollOffset = 0;
    this.loader.reset();
    this.sync();
  }

  /** Shows what the collection holds now, with every row drawn anew. */
  sync() {
    this.isRedrawDue = true;
    this.update();
  }

  /** Draws every row anew in the next frame. */
  refresh() {
    requestAnimationFrame(() => this.sync());
    return this;
  }

  /** Lays out the items and gives the content its length. */
  resizeContainer() {
    if (!this.rows || !this.getListSize()) return this;
    this.layout = calculateLayout(this);
    // No custom property: that would restyle every row.
    this.container.style[this.isVertical() ? 'height' : 'width'] = `${this.layout.containerSize}px`;
    return this;
  }

  /** Draws every row anew. */
  updateAllContents() {
    this.rows?.place(true);
    this.renderGroups();
    return this;
  }

  renderGroups() {
    this.groups.render(this.layout.groups);
  }

  /** Changes the width of a grid. The first item in view stays where it is. */
  setItemsPerRow(itemsPerRow: number) {
    clearTimeout(this.itemsPerRowTimer);
    if (itemsPerRow === this.options.itemsPerRow) return;
    // A device that is being turned has its new size by then.
    this.itemsPerRowTimer = window.setTimeout(() => {
      this.options.itemsPerRow = itemsPerRow;
      if (this.isVisible) this.adjust();
    }, 100);
  }

  setEmptyText(text: string) {
    this.options.emptyText = text;
    this.options.emptyView = undefined;
    this.renderTemplate(text, this.emptyElement);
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

  /** Tells of the first movement after half a second of rest. */
  triggerScrollStart() {
    const now = performance.now();
    if (now - this.scrolledAt > 500) this.trigger('scroll:start');
    this.scrolledAt = now;
  }

  /** Asks for more items, unless that is under way. */
  loadMore() {
    this.loader.loadMore();
  }

  /** Asks anew for a list that could not be loaded. */
  reload() {
    const { previousFetchData: data } = this.collection as FetchedCollection;
    this.collection.fetch({ data });
  }

  /**
   * Says at the end of the rows that they, or further ones, could not be loaded, and offers to
   * `retry`. The list does so by itself when a fetch of its collection fails.
   */
  showFailure(retry = () => this.reload()) {
    this.loader.showFailure(retry);
    this.updateEmptyText();
  }

  hideFailure() {
    this.loader.hideFailure();
    this.updateEmptyText();
  }

  /** Refreshes as if the list had been pulled. */
  pullToRefresh() {
    this.indicator?.refresh();
  }

  showPullToRefresh() {
    this.indicator?.show();
  }

  hidePullToRefresh() {
    this.indicator?.hide();
  }

  isRefreshing() {
    return this.indicator?.isRefreshing ?? false;
  }

  /** The row that an element belongs to. */
  findItemView(element: Element) {
    return this.rows?.findRow(element)?.view;
  }

  getItemsCount() {
    return this.collection.length;
  }

  getRowsCount() {
    return Math.ceil(this.getItemsCount() / this.options.itemsPerRow);
  }

  getPositionAtIndex(index: number): Position<Item> | undefined {
    return this.layout.positions[index];
  }

  /** The row that shows an item, while it is in view or near it. */
  getItemAtIndex(index: number) {
    return this.rows?.getRow(this.collection.models[index]);
  }

  /** The length of the view along the list. */
  getListSize() {
    return this.isVertical() ? this.listHeight : this.listWidth;
  }

  /** The first and the last item in view, or so many pixels before and after it. Without items -1. */
  getStartEndIndex(before = 0, after = before) {
    const { positions } = this.layout;
    const start = findItemAt(positions, this.scrollOffset - before);
    const end = this.scrollOffset + this.getListSize() + after;
    return {
      startIndex: start - (positions[start]?.column ?? 0), // its row may have others before it
      endIndex: findItemAt(positions, end),
    };
  }

  getStartIndex() {
    return this.getStartEndIndex().startIndex;
  }

  getEndIndex() {
    return this.getStartEndIndex().endIndex;
  }

  private onScroll() {
    const previous = this.scrollPosition;
    this.measureScroll();
    const travel = this.scrollPosition - previous;
    if (travel) this.followDirection(travel > 0);
    this.triggerScrollStart();
    this.rows?.show();
    if (this.isEndNear()) this.loadMore();
  }

  private isEndNear() {
    const { infinite, distance } = this.options;
    const rest = this.layout.containerSize - this.scrollOffset - this.getListSize();
    return infinite && rest < distance && !this.loader.hasFailed();
  }

  /** The list was shown, hidden or turned, or the keyboard has taken some of its room. */
  private onResize() {
    const { clientWidth, clientHeight } = this.el;
    const wasVisible = this.isVisible;
    this.isVisible = clientWidth > 0 && clientHeight > 0;
    if (!this.isVisible) return;
    this.listWidth = clientWidth;
    this.listHeight = clientHeight;
    if (wasVisible) this.measureScroll(); // else it goes back to where it was
    this.adjust();
  }

  /** Lays the items out anew, and leaves the first one in view where it is. */
  private adjust() {
    const side = this.isVertical() ? 'scrollTop' : 'scrollLeft';
    const present = this.el[side];
    const index = this.getStartIndex();
    const before = this.getPositionAtIndex(index)?.start ?? 0;
    this.container.style.setProperty('--items-per-row', String(this.options.itemsPerRow));
    this.resizeContainer();
    const after = this.getPositionAtIndex(index)?.start ?? 0;
    const position = this.scrollPosition + after - before;
    if (position !== present) {
      this.el[side] = position;
      this.measureScroll();
    }
    this.showLayout();
  }

  private showLayout() {
    this.rows?.place(this.isRedrawDue);
    this.isRedrawDue = false;
    this.renderGroups();
    if (this.isEndNear()) this.loader.loadMoreIfGrown();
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
  private updateSoon(isRedrawn = false) {
    this.isRedrawDue ||= isRedrawn;
    if (this.isUpdateDue) return;
    this.isUpdateDue = true;
    queueMicrotask(() => {
      this.isUpdateDue = false;
      if (!this.destroyed) this.update();
    });
  }

  private update() {
    this.updateEmptyText();
    if (!this.isVisible) return; // done when it is shown
    this.resizeContainer();
    this.showLayout();
  }

  private onFetched(source: object, _answer: unknown, { loadMore }: FetchOptions = {}) {
    if (source === this.collection) this.loader.hideFailure(); // its models tell of themselves too
    this.updateSoon(!loadMore); // a further page changes nothing of the rows in view
  }

  private onFailed(source: object, answer?: object, options: FetchOptions = {}) {
    if (source !== this.collection || this.isFetching()) return; // a newer request is under way
    this.loader.onFailed(answer, options);
    this.updateEmptyText();
  }

  private updateEmptyText() {
    this.emptyElement.hidden =
      this.getItemsCount() > 0 || this.isFetching() || this.loader.hasFailed();
  }

  private isFetching() {
    return Boolean((this.collection as FetchedCollection).fetching);
  }
}

function createElement(className: string) {
  const element = document.createElement('div');
  element.className = className;
  return element;
}
