import type { StackedView, ViewStack } from '../../viewstack/ViewStack';
import { BaseView, type BaseViewOptions } from '../BaseView';
import type { PageView } from '../PageView';
import { cancelNextAnimationFrame, requestNextAnimationFrame } from '../utils/frames';
import { BarView } from './BarView';
import './NavigationView.css';

export interface NavigationViewOptions extends BaseViewOptions {
  /** The stack to follow: by default that of the view's state, or the root stack. */
  viewstack?: ViewStack;
  /**
   * The first page and its bar get the class "master", the bar of the second one "detail": where the
   * style sheet keeps the master in sight, it also takes the way back from the page beside it.
   */
  masterDetail?: boolean;
}

/** The bar area above a view stack: shows the bar of the top page and moves it with the page. */
export class NavigationView extends BaseView {
  declare options: NavigationViewOptions;

  viewstack: ViewStack;
  visible = true;
  /** Those of the two top pages, newest first. A page without a bar keeps its place. */
  private bars: (BarView | undefined)[] = [];
  /** The frames that will move a bar. */
  private frames = new WeakMap<BarView, number>();

  constructor(options: NavigationViewOptions = {}) {
    super(options);
    this.setDefaultOptions({ masterDetail: false });
    this.viewstack = this.takeViewstack();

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
    this.detach(old);
    this.bars = [bar, ...this.bars.slice(0, 1)];
    if (bar) {
      if (bar.el.parentElement !== this.el) this.el.append(bar.el);
      bar.render();
    }
    bar?.setZindex(10);
    this.move(bar, [100, BarView.PUSH, animated], false);
    active?.setZindex(0);
    this.move(active, [0, BarView.DETACH, true], false);
    return this;
  }

  /** Brings the bar below back when the top page has gone, and the next one in behind it. */
  pop() {
    const [active, old] = this.bars;
    this.bars = this.getPages()
      .slice(-2)
      .reverse()
      .map(page => page.getBar());
    const [top, below] = this.bars;
    if (top !== active) {
      active?.setZindex(0);
      active?.setInert(true);
      this.move(active, [0, BarView.POP, true]);
      top?.setZindex(10);
      top?.setInert(false); // its page has to wait until it stands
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
    if (!isPage(view)) return;
    this.markMaster();
    this.push(view.getBar(), view.options.animated);
  }

  onPoppedView(view: StackedView) {
    if (!isPage(view)) return;
    this.markMaster();
    this.pop();
  }

  /** Starts again from the two pages that are now on top. */
  onClearViewstack() {
    requestAnimationFrame(() => {
      const pages = this.getPages().slice(-2);
      // One that stays keeps the focus within it.
      const isGone = (bar?: BarView) => pages.every(page => page.getBar() !== bar);
      for (const bar of this.bars.filter(isGone)) this.detach(bar);
      this.bars = [];
      for (const page of pages) this.onPushedView(page);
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

  /** Agreed name. */
  toggle() {
    if (this.visible) this.hide();
    else this.show();
  }

  /** Agreed name. */
  isVisible() {
    return this.visible;
  }

  private markMaster() {
    if (!this.options.masterDetail) return;
    this.getPages().forEach((page, index) => {
      const bar = page.getBar()?.el;
      page.el.classList.toggle('master', index === 0);
      bar?.classList.toggle('master', index === 0);
      bar?.classList.toggle('detail', index === 1);
    });
  }

  /** The master bar stays as long as its page. */
  private detach(bar?: BarView) {
    const isMaster = this.options.masterDetail && bar === this.getPages()[0]?.getBar();
    if (!isMaster) bar?.el.remove();
  }

  private getPages() {
    const { viewstack } = this;
    const views = Array.from({ length: viewstack.size() }, (_, i) => viewstack.getViewAtIndex(i)!);
    return views.filter(isPage);
  }

  /** A bar that isn't drawn yet has to wait. */
  private move(bar: BarView | undefined, movement: Parameters<BarView['move']>, atOnce = true) {
    if (!bar) return;
    const run = () => bar.move(...movement);
    cancelNextAnimationFrame(this.frames.get(bar) ?? 0);
    if (atOnce && bar.rendered) run();
    else this.frames.set(bar, requestNextAnimationFrame(run));
  }
}

function isPage(view: StackedView): view is PageView {
  return 'getNavigationBar' in view;
}
