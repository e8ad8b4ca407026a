import { html } from 'lit-html';
import { AccessibilityAriaLabelsValuesEnum } from '#shell';

/** The energy class of a product, which leads to its label. */
export const energyLabel = (icon: HTMLElement, onOpen: () => void) => html`
  <button
    class="energy-label"
    aria-label=${AccessibilityAriaLabelsValuesEnum.ENERGY_ICON}
    @click=${onOpen}
  >
    ${icon}
  </button>`;
