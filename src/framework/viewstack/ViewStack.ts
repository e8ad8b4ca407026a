import type Backbone from 'backbone';
import { View } from '../backbone';
import type { Context, Step } from '../context';
import type { BaseView } from '../viewkit/BaseView';
import { BarView, type Movement } from '../viewkit/navigations/BarView';
import { requestNextAnimationFrame } from '../viewkit/utils/frames';
import { guardEntrance, noteReturn } from './tapSpot';

declare module '../context' {
  interface Context {
    /** The root stack: the tab bar, and every dialog above it. */
    viewstack: ViewStack;
  }
}

/**
 * How long a view is on the move: milliseconds, or the name of the CSS animation whose end counts.
 * Without either, the next CSS animation that ends anywhere in the view counts.
 */
export type AnimationDuration = number | string | undefined;

/** What the stack calls on a view, where the view offers it. */
export interface StackHooks {
  onBeforePush?(): void;
  onPush?(): void;
  /** `isPush` is false when the view comes back because the one above it went. */
  onBeforeActivate?(isPush: boolean, animated: boolean): void;
  onActivate?(isPush: boolean): void;
  onBeforeDeactivate?(): void;
  onDeactivate?(): void;
  getAnimationPushDuration?(): AnimationDuration;
  getAnimationPopDuration?(): AnimationDuration;
  onBeforePop?(): void;
  onPop?(): void;
  /** Whether the view keeps keys and screen readers from one that lies lower. */
  covers?(view: StackedView): boolean;
  /** Follows the finger that swipes the view above away. */
  move?(percent: number, type: Movement, animated: boolean): void;
  /** The view's part of the address. */
  url?: string | (() => string);
}

export type StackedView = BaseView & StackHooks;

export interface PushOptions {
  animated?: boolean;
  /** False covers the previous view at once, without its own animation. */
  animatePreviousView?: boolean;
  render?: boolean;
  /** The address to show; without it the views' own addresses make it up. */
  url?: string;
}

export interface PopOptions {
  animated?: boolean;
  /** Leaves out the event "popped". */
  silent?: boolean;
}

export interface ViewStackOptions extends Backbone.ViewOptions {
  /** The layer that the stack's views lie above. */
  zIndex?: number;
  zIndexGap?: number;
  /** Only a stack that knows the context keeps the address up to date. */
  context?: Context;
}

interface Entry {
  view: StackedView;
  options: PushOptions;
  /** The layer that the stack gave it. A notice lies higher than that. */
  zIndex: number;
  /** What had the focus when the next view came. */
  focused?: Element | null;
}

type ViewClass<TView> = abstract new (...args: never[]) => TView;

/**
 * Views on top of each other, the newest in front. Tells "pushed" and "popped" with the view,
 * "clear" with itself, and "pop" on a view whose way out is complete. Agreed names.
 */
export class ViewStack extends View {
  /** The size that `initStack` goes back to; none until it was called. */
  baseSize?: number;
  /** What had the focus when the first view came. */
  focused?: Element | null;
  private entries: Entry[] = [];
  private activeView?: StackedView;
  private baseZIndex: number;
  private zIndexGap: number;
  private context?: Context;
  /** A turned tablet shows views beside each other that covered each other before. */
  private sizeObserver = new ResizeObserver(() => this.updateReach());

  static middleware(options: ViewStackOptions = {}): Step {
    return (context, next) => {
      context.viewstack = new ViewStack({ ...options, context });
      next();
    };
  }

  constructor({ zIndex = 0, zIndexGap = 100, context, ...options }: ViewStackOptions = {}) {
    super(options);
    this.baseZIndex = zIndex;
    this.zIndexGap = zIndexGap;
    this.context = context;
    this.el.replaceChildren();
    this.sizeObserver.observe(this.el);
  }

  /** Remembers the size the first time, or when one is given; afterwards goes back to it. */
  initStack(size?: number) {
    if (size === undefined && this.baseSize !== undefined) return this.clearStack(this.baseSize);
    this.baseSize = size ?? this.size();
    return this;
  }

  /** Takes views off the top, without animation, until `size` are left. */
  clearStack(size = 0) {
    if (this.size() <= size) return this;
    while (this.size() > size) this.popView(this.getView(), { silent: true });
    this.trigger('clear', this);
    return this;
  }

  size() {
    return this.entries.length;
  }

  exists(type: ViewClass<StackedView>) {
    return this.getFirstInstanceFromClassType(type) !== undefined;
  }

  /** The position from the bottom, -1 when the view isn't stacked. */
  indexOf(view: StackedView) {
    return this.entries.findLastIndex(entry => entry.view === view);
  }

  /** The top view. */
  getView() {
    return this.entries.at(-1)?.view;
  }

  /** The view that was activated last. */
  getViewActive() {
    return this.activeView;
  }

  /** The top view with the options it was pushed with. */
  getActiveViewWithOptions() {
    return this.entries.at(-1);
  }

  getViewAtIndex(index: number) {
    return this.entries[index]?.view;
  }

  getFirstInstanceFromClassType<TView extends StackedView>(type: ViewClass<TView>) {
    return this.entries.find(({ view }) => view instanceof type)?.view as TView | undefined;
  }

  /** The layer of the next view. */
  getZIndex() {
    return 100 * this.size() + this.zIndexGap + this.baseZIndex;
  }

  setBaseZIndex(zIndex: number) {
    this.baseZIndex = zIndex;
    return this;
  }

  getBaseZIndex() {
    return this.baseZIndex;
  }

  /** Puts a view on top. A view that is already the active one stays as it is. */
  pushView(view: StackedView, pushOptions: PushOptions = {}) {
    if (view === this.activeView) return this;
    const options = { animatePreviousView: true, render: true, ...pushOptions };
    const previous = this.getActiveViewWithOptions();
    (previous ?? this).focused = document.activeElement;

    const zIndex = this.getZIndex();
    view.setZindex(zIndex);
    view.onBeforePush?.();
    this.entries.push({ view, options, zIndex });
    this.el.append(view.el);
    view.onPush?.();
    if (options.render) view.render();
    // How it lies and moves is read when it moves already: that would hold its first frame up.
    requestNextAnimationFrame(() => {
      this.updateReach();
      guardEntrance(view.el);
    });

    this.activeView = view;
    if (previous) this.deactivate(previous, options.animatePreviousView);
    this.activate(view, true, options.animated ?? false);

    this.trigger('pushed', view);
    this.refreshUrl(options.url);
    return this;
  }

  /** Takes a view off the stack (the active one when none is given) and destroys it. */
  popView(options?: PopOptions): this | StackedView | undefined;
  popView(view?: StackedView, options?: PopOptions): this | StackedView | undefined;
  popView(first?: StackedView | PopOptions, second?: PopOptions) {
    const [view, options] =
      first instanceof View ? [first, second] : [this.activeView, second ?? first];
    if (!view) return undefined;

    view.onBeforePop?.();
    const index = this.indexOf(view);
    if (index < 0) return undefined;
    const [entry] = this.entries.splice(index, 1);
    noteReturn();

    this.activateTopView(entry!.options.animatePreviousView ?? true);
    if (!options?.silent) this.trigger('popped', view);
    this.refreshUrl();

    if (!options?.animated) {
      this.completePop(view);
      return view;
    }
    view.el.classList.add('pop');
    waitForAnimation(view, view.getAnimationPopDuration?.(), () => this.completePop(view));
    return this;
  }

  /** Pops every view of a class, each as animated as it was pushed. */
  popViewFromClassType(type: ViewClass<StackedView>) {
    for (const { view, options } of this.entries.filter(entry => entry.view instanceof type)) {
      this.popView(view, { animated: options.animated });
    }
    return this;
  }

  /** Pops from the top down to a view, and the view itself unless `popInstance` is false. */
  popViewToInstance(
    view: StackedView,
    { popInstance = true, ...options }: PopOptions & { popInstance?: boolean } = {},
  ) {
    const index = this.indexOf(view);
    if (index < 0) return undefined;
    const size = popInstance ? index : index + 1;
    while (this.size() > size) this.popView(this.getView(), options);
    return this;
  }

  /** Brings the view at a position to the top; at most one view is seen leaving. */
  popViewToIndex(index: number, { animateLastView = false } = {}) {
    const above = this.entries.slice(index + 1);
    const last = animateLastView ? above.pop() : undefined;
    for (const { view, options } of above) {
      options.animatePreviousView = false;
      this.popView(view);
    }
    if (last) requestAnimationFrame(() => this.popView(last.view, { animated: true }));
  }

  /** Moves the view below the active one along with the finger. */
  onSwipeBack(percent: number, animated: boolean) {
    this.entries.at(-2)?.view.move?.(100 - percent, BarView.RESTORE, animated);
    return this;
  }

  /** Shows the address of what is stacked, without running its route. */
  refreshUrl(url = this.getUrl()) {
    if (url) this.context?.page?.navigate(url);
    return this;
  }

  /** Ends the stack with its owner: its views go without being activated on the way. */
  destroy() {
    for (const { view } of this.entries) {
      if (!view.destroyed) view.destroy(); // the owner may have ended it already
    }
    this.entries = [];
    this.activeView = undefined;
    this.sizeObserver.disconnect();
  }

  private getUrl() {
    return this.entries
      .map(({ view }) => (typeof view.url === 'function' ? view.url() : view.url))
      .filter(Boolean)
      .join('/');
  }

  private activateTopView(animated: boolean) {
    const view = this.getView();
    if (view === this.activeView) return;
    this.activeView = view;
    if (view) this.activate(view, false, animated);
  }

  private activate(view: StackedView, isPush: boolean, animated: boolean) {
    view.onBeforeActivate?.(isPush, animated);
    const complete = () => {
      if (view !== this.activeView) return; // it may be covered again by now
      view.onActivate?.(isPush);
      if (!isPush) this.returnFocus();
    };
    if (animated) waitForAnimation(view, view.getAnimationPushDuration?.(), complete);
    else complete();
  }

  private deactivate({ view, options }: Entry, animated: boolean) {
    if (animated) view.onBeforeDeactivate?.();
    const complete = () => {
      if (view !== this.activeView) view.onDeactivate?.(); // it may be back by now
    };
    if (animated && options.animated) {
      waitForAnimation(view, view.getAnimationPopDuration?.(), complete);
    } else complete();
  }

  private completePop(view: StackedView) {
    view.onPop?.();
    view.trigger('pop');
    view.destroy();
    this.updateReach();
    this.returnFocus(view);
  }

  /** Switches off what is covered, and on what is so no longer. */
  private updateReach() {
    const isCovered = (entry: Entry, index: number) =>
      this.entries
        .slice(index + 1)
        .some(above => getLayer(above) >= getLayer(entry) && above.view.covers?.(entry.view));
    const covered = this.entries.filter(isCovered);
    for (const entry of this.entries) entry.view.setInert(covered.includes(entry));
  }

  /** Whoever works with keys goes on where the way to the view that has gone began. */
  private returnFocus(gone?: StackedView) {
    const { focused } = this.getActiveViewWithOptions() ?? this;
    const { activeElement, body } = document;
    const isFree = activeElement === body || gone?.el.contains(activeElement);
    // In a text field the soft keyboard would come up again.
    const canTakeFocus =
      focused instanceof HTMLElement && !focused.matches('input, select, textarea');
    if (isFree && canTakeFocus) focused.focus({ preventScroll: true });
  }
}

function getLayer({ view, zIndex }: Entry) {
  return view.getZindex() ?? zIndex; // a view takes its layer in the next frame
}

/** Calls back when the view has come to rest, unless it was destroyed meanwhile. */
function waitForAnimation(view: StackedView, duration: AnimationDuration, done: () => void) {
  const complete = () => {
    if (!view.destroyed) done();
  };
  if (typeof duration === 'number') {
    setTimeout(complete, duration);
    return;
  }
  const onAnimationEnd = ({ target, animationName }: AnimationEvent) => {
    if (duration && (target !== view.el || animationName !== duration)) return;
    view.el.removeEventListener('animationend', onAnimationEnd);
    complete();
  };
  view.el.addEventListener('animationend', onAnimationEnd);
}
