import type Backbone from 'backbone';

interface Listener {
  /** Empty for the view's own element. */
  selector: string;
  listener(event: Event): void;
}

/** What a view listens to, by the type of the event, and how to end it. */
interface Listening {
  byType: Map<string, Listener[]>;
  end: AbortController;
}

const listening = new WeakMap<Backbone.View, Listening>();

/**
 * Backbone lets a project bring its own way to touch the page. This is the browser's, without the
 * half of jQuery that would serve views alone: 5 kB less before the first screen.
 */
export const viewElements: ThisType<Backbone.View> = {
  _setElement(element: HTMLElement | string) {
    this.el = typeof element === 'string' ? document.querySelector<HTMLElement>(element)! : element;
  },

  _setAttributes(attributes: Record<string, string>) {
    for (const [name, value] of Object.entries(attributes)) this.el.setAttribute(name, value);
  },

  _removeElement() {
    this.el.remove();
  },

  delegate(type: string, selector: string, listener: Listener['listener']) {
    const { byType, end } = listening.get(this) ?? listen(this);
    const listeners = byType.get(type);
    if (listeners) {
      listeners.push({ selector, listener });
    } else {
      const first = [{ selector, listener }];
      byType.set(type, first);
      const { signal } = end;
      this.el.addEventListener(type, (event: Event) => tell(first, event, this.el), { signal });
    }
    return this;
  },

  undelegateEvents() {
    listening.get(this)?.end.abort();
    listening.delete(this);
    return this;
  },
};

function listen(view: Backbone.View) {
  const started = { byType: new Map(), end: new AbortController() };
  listening.set(view, started);
  return started;
}

/** On its way up to the view's element the event passes those that somebody listens to. */
function tell(listeners: Listener[], event: Event, root: Element) {
  const path = event.composedPath() as Element[];
  const way = path.slice(0, path.indexOf(root) + 1).map(element => ({
    element,
    found: listeners.filter(({ selector }) =>
      element === root ? !selector : selector && element.matches(selector),
    ),
  }));
  for (const { element, found } of way) {
    Object.defineProperty(event, 'currentTarget', { value: element, configurable: true });
    for (const { listener } of found) listener(event);
    if (event.cancelBubble) break;
  }
  Reflect.deleteProperty(event, 'currentTarget'); // the page's own answer holds again
}
