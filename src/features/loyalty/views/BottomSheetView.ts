import { html, type TemplateResult } from 'lit-html';
import { __, AppView, type BaseViewOptions, guardEntrance, pubsub } from '#framework';
import './BottomSheetView.css';

declare module '../../../framework/pubsub' {
  interface AppEvents {
    /** A sheet is about to open. */
    'bottomSheet:isOpen': [sheet: BottomSheetView];
  }
}

interface BottomSheet {
  title?: string;
  /** The sheet is closed by its grab bar. */
  hasGrabBar?: boolean;
  content?: TemplateResult | HTMLElement;
  /** The main one comes last. */
  buttons: [label: string, onTap: () => void][];
  onClose(): void;
}

export const bottomSheet = ({ title, hasGrabBar, content, buttons, onClose }: BottomSheet) => html`
  <header>
    <button class=${hasGrabBar ? 'grab-bar' : 'tool-button close'} aria-label=${__('Chiudi')} @click=${onClose}>
      <i class=${hasGrabBar ? '' : 'icon-close'}></i>
    </button>
    <h2>${title}</h2>
  </header>
  ${content}
  <footer>
    ${buttons.map(([label, onTap]) => html`<button @click=${onTap}>${label}</button>`)}
  </footer>`;

/** A panel that slides up over the lower edge of its page. Only one is open at a time. */
export abstract class BottomSheetView extends AppView {
  isVisible = false;
  /** What had the focus before, and gets it back. */
  private opener: Element | null = null;

  preinitialize() {
    super.preinitialize();
    this.attributes = { role: 'dialog', tabindex: '-1' };
  }

  constructor(options: BaseViewOptions) {
    super(options);
    this.debounce('onClickCloseButton');
    this.setInert(true);
    // The one that opens is still closed when it says so.
    this.listenTo(pubsub, 'bottomSheet:isOpen', this.hide);
  }

  protected kitClass() {
    return 'bottom-sheet';
  }

  show() {
    if (this.isVisible) return;
    pubsub.trigger('bottomSheet:isOpen', this);
    this.setVisible(true);
    guardEntrance(this.el);
    this.opener = document.activeElement;
    this.el.focus({ preventScroll: true });
  }

  hide() {
    if (!this.isVisible) return;
    const hasFocus = this.el.contains(document.activeElement);
    this.setVisible(false);
    if (hasFocus && this.opener instanceof HTMLElement) this.opener.focus({ preventScroll: true });
    this.onHide();
  }

  onClickCloseButton() {
    this.hide();
  }

  /** Hook: it was closed, whatever the cause. */
  protected abstract onHide(): void;

  private setVisible(isVisible: boolean) {
    this.isVisible = isVisible;
    this.setInert(!isVisible);
    this.el.classList.toggle('open', isVisible);
  }
}
