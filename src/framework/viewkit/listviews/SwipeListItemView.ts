import { html } from 'lit-html';
import type { Model } from '../../backbone';
import { getContextOptions } from '../utils/getContextOptions';
import { translate3d } from '../utils/style';
import { ListItemView, type ListItemViewOptions } from './ListItemView';
import './SwipeListItemView.css';

export interface SwipeListItemViewOptions<Item extends Model = Model>
  extends ListItemViewOptions<Item> {
  /** Whether the row has actions on this side: a swipe to the right shows the left ones. */
  left: boolean;
  right: boolean;
  /** The swipe, in pixels, that sets off the actions of a side. */
  leftWidth: number;
  rightWidth: number;
  /** Whether the row stays open after that, and how far, in pixels. */
  toggleLeft: boolean;
  toggleRight: boolean;
  toggleLeftWidth: number;
  toggleRightWidth: number;
  /** Of the movements that no finger makes, in milliseconds. */
  duration: number;
  /** The timing function with which a row comes to rest. */
  transition: string;
  /** Whether the row falls behind the finger, and from how many pixels on. */
  friction: boolean;
  frictionStartAt: number;
  /** Called each time the finger crosses the width of a side. */
  vibrateCallback?: () => void;
  /** The class of a row whose actions are set off or in view. */
  activeClassName: string;
  leftClassName: string;
  rightClassName: string;
  drawerClassName: string;
}

type OpenStatus = 'left_active' | 'right_active';

/**
 * A row that is swiped aside to show the actions under it. A row of its own fills `drawer` and the
 * two sides. Triggers "dragging:start", "dragging:end", "swipe:left", "swipe:right", "open:left" and
 * "open:right" with the row. Agreed names.
 */
export class SwipeListItemView<Item extends Model = Model> extends ListItemView<Item> {
  static readonly STATUS_NORMAL = 'normal';
  static readonly STATUS_LEFT_ACTIVE = 'left_active';
  static readonly STATUS_RIGHT_ACTIVE = 'right_active';
  static readonly STATUS_DRAGGING = 'dragging';

  declare options: SwipeListItemViewOptions<Item>;
  status: 'normal' | 'dragging' | OpenStatus = 'normal';

  readonly leftActions = document.createElement('div');
  readonly rightActions = document.createElement('div');
  readonly drawer = document.createElement('div');

  /** Where the drawer rests: 0, or the width of the side that is open. */
  private restingX = 0;
  private start = { pageX: 0, pageY: 0 };
  /** How far the finger has moved the drawer, before any friction. */
  private deltaX = 0;
  private touch?: AbortController;

  constructor(options: Partial<SwipeListItemViewOptions<Item>>) {
    super(options);
    if (!this.parent) throw new Error('Parent list view is required for SwipeListItemView');
    const defaults: Partial<SwipeListItemViewOptions<Item>> = {
      left: true,
      right: true,
      leftWidth: 64,
      rightWidth: 64,
      toggleLeft: true,
      toggleRight: true,
      toggleLeftWidth: 88,
      toggleRightWidth: 88,
      duration: 300,
      transition: 'cubic-bezier(0.690, 0.535, 0.665, 1.580)',
      friction: true,
      frictionStartAt: 80,
      activeClassName: 'action-active',
      leftClassName: '',
      rightClassName: '',
      drawerClassName: '',
    };
    this.setDefaultOptions(getContextOptions('SwipeListItemView'), defaults);
    const { leftClassName, rightClassName, drawerClassName } = this.options;
    const actionsClass = 'ui-swipe-list-item-actions';
    this.leftActions.className = `${actionsClass} ${actionsClass}-left ${leftClassName}`;
    this.rightActions.className = `${actionsClass} ${actionsClass}-right ${rightClassName}`;
    this.drawer.className = `ui-swipe-list-item-drawer ${drawerClassName}`;

    this.el.addEventListener('pointerdown', event => this.startTouch(event));
    // The list passes on the events of all its rows: only one of them is open at a time.
    this.listenTo(this.parent, 'dragging:start', this.onListItemDraggingStart);
  }

  setModel(model: Item) {
    if (model !== this.model) this.closeDrawer(false);
    return super.setModel(model);
  }

  onRender(_rendered: boolean) {
    this.renderTemplate([this.leftActions, this.rightActions, this.drawer]);
    this.renderTemplate(html`<span>${String(this.model)}</span>`, this.drawer);
  }

  onDestroy() {
    super.onDestroy();
    this.touch?.abort();
  }

  getStatus() {
    return this.status;
  }

  onListItemDraggingStart(row: SwipeListItemView) {
    if ((row as object) !== this) this.closeDrawer();
  }

  openDrawer(status: OpenStatus, animated = true) {
    const side = this.getSide(status === 'left_active' ? 1 : -1);
    if (side.isEnabled) this.trigger(`open:${side.name}`, this);
    const isOpen = side.isEnabled && side.staysOpen;
    this.setActive(isOpen);
    this.rest(status, isOpen ? side.openX : 0, animated ? 'ease' : undefined);
  }

  closeDrawer(animated = true) {
    if (this.status === 'normal') return;
    this.setActive(false);
    this.rest('normal', 0, animated ? 'ease' : undefined);
  }

  addActiveClass() {
    this.el.classList.add(this.options.activeClassName);
  }

  removeActiveClass() {
    this.el.classList.remove(this.options.activeClassName);
  }

  vibrate() {
    this.options.vibrateCallback?.();
  }

  private startTouch(event: PointerEvent) {
    if (this.status === 'dragging') return;
    this.start = { pageX: event.pageX, pageY: event.pageY };
    this.deltaX = 0;
    this.touch?.abort();
    this.touch = new AbortController();
    const { signal } = this.touch;
    document.addEventListener('pointermove', event => this.followTouch(event), { signal });
    document.addEventListener('pointerup', () => this.endTouch(), { signal });
    document.addEventListener('pointercancel', () => this.endTouch(), { signal });
    this.trigger('dragging:start', this);
  }

  private followTouch({ pageX, pageY }: PointerEvent) {
    const { start } = this;
    if (
      this.status !== 'dragging' &&
      Math.abs(pageY - start.pageY) >= Math.abs(pageX - start.pageX)
    ) {
      this.touch?.abort(); // the finger scrolls the list
      this.closeDrawer();
      return;
    }
    this.status = 'dragging';
    this.deltaX = this.restingX + pageX - start.pageX;
    const side = this.getSide(this.deltaX);
    if (!side.isEnabled) {
      this.deltaX = 0;
      start.pageX = pageX + this.restingX; // the way back counts from here
    }
    const distance = this.getDragDistance();
    this.leftActions.hidden = side.name === 'right';
    this.rightActions.hidden = side.name === 'left';
    const isActive = side.isEnabled && distance >= side.width;
    if (isActive !== this.el.classList.contains(this.options.activeClassName)) this.vibrate();
    this.setActive(isActive);
    this.moveDrawer(side.sign * distance);
  }

  private endTouch() {
    this.touch?.abort();
    if (this.status !== 'dragging') return;
    const side = this.getSide(this.deltaX);
    const isSwiped = side.isEnabled && Math.abs(this.deltaX) >= side.width;
    if (isSwiped) this.trigger(`swipe:${side.name}`, this);
    const isOpen = isSwiped && side.staysOpen;
    this.setActive(isOpen);
    this.rest(isOpen ? side.status : 'normal', isOpen ? side.openX : 0, this.options.transition);
    this.trigger('dragging:end', this);
  }

  /** What the options say of the side that a drawer at `x` uncovers. */
  private getSide(x: number) {
    const { options } = this;
    return x > 0
      ? ({
          name: 'left',
          status: 'left_active',
          sign: 1,
          isEnabled: options.left,
          width: options.leftWidth,
          staysOpen: options.toggleLeft,
          openX: options.toggleLeftWidth,
        } as const)
      : ({
          name: 'right',
          status: 'right_active',
          sign: -1,
          isEnabled: options.right,
          width: options.rightWidth,
          staysOpen: options.toggleRight,
          openX: -options.toggleRightWidth,
        } as const);
  }

  /** How far the drawer follows the finger: less and less, and with two sides half a row at most. */
  private getDragDistance() {
    const { friction, frictionStartAt, left, right } = this.options;
    const distance = Math.abs(this.deltaX);
    const isSlowed = friction && distance > frictionStartAt;
    const slowed = isSlowed ? Math.sqrt(frictionStartAt * distance) : distance;
    return left && right ? Math.min(slowed, Math.floor(this.el.clientWidth / 2)) : slowed;
  }

  private setActive(isActive: boolean) {
    if (isActive) this.addActiveClass();
    else this.removeActiveClass();
  }

  private rest(status: this['status'], x: number, timing?: string) {
    this.status = status;
    this.restingX = x;
    this.moveDrawer(x, timing && `transform ${this.options.duration}ms ${timing}`);
  }

  private moveDrawer(x: number, transition = '') {
    this.drawer.style.transition = transition;
    translate3d(this.drawer, x, 0, 0);
  }
}
