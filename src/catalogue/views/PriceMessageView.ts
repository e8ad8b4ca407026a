/*
 * Shows a short message about prices above a list, with a button that opens the full explanation.
 * The text comes from the shell, not from the collection, whose first "sync" only prompts another
 * look at it. Drawing finishes asynchronously, because the markup goes through cleanHtml first.
 */
import { html, render } from 'lit-html';
import { AppView, type BaseViewOptions } from '../../framework';
import {
  AccessibilityAriaLabelsValuesEnum,
  cleanHtml,
  getDynamicPLPMessage,
  openPriceInformation,
} from '../../shell';
import type { SearchProducts } from '../models/SearchProducts';
import './PriceMessageView.css';

const priceMessage = (message: Node, onExplain: () => void) => html`
  <p>${message}</p>
  <button
    aria-label=${AccessibilityAriaLabelsValuesEnum.CALCULATION_PRICE_ICON}
    @click=${onExplain}
  >
    <i class="icon-info"></i>
  </button>`;

/** How the crossed-out prices of a list are calculated. The server may send the text with the list. */
export class PriceMessageView extends AppView {
  constructor(options: BaseViewOptions & { collection: SearchProducts }) {
    super(options);
    // Once is enough: the text may arrive with the first page, and later pages don't draw the
    // message again.
    this.listenToOnce(options.collection, 'sync', this.render);
    this.debounce('onExplain');
  }

  addClass() {
    return 'price-message';
  }

  /**
   * Without a message nothing is drawn and the element keeps what it had. With one, the content
   * appears only after the await, so a caller that needs it must not count on it right after
   * render.
   */
  async onRender() {
    const message = getDynamicPLPMessage('app:plpDynamicMsg');
    if (message) render(priceMessage(await cleanHtml(message), this.onExplain), this.el);
  }

  onExplain() {
    openPriceInformation(this.state!, 'HOME-VOLANTINO');
  }
}
