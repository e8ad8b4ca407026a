import { View } from '../../backbone';
import { cubicBezier } from '../utils/cubicBezier';
import { requestNextAnimationFrame } from '../utils/frames';
import { scrollTo } from '../utils/scrollTo';
import { translate3d } from '../utils/style';
import type { Movement } from './BarView';
import { OsBarView, type OsBarViewOptions } from './OsBarView';
import './ScrollBarView.css';

type ScrollStatus = 'scroll_up' | 'scroll_down' | 'scroll_incomplete';
type Resize = 'all' | 'left' | 'right' | 'reset' | '';

export interface ScrollBarViewOptions extends OsBarViewOptions {
  /** The edges of the strip that give way to the sides of the bar while it collapses. */
  resize: Resize;
  /** Whether the bar follows `scrollElement`. */
  scroll: boolean;
  scrollElement?: View | HTMLElement;
  /** The height of the collapsed strip, in pixels. */
  scrollUpHeight: number;
  /** That of the open strip, and the way that the scroller goes while it collapses. */
  scrollDownHeight: number;
  /** Nearer than this to its top the scroller doesn't stop between the two. */
  scrollBounceRange: number;
  /** "scroll_up" starts with the strip collapsed. */
  initialStatus: 'scroll_up' | 'scroll_down';
  /** What the strip shows. */
  bottom?: View | HTMLElement;
  /** Whether the background of the strip fades in while it collapses, or out. */
  fadeBottomBackground: boolean;
  inverseBottomFading: boolean;
  /** "on" brings a scroller near its top back to the collapsed strip, "off" leaves it where it is. */
  bounce: 'auto' | 'on' | 'off';
}

/** How the edges of the strip follow the collapse. */
const easeResize = cubicBezier(0, 0.5, 0.5, 0.5);

/**
 * A bar with a strip under it that collapses into the bar while a scroller goes down, and is fully
 * open or closed when the scroller rests. Triggers "change:status" with the new status.
 * Agreed names.
 */
export class ScrollBarView extends OsBarView {
  static readonly STATUS_SCROLL_UP = 'scroll_up';
  static readonly STATUS_SCROLL_DOWN = 'scroll_down';
  static readonly STATUS_SCROLL_INCOMPLETE = 'scroll_incomplete';
  static readonly RESIZE_RIGHT = 'right';
  static readonly RESIZE_LEFT = 'left';
  static readonly RESIZE_RESET = 'reset';
  static readonly RESIZE_ALL = 'all';

  declare options: ScrollBarViewOptions;

  private strip = createElement('bottom-side');
  private background = createElement('bottom-side-background');
  private content: HTMLElement;
  private scroller?: HTMLElement;
  private scrollerListeners = new AbortController();
  /** How far the strip has collapsed, from 0 to 1. */
  private collapsed = 0;
  private isTouched = false;
  private restTimer = 0;

  constructor(options: Partial<ScrollBarViewOptions> = {}) {
    super(options);
    const defaults: Partial<ScrollBarViewOptions> = {
      resize: 'all',
      scroll: true,
      scrollUpHeight: 44,
      scrollDownHeight: 44,
      scrollBounceRange: 120,
      initialStatus: 'scroll_down',
      fadeBottomBackground: false,
      inverseBottomFading: false,
      bounce: 'auto',
    };
    this.setDefaultOptions(defaults);
    const { bottom, initialStatus, scrollElement } = this.options;
    this.status = initialStatus;
    this.content = getElement(bottom) ?? document.createElement('div');
    this.content.classList.add('bottom-side-inner');
    this.setScroller(scrollElement);
  }

  protected kitClass() {
    return `${super.kitClass()} ui-scroll-navigation-bar`;
  }

  onRender(rendered: boolean) {
    if (rendered) return;
    super.onRender(rendered);
    const { initialStatus, scrollDownHeight } = this.options;
    this.strip.style.height = `${scrollDownHeight}px`;
    this.strip.append(this.background, this.content);
    this.el.append(this.strip);
    if (this.scroller && initialStatus === 'scroll_up') this.scroller.scrollTop = scrollDownHeight;
    requestNextAnimationFrame(() => this.placeContent()); // it may be a view that is drawn by then
  }

  /** Follows another scroller, or none. */
  setScroller(scroller?: View | HTMLElement) {
    this.scrollerListeners.abort();
    this.scrollerListeners = new AbortController();
    this.scroller = this.options.scroll ? getElement(scroller) : undefined;
    if (!this.scroller) return;
    const { signal } = this.scrollerListeners;
    const touchEnd = () => {
      this.isTouched = false;
      this.waitForRest();
    };
    this.scroller.addEventListener('scroll', () => this.onScroll(), { passive: true, signal });
    this.scroller.addEventListener(
      'touchstart',
      () => {
        this.isTouched = true;
      },
      { passive: true, signal },
    );
    document.addEventListener('touchend', touchEnd, { signal });
    document.addEventListener('touchcancel', touchEnd, { signal });
  }

  /** Opens or collapses the strip, unless `execute` is false: then it stands there already. */
  changeStatus(status: ScrollStatus, { silent = false, execute = true } = {}) {
    if (status === this.status) return;
    this.status = status;
    if (status !== 'scroll_incomplete') {
      this.el.classList.toggle('scrolled-down', status === 'scroll_down');
      this.el.classList.toggle('scrolled-up', status === 'scroll_up');
      if (execute) this.update(status === 'scroll_up' ? this.options.scrollDownHeight : 0, true);
    }
    if (!silent) this.trigger('change:status', status);
  }

  move(percent: number, type: Movement, animated = false) {
    super.move(percent, type, animated);
    if (this.rendered) this.fade(this.strip, percent, type);
    return this;
  }

  /** Lets the edges of the strip give way to the sides of the bar. */
  resize(mode: Resize, collapsed = 1) {
    if (!mode) return;
    const share = mode === 'reset' ? 0 : easeResize(collapsed);
    if (mode !== 'right') this.strip.style.left = `${this.left.offsetWidth * share}px`;
    if (mode !== 'left') this.strip.style.right = `${this.right.offsetWidth * share}px`;
  }

  /** Shows the strip as it is when the content stands at `offset`; `immediate` scrolls there instead. */
  update(offset: number, immediate = false) {
    const { scroller } = this;
    if (!scroller) return;
    if (immediate) {
      scroller.classList.add('disable-scroll');
      scrollTo(scroller, offset, 200).then(() => scroller.classList.remove('disable-scroll'));
      return;
    }
    const travel = Math.max(0, -offset); // the content bounces at its top
    const collapsed = Math.min(1, travel / this.options.scrollDownHeight);
    if (collapsed === this.collapsed) return;
    this.collapsed = collapsed;
    this.draw();
    if (collapsed === 0) this.changeStatus('scroll_down', { execute: false });
    if (collapsed === 1) this.changeStatus('scroll_up', { execute: false });
  }

  onDestroy() {
    super.onDestroy();
    this.setScroller();
    clearTimeout(this.restTimer);
  }

  private onScroll() {
    this.waitForRest();
    this.update(-this.scroller!.scrollTop);
  }

  private draw() {
    const { collapsed, options } = this;
    const { fadeBottomBackground, inverseBottomFading, scrollDownHeight, scrollUpHeight } = options;
    if (fadeBottomBackground) {
      this.background.style.opacity = String(inverseBottomFading ? 1 - collapsed : collapsed);
    }
    this.resize(options.resize, collapsed);
    this.placeContent();
    translate3d(this.strip, 0, -Math.max(scrollDownHeight, scrollUpHeight) * collapsed, 0, true);
    translate3d(this.center, 0, -scrollDownHeight * collapsed, 0, true);
    this.center.style.opacity = String(1 - collapsed);
  }

  /** Centres the content in what is visible of the strip. */
  private placeContent() {
    const { scrollDownHeight, scrollUpHeight } = this.options;
    const open = (scrollDownHeight - this.content.offsetHeight) / 2;
    const way = Math.abs(scrollDownHeight - scrollUpHeight) / 2;
    translate3d(this.content, 0, open + way * this.collapsed, 0, true);
  }

  private waitForRest() {
    clearTimeout(this.restTimer);
    this.restTimer = window.setTimeout(() => {
      if (!this.isTouched) this.adjustPostition();
    }, 50);
  }

  /** Opens or closes a strip that the scroller has left half-way. */
  private adjustPostition() {
    const { scrollDownHeight, scrollBounceRange, bounce } = this.options;
    const offset = this.scroller!.scrollTop;
    if (offset === 0 || offset === scrollDownHeight) return;
    if (this.collapsed > 0 && this.collapsed < 1) {
      this.changeStatus('scroll_incomplete', { silent: true });
    }
    const isNearTop = offset < scrollBounceRange;
    if (Math.abs(offset) < scrollDownHeight / 2) this.changeStatus('scroll_down');
    else if (this.status === 'scroll_incomplete') this.changeStatus('scroll_up');
    else if (bounce === 'on' && isNearTop) this.update(scrollDownHeight, true);
  }
}

function createElement(className: string) {
  const element = document.createElement('div');
  element.className = className;
  return element;
}

function getElement(content?: View | HTMLElement) {
  return content instanceof View ? content.el : content;
}
