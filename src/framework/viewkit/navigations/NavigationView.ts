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

/** The bar area above a view stack: shows the bar of the top page and moves it with the page. */
export class NavigationView extends BaseView {
  declare options: NavigationViewOptions;

  viewstack: ViewStack;
  visible = true;
  /** Those of the two top pages, newest first. A page without a bar keeps its place. */
  private bars: (BarView | undefined)[] = [];
  private masterBar?: BarView;
  /** The frames that will move a bar. */
  private frames = new WeakMap<BarView, number>();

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
    const [active, old] = this.bars;
    if (bar && bar === active) return this;
    if (this.options.masterDetail) this.arrangeMasterDetail(bar);
    if (old !== this.masterBar) old?.el.remove();

    this.bars = [bar, ...this.bars.slice(0, 1)];
    if (bar) {
      this.el.append(bar.el);
      bar.render();
    }
    this.setActive(bar, true);
    this.move(bar, [100, BarView.PUSH, animated], false);
    this.setActive(active, false);
    this.move(active, [0, BarView.DETACH, true], false);
    return this;
  }

  /** Brings the bar below back when the top page has gone, and the next one in behind it. */
  pop() {
    const [active, old] = this.bars;
    this.bars = this.getPages().slice(-2).reverse().map(getBar);
    const [top, below] = this.bars;
    if (top !== active) {
      this.setActive(active, false);
      this.move(active, [0, BarView.POP, true]);
      this.setActive(top, true);
      this.holdBackTaps(top);
      this.move(top, [100, BarView.RESTORE, true]);
      setTimeout(() => requestAnimationFrame(() => active?.el.remove()), active?.options.duration);
    }
    if (below && below !== old) this.el.prepend(below.el);
  }

  getActiveBar() {
    return this.bars[0];
  }

  getOldBar() {
    return this.bars[1];
  }

  /** A dialog on the stack leaves the bars alone. */
  onPushedView(view: StackedView) {
    if (isPage(view)) this.push(getBar(view), view.options.animated);
  }

  onPoppedView(view: StackedView) {
    if (isPage(view)) this.pop();
  }

  /** Starts again from the two pages that are now on top. */
  onClearViewstack() {
    requestAnimationFrame(() => {
      for (const bar of this.bars) bar?.el.remove();
      this.bars = [];
      for (const page of this.getPages().slice(-2)) this.onPushedView(page);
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
    if (this.bars.length === 0) {
      this.masterBar = bar;
      bar?.el.classList.add('master');
    }
    if (this.bars.length <= 1) (bar as OsBarView | undefined)?.hideBackButton?.();
  }

  private getPages() {
    const { viewstack } = this;
    const views = Array.from({ length: viewstack.size() }, (_, i) => viewstack.getViewAtIndex(i)!);
    return views.filter(isPage);
  }

  /** Only the bar on top takes taps, and the master bar. */
  private setActive(bar: BarView | undefined, isActive: boolean) {
    if (!bar) return;
    bar.setZindex(isActive ? 10 : 0);
    bar.el.inert = !isActive && bar !== this.masterBar;
  }

  /** The second tap of a nervous finger on "back" would meet the next way back. */
  private holdBackTaps(bar?: BarView) {
    if (!bar) return;
    bar.el.inert = true;
    setTimeout(() => this.setActive(bar, bar === this.getActiveBar()), 500);
  }

  /** A bar that isn't drawn yet has to wait. The master bar never leaves its place. */
  private move(bar: BarView | undefined, movement: Parameters<BarView['move']>, atOnce = true) {
    if (!bar || (bar === this.masterBar && movement[1] !== BarView.PUSH)) return;
    const run = () => bar.move(...movement);
    cancelNextAnimationFrame(this.frames.get(bar) ?? 0);
    if (atOnce && bar.rendered) run();
    else this.frames.set(bar, requestNextAnimationFrame(run));
  }
}

function isPage(view: StackedView): view is PageView {
  return 'getNavigationBar' in view;
}

function getBar(page: PageView) {
  return page.getBarView() ?? page.getNavigationBar();
}
