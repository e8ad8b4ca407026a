/*
 * Builds a document row that runs onTap, worded as an invoice or a receipt by what
 * order.hasInvoice() says.
 */
import { html } from 'lit-html';
import { __ } from '#framework';
import { documentRow } from '#shell';
import type { Order } from '../models/Order';

/** An invoice or a digital receipt. */
export const invoiceRow = (order: Order, number: string, onTap: () => void) => {
  const kind = order.hasInvoice() ? __('Fattura n.') : __('Scontrino digitale n.');
  return documentRow({ name: html`${kind} <b>${number}</b>`, icon: 'icon-download', onTap });
};
