import type Backbone from 'backbone';

interface Listener {
  /** Empty for the view's own element. */
  selector: string;
  listener(event: Event): void;
}

/** What a view listens to by one listener of the page. */
interface Relay {
  listeners: Listener[];
  handleEvent(event: Event): void;
}

/** By the type of the event. */
const relays = new WeakMap<Backbone.View, Map<string, Relay>>();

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
    if (!relays.has(this)) relays.set(this, new Map());
    const byType = relays.get(this)!;
    if (!byType.has(type)) {
      const relay = createRelay(this.el);
      byType.set(type, relay);
      this.el.addEventListener(type, relay);
    }
    byType.get(type)!.listeners.push({ selector, listener });
    return this;
  },

  undelegateEvents() {
    // Each drawing comes by here: an AbortController would make an error each time, with its trace.
    for (const [type, relay] of relays.get(this) ?? []) this.el.removeEventListener(type, relay);
    relays.delete(this);
    return this;
  },
};

function createRelay(root: Element): Relay {
  const listeners: Listener[] = [];
  return { listeners, handleEvent: event => tell(listeners, event, root) };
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
