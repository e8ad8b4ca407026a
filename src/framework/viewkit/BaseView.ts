import type Backbone from 'backbone';
import { render } from 'lit-html';
import { type Model, View } from '../backbone';
import { context } from '../context';
import { device, type Viewport } from '../device';
import type { ViewStack } from '../viewstack/ViewStack';
import type { State } from './State';
import { guardTaps } from './utils/guardTaps';
import { scrollTo } from './utils/scrollTo';

export interface BaseViewOptions<TModel extends Model = Model>
  extends Backbone.ViewOptions<TModel> {
  state?: State;
  /** More classes for the element. */
  addClass?: string | (() => string);
  /** False leaves the element and the subscriptions alone when the view is destroyed. */
  removeOnDestroy?: boolean;
}

type TapHandler = (...args: never[]) => unknown;

/**
 * The base of every view: options with defaults, a shared state, sub-views that end with their
 * parent, and drawing that waits for the next frame.
 */
export class BaseView<TModel extends Model = Model> extends View<TModel> {
  /** The caller's own record, with the defaults of every class filled in. */
  declare options: BaseViewOptions<TModel>;
  declare isTablet: boolean;
  declare isSmartphone: boolean;
  declare isAndroid: boolean;
  declare isIos: boolean;

  /** There is only `el`. */
  declare $el: never;

  state?: State;
  views = new Map<string, View>();
  /** Whether the content has been built. */
  rendered = false;
  destroyed = false;
  status: unknown;
  private renderFrame = 0;
  private zIndex?: number;

  /** Runs before the element exists: Backbone reads the class name here. */
  preinitialize() {
    this.className = [this.kitClass(), this.addClass()].filter(Boolean).join(' ');
    this.isTablet = device.isTablet();
    this.isSmartphone = device.isSmartphone();
    this.isAndroid = device.isAndroid();
    this.isIos = device.isIos();
    if (this.isTablet && this.onChangeViewport) {
      this.listenTo(device, 'changeViewport', this.onChangeViewport);
    }
  }

  constructor(options: BaseViewOptions<TModel> = {}) {
    super(options);
    // Leads from what one sees to its code.
    if (import.meta.env.DEV) this.el.dataset.view = this.constructor.name;
    this.options = options;
    this.setDefaultOptions({ removeOnDestroy: true });
    this.state = options.state;
    delete options.state;
    const { addClass } = options;
    if (addClass) this.el.className += ` ${typeof addClass === 'function' ? addClass() : addClass}`;
  }

  /** The classes of the kit's own style sheet. */
  protected kitClass() {
    return 'ui-base-view';
  }

  /** The view's own classes. Runs before the constructor's body: `options` is not there yet. */
  addClass() {
    return '';
  }

  /** Hook: the tablet was turned. */
  onChangeViewport?(viewport: Viewport): void;

  /** Fills the options that the caller left out, from the first record that has them. */
  setDefaultOptions(...defaults: Partial<this['options']>[]) {
    const options: Record<string, unknown> = this.options as object as Record<string, unknown>;
    for (const [key, value] of defaults.flatMap(record => Object.entries(record))) {
      if (options[key] === undefined) options[key] = value;
    }
    return this;
  }

  /** Agreed name for `setDefaultOptions`. */
  setDefaultsOptions(...defaults: Partial<this['options']>[]) {
    return this.setDefaultOptions(...defaults);
  }

  /** Takes the option `viewstack` away: the state's own stack, unless given, or the root stack. */
  protected takeViewstack(): ViewStack {
    const options = this.options as { viewstack?: ViewStack };
    const { viewstack } = options;
    delete options.viewstack;
    return viewstack ?? this.state?.get('viewstack') ?? context.viewstack;
  }

  setState(state: State) {
    this.state = state;
    return this;
  }

  /** Agreed name. */
  getState() {
    return this.state;
  }

  /** Adds UI events ("click .row") with the names of their handlers. */
  addEvents(events: Record<string, string>) {
    this.events = { ...(this.events as object), ...events };
    this.delegateEvents();
    return this;
  }

  /**
   * Keeps a view that shares this view's state and is destroyed with it, also when a late answer brings
   * it after the end. An earlier one of the same name lives on: see `replaceSubView`.
   */
  addSubView(name: string, view: View, state = this.state) {
    this.views.set(name, view);
    if (!(view instanceof BaseView)) return this;
    if (!view.state && state) view.setState(state);
    if (this.destroyed) view.destroy();
    return this;
  }

  /** Keeps a view in place of the one that has had the name, which ends. */
  replaceSubView(name: string, view: View) {
    if (view !== this.views.get(name)) this.removeSubView(name);
    return this.addSubView(name, view);
  }

  getSubView<T extends View = View>(name: string) {
    return this.views.get(name) as T | undefined;
  }

  removeSubView(name: string) {
    const view = this.views.get(name);
    if (view instanceof BaseView) {
      this.stopListening(view);
      view.destroy();
    }
    this.views.delete(name);
    return this;
  }

  /** Runs a callback in the next frame, and gives the id that takes it back. */
  requestAnimationFrame(callback: FrameRequestCallback) {
    return requestAnimationFrame(callback);
  }

  /** Agreed name. */
  cancelAnimationFrame(id: number) {
    cancelAnimationFrame(id);
  }

  setZindex(zIndex: number) {
    requestAnimationFrame(() => {
      this.zIndex = zIndex;
      this.el.style.zIndex = String(zIndex);
    });
    return this;
  }

  getZindex() {
    return this.zIndex;
  }

  /** Switches the view off for taps, keys and screen readers, or on again. */
  setInert(isInert: boolean) {
    this.el.inert = isInert;
  }

  /** Colours the view by a first-level category, "C1" for instance. */
  setCategoryColor(code: string) {
    this.el.classList.add(`${code.toLowerCase()}-category-color`);
  }

  /**
   * Guards a handler against repeated taps: the first acts, the next ones wait for quiet. It must be
   * public, so that the compiler knows its name.
   */
  debounce<Name extends string>(this: Record<Name, TapHandler>, method: Name, wait = 500) {
    this[method] = guardTaps(this[method].bind(this), wait);
  }

  /**
   * Draws in the next frame, once, however often it was called before. What is on its way out stays as
   * it looks.
   */
  render() {
    if (this.destroyed) return this; // a late answer asks for it
    cancelAnimationFrame(this.renderFrame);
    this.renderFrame = requestAnimationFrame(() => {
      if (!this.el.closest('.pop')) this.renderNow();
    });
    return this;
  }

  /** Draws at once: for whoever has waited for the frame already. */
  renderNow() {
    cancelAnimationFrame(this.renderFrame);
    const finished = this.onRender(this.rendered);
    if (finished) finished.then(() => this.completeRender());
    else this.completeRender();
  }

  /** Hook: builds the content the first time (`rendered` is false), refreshes it afterwards. */
  onRender(_rendered: boolean): void | Promise<void> {}

  /** Shows a template in the element, or in a part of it. */
  protected renderTemplate(template: unknown, element: HTMLElement = this.el) {
    render(template, element);
  }

  /** Hook: the content stands. */
  onAfterRender() {}

  private completeRender() {
    if (this.events) this.delegateEvents(); // a guarded handler may have taken another's place
    this.rendered = true;
    this.onAfterRender();
  }

  /** Scrolls a container (the view itself when only a target is given) to an element or an offset. */
  scrollToElement(target: HTMLElement | number): void;
  scrollToElement(
    container: HTMLElement | undefined,
    target: HTMLElement | number,
    animated?: boolean,
    offset?: number,
  ): void;
  scrollToElement(
    first?: HTMLElement | number,
    second?: HTMLElement | number,
    animated = true,
    offset = 0,
  ) {
    const args = second === undefined ? [this.el, first] : [first ?? this.el, second];
    const [container, target] = args as [HTMLElement, HTMLElement | number];
    const getTop = (element: HTMLElement) => element.getBoundingClientRect().top;
    const top =
      typeof target === 'number'
        ? target
        : container.scrollTop + getTop(target) - getTop(container);
    scrollTo(container, top - offset, animated ? 200 : 0);
  }

  /** Moves to another status, unless `onExitStatus` refuses. */
  changeStatus(status: unknown) {
    const previous = this.status;
    if (status === previous || !this.onExitStatus(previous, status)) return;
    this.status = status;
    this.onEnterStatus(previous, status);
  }

  /** Hook: false refuses the change. */
  onExitStatus(_previous: unknown, _next: unknown) {
    return true;
  }

  /** Hook: the new status holds. */
  onEnterStatus(_previous: unknown, _next: unknown) {}

  /** Ends the view: its listeners at once, its element and subscriptions in the next frame. */
  destroy() {
    this.destroyed = true;
    this.off();
    cancelAnimationFrame(this.renderFrame);
    if (this.options.removeOnDestroy) requestAnimationFrame(() => this.remove());
    else this.undelegateEvents();
    this.onDestroy();
  }

  /** Hook: call `super.onDestroy()` to end the sub-views too. */
  onDestroy() {
    for (const view of this.views.values()) {
      if (view instanceof BaseView) view.destroy();
    }
  }
}

/** The name under which the app's own components extend the base view. */
export { BaseView as AppView };
