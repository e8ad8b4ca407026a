import { html } from 'lit-html';
import { AppView, type BaseViewOptions } from '#framework';
import {
  AccessibilityAriaLabelsValuesEnum,
  getDynamicPLPMessage,
  openPriceInformation,
  richText,
} from '#shell';
import type { SearchProducts } from '../models/SearchProducts';
import './PriceMessageView.css';

interface PriceMessageViewOptions extends BaseViewOptions {
  /** The list with which a new text may come. */
  collection?: SearchProducts;
  /** The screen that asks for the whole explanation: a list, unless given. */
  origin?: string;
}

const priceMessage = (message: string, onExplain: () => void) => html`
  <p>${richText(message)}</p>
  <button
    class="tool-button"
    aria-label=${AccessibilityAriaLabelsValuesEnum.CALCULATION_PRICE_ICON}
    @click=${onExplain}
  >
    <i class="icon-info"></i>
  </button>`;

/** How the crossed-out prices of a list are calculated. The server may send the text with the list. */
export class PriceMessageView extends AppView {
  declare options: PriceMessageViewOptions;

  constructor(options: PriceMessageViewOptions) {
    super(options);
    const { collection } = options;
    if (collection) this.listenTo(collection, 'sync error', () => this.follow(collection));
    this.debounce('onExplain');
  }

  addClass() {
    return 'price-message';
  }

  onRender() {
    const message = getDynamicPLPMessage('app:plpDynamicMsg');
    if (message) this.renderTemplate(priceMessage(message, () => this.onExplain()));
  }

  onExplain() {
    openPriceInformation(this.state!, this.options.origin ?? 'HOME-VOLANTINO');
  }

  private follow({ length }: SearchProducts) {
    this.el.hidden = length === 0; // there are no prices to explain
    this.render();
  }
}
