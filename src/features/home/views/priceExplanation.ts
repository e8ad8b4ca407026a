import { html } from 'lit-html';
import { AccessibilityAriaLabelsValuesEnum, richText } from '#shell';
import './priceExplanation.css';

/** How the crossed-out prices below are calculated. The icon explains more. */
export const priceExplanation = (label: string, onExplain: () => void) => html`
  <p class="price-explanation discount-message-explore-component">
    <span>${richText(label)}</span>
    <button class="tool-button" aria-label=${AccessibilityAriaLabelsValuesEnum.CALCULATION_PRICE_ICON} @click=${onExplain}>
      <i class="icon-info"></i>
    </button>
  </p>`;
