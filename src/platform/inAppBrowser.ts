import { html, render } from 'lit-html';
import { platform } from './platform';
import './inAppBrowser.css';

/** Shows web pages without leaving the app. */
export interface InAppBrowser {
  /** The options are "name=value" pairs with commas between them. */
  open(address: string, target: string, options: string): BrowserPage;
}

/** A web page that lies over the app until somebody closes it. */
export interface BrowserPage {
  addEventListener(type: BrowserEvent['type'], listener: BrowserListener): void;
  executeScript(script: { code: string }): void;
  insertCSS(style: { code: string }): void;
  show(): void;
  close(): void;
}

export interface BrowserEvent {
  /**
   * An address begins to load, has loaded, or can't be loaded, which a frame never tells; the page
   * has a word for the app; it was closed.
   */
  type: 'loadstart' | 'loadstop' | 'loaderror' | 'message' | 'exit';
  url?: string;
  data?: unknown;
  /** Whose page speaks, where the device tells it. */
  origin?: string;
}

type BrowserListener = (event: BrowserEvent) => void;

/**
 * Opens an address beside the app: inside it with the target "_blank", or with "_system" in the
 * program that the device has for it.
 */
export function openWithInAppBrowser(address: string, target = '_blank', options = '') {
  return (platform.inAppBrowser ?? windowsAndFrames).open(address, target, options);
}

/**
 * What a browser can do. Many pages refuse to stand in a frame, so each gets a window, without a way
 * back to the app's own: a foreign page could send it elsewhere. Only a page that somebody listens
 * to comes in a frame, which can't lead the app away either.
 */
const windowsAndFrames: InAppBrowser = {
  open(address, target, options) {
    const page = new FramedPage(address, options);
    if (target === '_system') openWindow(address);
    else queueMicrotask(() => (page.hasListeners() ? page.show() : openWindow(address)));
    return page;
  },
};

function openWindow(address: string) {
  // A call or a letter needs none: it would stay behind, empty.
  const target = /^(tel|mailto):/i.test(address) ? '_self' : '_blank';
  try {
    window.open(address, target, 'noopener');
  } catch {
    // A broken address leads nowhere.
  }
}

const browserBar = (closeCaption: string, onClose: () => void) => html`
  <header>
    <button @click=${onClose}>${closeCaption}</button>
    <progress aria-label="Caricamento"></progress>
  </header>`;

/** A page in a frame that covers the app. */
class FramedPage implements BrowserPage {
  private listeners: [BrowserEvent['type'], BrowserListener][] = [];
  private dialog = document.createElement('dialog');
  private frame = document.createElement('iframe');
  /** The address whose "loadstart" has been told already. */
  private announced?: string;

  constructor(
    private address: string,
    private options: string,
  ) {}

  addEventListener(type: BrowserEvent['type'], listener: BrowserListener) {
    this.listeners.push([type, listener]);
  }

  hasListeners() {
    return this.listeners.length > 0;
  }

  show() {
    if (this.frame.src) return;
    const { dialog, frame, options } = this;
    const closeCaption = options.match(/closebuttoncaption=([^,]+)/)?.[1] ?? 'Chiudi';
    dialog.className = 'in-app-browser loading';
    dialog.ariaLabel = 'Pagina web';
    render(
      browserBar(closeCaption, () => this.close()),
      dialog,
    );

    // All but the right to lead the app itself to another page.
    frame.setAttribute(
      'sandbox',
      'allow-downloads allow-forms allow-modals allow-popups allow-popups-to-escape-sandbox allow-same-origin allow-scripts',
    );
    frame.allow = 'payment';
    frame.title = 'Pagina web';
    frame.src = this.address;
    frame.onload = () => this.onLoad();
    dialog.append(frame);
    dialog.onclose = () => this.onClose();
    window.addEventListener('message', this.onMessage);
    document.body.append(dialog);
    dialog.showModal();
    this.announce(this.address);
  }

  close() {
    this.dialog.close();
  }

  executeScript({ code }: { code: string }) {
    this.addToPage('script', code);
  }

  insertCSS({ code }: { code: string }) {
    this.addToPage('style', code);
  }

  /** A browser changes only the pages of the app's own host. */
  private addToPage(tagName: 'script' | 'style', code: string) {
    const page = this.frame.contentDocument;
    if (!page) return;
    const element = page.createElement(tagName);
    element.textContent = code;
    page.head.append(element);
  }

  private announce(url: string) {
    this.announced = url;
    this.emit({ type: 'loadstart', url });
  }

  /** Tells an address that a foreign page has led to, if it is one of the app's own host. */
  private onLoad() {
    this.dialog.classList.remove('loading');
    const page = this.frame.contentDocument; // no other can be looked into
    if (page && page.URL !== this.announced) this.announce(page.URL);
    this.announced = undefined;
    if (!this.dialog.open) return;
    page?.defaultView?.navigation?.addEventListener('navigate', this.onNavigate);
    this.emit({ type: 'loadstop', url: page?.URL });
  }

  /** Pages of the app's own host tell where they lead, also to an address that only the app knows. */
  private onNavigate = (event: NavigateEvent) => {
    const { url, sameDocument } = event.destination;
    if (sameDocument) return;
    if (/^https?:/.test(url)) this.dialog.classList.add('loading');
    else event.preventDefault();
    this.announce(url);
  };

  private onMessage = ({ source, data, origin }: MessageEvent) => {
    if (source === this.frame.contentWindow) this.emit({ type: 'message', data, origin });
  };

  private onClose() {
    window.removeEventListener('message', this.onMessage);
    this.dialog.remove();
    this.emit({ type: 'exit' });
  }

  private emit(event: BrowserEvent) {
    for (const [type, listener] of this.listeners) {
      if (type === event.type) listener(event);
    }
  }
}
