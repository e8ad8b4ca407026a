import { context } from '../../context';
import type { StackedView, ViewStack } from '../../viewstack/ViewStack';
import { BaseView, type BaseViewOptions } from '../BaseView';
import type { PageView } from '../PageView';
import { cancelNextAnimationFrame, requestNextAnimationFrame } from '../utils/frames';
import { BarView } from './BarView';
import type { OsBarView } from './OsBarView';
import './NavigationView.css';

export interface NavigationViewOptions extends BaseViewOptions {
  /** The stack to follow: by default that of the view's state, or the root stack. */
  viewstack?: ViewStack;
  /** The first page stays visible beside the later ones, and so does its bar. */
  masterDetail?: boolean;
}

/** The place of a page in the bar area. Some pages have no bar. */
interface Entry {
  bar?: BarView;
  /** The frame of a movement that waits until the bar is drawn. */
  frame?: number;
}

/** The bar area above a view stack: shows the bar of the top page and moves it with the page. */
export class NavigationView extends BaseView {
  declare options: NavigationViewOptions;

  viewstack: ViewStack;
  visible = true;
  /** Of the two top pages, newest first. */
  private entries: Entry[] = [];
  private masterBar?: BarView;

  constructor(options: NavigationViewOptions = {}) {
    super(options);
    this.setDefaultOptions({ masterDetail: false });
    this.viewstack = this.options.viewstack ?? this.state?.get('viewstack') ?? context.viewstack;
    delete this.options.viewstack;

    this.listenTo(this.viewstack, 'pushed', this.onPushedView);
    this.listenTo(this.viewstack, 'popped', this.onPoppedView);
    this.listenTo(this.viewstack, 'clear', this.onClearViewstack);
  }

  protected kitClass() {
    return 'ui-navigation';
  }

  /** Shows the bar of a new top page in place of the one before. */
  push(bar?: BarView, animated = true) {
    const [active, old] = this.entries;
    if (bar && bar === active?.bar) return this;
    if (this.options.masterDetail) this.arrangeMasterDetail(bar);
    if (old?.bar !== this.masterBar) old?.bar?.el.remove();

    const entry = { bar };
    this.entries = active ? [entry, active] : [entry];
    if (bar) {
      this.el.append(bar.el);
      bar.render();
    }
    this.setActive(entry, true);
    this.move(entry, [100, BarView.PUSH, animated], false);
    if (active) {
      this.setActive(active, false);
      this.move(active, [0, BarView.DETACH, true], false);
    }
    return this;
  }

  /** Brings the bar below back, when it is the top page that went. */
  pop(bar?: BarView) {
    const [active, old] = this.entries;
    if (active && active.bar === bar) {
      this.setActive(active, false);
      this.move(active, [0, BarView.POP, true]);
      if (old) {
        this.setActive(old, true);
        this.move(old, [100, BarView.RESTORE, true]);
      }
      this.entries.shift();
      setTimeout(() => requestAnimationFrame(() => bar?.el.remove()), bar?.options.duration);
    }
    this.replaceOldBar();
  }

  getActiveBar(): Entry {
    return this.entries[0] ?? {};
  }

  getOldBar(): Entry {
    return this.entries[1] ?? {};
  }

  onPushedView(page: StackedView) {
    this.push(getBar(page), (page as PageView).options.animated);
  }

  onPoppedView(page: StackedView) {
    this.pop(getBar(page));
  }

  /** Starts again from the two pages that are now on top. */
  onClearViewstack() {
    requestAnimationFrame(() => {
      for (const { bar, frame = 0 } of this.entries) {
        cancelNextAnimationFrame(frame);
        bar?.el.remove();
      }
      this.entries = [];
      const size = this.viewstack.size();
      for (const index of [size - 2, size - 1]) {
        const page = this.viewstack.getViewAtIndex(index);
        if (page) this.onPushedView(page);
      }
    });
  }

  /** Moves the bars with the finger that swipes the top page away. */
  onSwipeBack(percent: number, animated: boolean) {
    this.move(this.getActiveBar(), [percent, BarView.POP, animated]);
    this.move(this.getOldBar(), [100 - percent, BarView.RESTORE, animated]);
  }

  show() {
    if (this.visible) return;
    requestAnimationFrame(() => {
      this.el.style.display = 'block';
      this.el.style.opacity = '1';
      this.visible = true;
    });
  }

  hide() {
    if (!this.visible) return;
    requestAnimationFrame(() => {
      this.el.style.opacity = '0';
      const disappear = () => {
        this.el.style.display = 'none';
        this.visible = false;
      };
      setTimeout(() => requestAnimationFrame(disappear), 150);
    });
  }

  toggle() {
    if (this.visible) this.hide();
    else this.show();
  }

  isVisible() {
    return this.visible;
  }

  /** The first bar becomes the master bar. It has no back button, nor has the one after it. */
  private arrangeMasterDetail(bar?: BarView) {
    if (this.entries.length === 0) {
      this.masterBar = bar;
      bar?.el.classList.add('master');
    }
    if (this.entries.length <= 1) (bar as OsBarView | undefined)?.hideBackButton?.();
  }

  /** Keeps the bar of the page below the top at hand, for the next swipe. */
  private replaceOldBar() {
    const page = this.viewstack.getViewAtIndex(this.viewstack.size() - 2);
    const bar = page && getBar(page);
    if (bar && bar === this.getOldBar().bar) return;
    this.entries.splice(1, 1, ...(page ? [{ bar }] : []));
    if (bar) this.el.prepend(bar.el);
  }

  /** Only the bar on top takes taps, and the master bar. */
  private setActive({ bar }: Entry, isActive: boolean) {
    if (!bar) return;
    bar.setZindex(isActive ? 10 : 0);
    bar.el.inert = !isActive && bar !== this.masterBar;
  }

  /** Instead of a movement that still waits. The master bar never leaves its place. */
  private move(entry: Entry, movement: Parameters<BarView['move']>, isDrawn = true) {
    const { bar, frame = 0 } = entry;
    if (!bar || (bar === this.masterBar && movement[1] !== BarView.PUSH)) return;
    cancelNextAnimationFrame(frame);
    if (isDrawn) bar.move(...movement);
    else entry.frame = requestNextAnimationFrame(() => bar.move(...movement));
  }
}

function getBar(view: StackedView) {
  const page = view as StackedView & Partial<Pick<PageView, 'getBarView' | 'getNavigationBar'>>;
  return (page.getBarView?.() ?? page.getNavigationBar?.()) as BarView | undefined;
}
