import { html } from 'lit-html';
import { __ } from '../../framework';
import type { Order } from '../models/Order';
import './documentRow.css';

/** An invoice or a digital receipt, which a tap opens. */
export const documentRow = (order: Order, number: string, onOpen: () => void) => html`
  <button class="document-row" @click=${onOpen}>
    <i class="icon-document"></i>
    <span>${order.hasInvoice() ? __('Fattura n.') : __('Scontrino digitale n.')} <b>${number}</b></span>
    <i class="icon-download"></i>
  </button>`;
