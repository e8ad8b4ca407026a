import { render } from 'lit-html';
import type { Model } from '../../backbone';
import { BaseView } from '../BaseView';
import { translate3d } from '../utils/style';
import type { ListView } from './ListView';

/** What the indicator's content may want to know. */
interface RefreshIndicator extends BaseView {
  onRefreshStart?(): void;
  onRefreshComplete?(success: boolean): void;
}

/** From here on, in pixels, the finger moves the indicator and no longer the list. */
const PULL_START = 10;
/** Beyond this pull the indicator falls behind the finger. */
const FREE_PULL = 100;

/** Refreshes a vertical list that is pulled down at its top, and shows so above the rows. */
export class PullToRefresh<Item extends Model> {
  readonly el = document.createElement('div');
  isRefreshing = false;

  private content?: RefreshIndicator;
  private pull = 0;
  private startY = 0;
  private startScroll = 0;
  private hideTimer = 0;

  constructor(private list: ListView<Item>) {
    const {
      pullToRefreshClass,
      pullToRefreshContent,
      pullToRefreshSize,
      pullToRefreshWithOverscroll,
    } = list.options;
    this.el.className = pullToRefreshClass;
    this.el.style.marginTop = `-${pullToRefreshSize}px`;
    if (pullToRefreshContent instanceof BaseView) this.content = pullToRefreshContent.render();
    render(this.content?.el ?? pullToRefreshContent, this.el);

    if (pullToRefreshWithOverscroll) {
      list.el.addEventListener('touchstart', event => this.startPull(event), { passive: true });
      list.el.addEventListener('touchmove', event => this.followPull(event), { passive: false });
    }
    list.el.addEventListener('touchend', () => this.endPull(), { passive: true });
    list.el.addEventListener('touchcancel', () => this.endPull(), { passive: true });
  }

  refresh() {
    const { list, content } = this;
    if (this.isRefreshing || !list.onRefresh) return;
    this.isRefreshing = true;
    this.show();
    list.pause();
    content?.onRefreshStart?.();
    list.onRefresh((success = true) => {
      content?.onRefreshComplete?.(Boolean(success));
      this.isRefreshing = false;
      list.resume();
      this.hide();
    });
  }

  private startPull(event: TouchEvent) {
    this.pull = 0;
    this.startY = event.changedTouches[0]!.pageY;
    this.startScroll = this.list.el.scrollTop;
  }

  private followPull(event: TouchEvent) {
    if (this.isRefreshing || this.list.el.scrollTop > 0) return;
    const travel = event.changedTouches[0]!.pageY - this.startY;
    this.pull = Math.max(0, travel - this.startScroll); // the rest scrolled the list to its top
    this.move(this.pull > FREE_PULL ? Math.sqrt(FREE_PULL * this.pull) : this.pull);
    if (this.pull >= PULL_START && event.cancelable) event.preventDefault();
  }

  private endPull() {
    if (this.isRefreshing) return;
    const { el, options } = this.list;
    const pull = options.pullToRefreshWithOverscroll ? this.pull : -el.scrollTop;
    if (pull > 2 * options.pullToRefreshSize) this.refresh();
    else if (pull > 0) this.hide();
  }

  show() {
    const { pullToRefreshSize, pullToRefreshWithOverscroll } = this.list.options;
    this.move(pullToRefreshSize, pullToRefreshWithOverscroll ? 'transform 300ms ease-out' : '');
  }

  hide() {
    this.hideTimer = window.setTimeout(() => this.move(0, 'transform 300ms ease-out'), 300);
  }

  /** Moves the indicator down; where the list itself bounces, the rows go with it. */
  private move(distance: number, transition = '') {
    clearTimeout(this.hideTimer);
    const { container, options } = this.list;
    for (const element of options.pullToRefreshWithOverscroll ? [this.el] : [this.el, container]) {
      element.style.transition = transition;
      translate3d(element, 0, distance, 0);
    }
  }
}
