import { html, nothing } from 'lit-html';
import './actionBar.css';

interface ActionBar {
  label: string;
  /** False draws the button grey: a tap may still tell what is missing. */
  isReady?: boolean;
  /** Shows that another page follows. */
  hasArrow?: boolean;
  onTap(): void;
}

/** The button that a page about an order leads to, in sight wherever the page has been moved. */
export const actionBar = ({ label, isReady = true, hasArrow, onTap }: ActionBar) => html`
  <div class="order-action-bar">
    <button class="main-action ${isReady ? '' : 'not-ready'}" @click=${onTap}>
      ${label} ${hasArrow ? html`<i class="icon-arrow-right"></i>` : nothing}
    </button>
  </div>`;
