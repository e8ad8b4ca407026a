import type { Model } from '../backbone';
import { device } from '../device';
import type { StackHooks, ViewStack } from '../viewstack/ViewStack';
import { BaseView, type BaseViewOptions } from './BaseView';
import { BarView, type Movement } from './navigations/BarView';
import type { NavigationView } from './navigations/NavigationView';
import { SwipeBack } from './SwipeBack';
import { cubicBezier } from './utils/cubicBezier';
import { getContextOptions } from './utils/getContextOptions';
import './PageView.css';

export type PageAnimation = 'push_left' | 'zoom_in' | 'fade_up';

export interface PageViewOptions<TModel extends Model = Model> extends BaseViewOptions<TModel> {
  /** Whether the page moves in and out. */
  animated?: boolean;
  pageAnimation?: PageAnimation;
  /** Of the page's movements, in milliseconds. */
  duration?: number;
  /** How long after its entrance the page builds its content. */
  deltaPageRender?: number;
  /** The stack that the page is pushed on: its state's, unless given. */
  viewstack?: ViewStack;
  /** The bar area above the page: its state's, unless given. */
  navigation?: NavigationView;
  /** Whether a finger can push the page away from the left edge of the screen. */
  swipeBack?: boolean;
  swipeBackDirection?: 'horizontal' | 'vertical';
  /** The page's class while a finger moves it. */
  swipeBackClassName?: string;
  /** The band in which such a swipe may start, in pixels: as high as the screen, unless given. */
  swipeBackBoundaryLeft?: number;
  swipeBackBoundaryTop?: number;
  swipeBackBoundaryWidth?: number;
  swipeBackBoundaryHeight?: number;
  /** From this speed on (pixels per millisecond) the page goes, however short the swipe was. */
  swipeBackVelocityLimit?: number;
}

interface Pose {
  transform?: string;
  opacity?: number;
}

interface Move {
  /** A pose without a transform starts from where the page stands. */
  start: Pose;
  end: Pose;
  easing: string;
  /** Turns the way that a finger has gone into an opacity. */
  curve?: (progress: number) => number;
}

const zoomCurve = cubicBezier(0.81, 0.09, 0.1, 0.6);
const fadeCurve = cubicBezier(0.17, 0.53, 0.36, 0.86);

/**
 * A screen: moves in and out on its stack, and builds its content in `onRender` once it stands.
 * What the shopper should see on the way in, a picture and a name for instance, it draws in
 * `onPush`.
 */
export class PageView<TModel extends Model = Model> extends BaseView<TModel> implements StackHooks {
  static readonly ANIMATION_PUSH_LEFT = 'push_left';
  static readonly ANIMATION_ZOOM_IN = 'zoom_in';
  static readonly ANIMATION_FADE_UP = 'fade_up';

  declare options: PageViewOptions<TModel>;

  viewstack: ViewStack;
  /** Of the bar area above the page: a colour, or the code of the category that has it. */
  protected barColor?: string;
  viewport = device.getViewport();
  isActive = false;
  /** A moving page builds nothing. */
  pageStatus: 'normal' | 'moving' = 'normal';
  private navigation?: NavigationView;
  private renderTimer = 0;
  private hasEntered = false;
  private movement?: Animation;
  private wasMovedByFinger = false;
  private swipeBack?: SwipeBack;

  constructor(options: PageViewOptions<TModel> = {}) {
    super(options);
    this.setDefaultOptions(getContextOptions('PageView'), {
      animated: true,
      pageAnimation: PageView.ANIMATION_PUSH_LEFT,
      duration: 300,
      deltaPageRender: 100,
      swipeBack: true,
      swipeBackDirection: 'horizontal',
      swipeBackClassName: 'swipe-back',
      swipeBackBoundaryLeft: 0,
      swipeBackBoundaryTop: 0,
      swipeBackBoundaryWidth: 40,
      swipeBackVelocityLimit: 0.4,
    });
    this.viewstack = this.takeViewstack();
    this.setNavigationView(this.options.navigation ?? this.state?.get('navigation'));
  }

  protected kitClass() {
    return 'ui-page';
  }

  /** Hook for the back key: closes a sheet or a search over the page. False when there was none. */
  closeTop?(): boolean;

  /** What the statistics call the products that one finds on this page. */
  get listName() {
    return '';
  }

  /** Whether the page needs the room of the tabs, too. */
  get hidesTabs() {
    return false;
  }

  /** How much of its lower edge the page covers by a bar of its own, in pixels. */
  getFooterHeight() {
    return 0;
  }

  render() {
    if (this.destroyed) return this;
    clearTimeout(this.renderTimer);
    if (this.pageStatus === 'moving') {
      this.renderTimer = window.setTimeout(() => this.render(), this.options.duration);
    } else if (!this.options.animated || this.rendered) {
      super.render();
    } else {
      this.enter();
    }
    return this;
  }

  setNavigationView(navigation?: NavigationView) {
    this.navigation = navigation;
    return this;
  }

  getNavigationView() {
    return this.navigation;
  }

  /** The page's bar: the sub-view of this name. */
  getNavigationBar() {
    return this.getSubView<BarView>('navigationBar');
  }

  /** Hook: a bar that comes before that of `getNavigationBar`. */
  getBarView(): BarView | undefined {
    return undefined;
  }

  /** What the bar area shows for this page. */
  getBar() {
    return this.getBarView() ?? this.getNavigationBar();
  }

  getAnimationPushDuration() {
    return this.options.animated ? this.options.duration : 0;
  }

  getAnimationPopDuration() {
    return this.options.duration;
  }

  /** Leaves the page, as the back button does. */
  protected close() {
    this.viewstack.popView(this, { animated: true });
  }

  /** Takes the focus from a field, and with it the soft keyboard. */
  closeKeyboard() {
    const { activeElement } = document;
    // Anything else keeps it: the browser lays out the page before it takes a focus away.
    if (activeElement?.matches('input, select, textarea')) (activeElement as HTMLElement).blur();
  }

  /** Shows the page to `percent`: 100 is in place, 0 is gone. */
  move(percent: number, type: Movement, animated: boolean) {
    if (!this.options.animated) return this;
    const { pageAnimation } = this.options;
    if (pageAnimation === PageView.ANIMATION_PUSH_LEFT) this.movePushLeft(percent, type, animated);
    if (pageAnimation === PageView.ANIMATION_ZOOM_IN) this.moveZoomIn(percent, type, animated);
    if (pageAnimation === PageView.ANIMATION_FADE_UP) this.moveFadeUp(percent, type, animated);
    return this;
  }

  movePushLeft(percent: number, type: Movement, animated: boolean) {
    const poses: Record<Movement, [Pose, Pose]> = {
      [BarView.PUSH]: [slide('100%'), slide('0%')],
      [BarView.DETACH]: [slide('0%'), slide(`${-percent / 2}%`)],
      [BarView.RESTORE]: [slide('-8.33%'), slide(`${(percent - 100) / 12}%`)],
      [BarView.POP]: [{}, slide('100%')],
    };
    const [start, end] = poses[type];
    this.perform({ start, end, easing: 'ease-out' }, percent, animated);
  }

  moveZoomIn(percent: number, type: Movement, animated: boolean) {
    const poses: Record<Movement, [Pose, Pose]> = {
      [BarView.PUSH]: [zoom(0.9, 0), zoom(1, 1)],
      [BarView.DETACH]: [zoom(1, 1), zoom(0.9, 0)],
      [BarView.RESTORE]: [zoom(1, 1), zoom(1, 1)],
      [BarView.POP]: [zoom(1, 1), zoom(0.8, 0)],
    };
    const [start, end] = poses[type];
    this.perform({ start, end, easing: 'ease-out', curve: zoomCurve }, percent, animated);
  }

  moveFadeUp(percent: number, type: Movement, animated: boolean) {
    const poses: Record<Movement, [Pose, Pose]> = {
      [BarView.PUSH]: [rise('30%', 0), rise('0%', 1)],
      [BarView.DETACH]: [rise('0%', 1), rise('-5%', 1)],
      [BarView.RESTORE]: [rise('-5%', 1), rise('0%', 1)],
      [BarView.POP]: [rise('0%', 1), rise('40%', 0)],
    };
    const [start, end] = poses[type];
    const easing = type === BarView.POP ? 'linear' : 'cubic-bezier(.17, .53, .36, .86)';
    this.perform({ start, end, easing, curve: fadeCurve }, percent, animated);
  }

  /** Puts the page where a finger has pulled it, so many pixels to the right. */
  drag(distance: number) {
    this.place({ transform: `translateX(${distance}px)` });
  }

  /** A page that stands beside another one, as on a tablet, leaves it in use. */
  covers({ el }: BaseView) {
    const getEnd = ({ offsetLeft, offsetWidth }: HTMLElement) => offsetLeft + offsetWidth;
    return this.el.offsetLeft <= el.offsetLeft && getEnd(this.el) >= getEnd(el);
  }

  /** The page's bar goes with it. */
  setInert(isInert: boolean) {
    super.setInert(isInert);
    this.getBar()?.setInert(isInert);
  }

  onBeforePush() {
    const { animated, pageAnimation } = this.options;
    if (pageAnimation !== PageView.ANIMATION_PUSH_LEFT) this.options.swipeBack = false;
    if (animated) Object.assign(this.el.style, entrance[pageAnimation!]);
    if (this.options.swipeBack) this.swipeBack = new SwipeBack(this);
  }

  onBeforeActivate(isPush: boolean, animated: boolean) {
    this.closeKeyboard();
    if (!isPush && animated) this.move(100, BarView.RESTORE, true);
    if (this.barColor) this.state?.trigger('navigationbar:color', this.barColor);
  }

  onActivate(_isPush: boolean) {
    this.closeKeyboard();
    this.el.classList.remove('deactivate');
    this.isActive = true;
    this.state?.trigger('activated');
  }

  onBeforeDeactivate({ closeKeyboard = true } = {}) {
    if (closeKeyboard) this.closeKeyboard();
  }

  onDeactivate({ closeKeyboard = true } = {}) {
    if (closeKeyboard) this.closeKeyboard();
    this.el.classList.add('deactivate');
    this.isActive = false;
    this.state?.trigger('deactivated');
  }

  onBeforePop() {
    clearTimeout(this.renderTimer);
    this.swipeBack?.stop();
    this.pageStatus = 'moving';
    this.move(0, BarView.POP, true);
  }

  onDestroy() {
    clearTimeout(this.renderTimer);
    this.swipeBack?.stop();
    super.onDestroy();
  }

  /** Moves in at once, and builds the content when the page stands, so that nothing jerks. */
  private enter() {
    if (!this.hasEntered) this.move(100, BarView.PUSH, true);
    this.hasEntered = true;
    const { duration = 0, deltaPageRender = 0 } = this.options;
    this.renderTimer = window.setTimeout(() => super.render(), duration + deltaPageRender);
  }

  private perform({ start, end, easing, curve }: Move, percent: number, animated: boolean) {
    if (animated) {
      if (this.wasMovedByFinger) start.transform = undefined;
      this.animateMove(start, end, easing);
      return;
    }
    this.place(curve ? { ...end, opacity: curve(percent / 100) } : end);
  }

  /** Follows a finger: the next animation starts from where it leaves the page. */
  private place(pose: Pose) {
    this.wasMovedByFinger = true;
    this.movement?.cancel();
    Object.assign(this.el.style, pose);
  }

  /** The browser runs this beside the main thread, which may build content meanwhile. */
  private animateMove(start: Pose, end: Pose, easing: string) {
    start.transform ??= getComputedStyle(this.el).transform;
    this.movement?.cancel();
    Object.assign(this.el.style, end);
    const { duration } = this.options;
    this.movement = this.el.animate([start, end] as Keyframe[], { duration, easing });
    this.movement.currentTime = 1000 / 60; // the first frame shows the page on its way already
  }
}

const slide = (x: string): Pose => ({ transform: `translateX(${x})` });
const zoom = (factor: number, opacity: number): Pose => ({
  transform: `scale(${factor})`,
  opacity,
});
const rise = (y: string, opacity: number): Pose => ({ transform: `translateY(${y})`, opacity });

/** How a page waits for its entrance. */
const entrance: Record<PageAnimation, Pose> = {
  push_left: slide('100%'),
  zoom_in: zoom(0.8, 0),
  fade_up: { opacity: 0 },
};
