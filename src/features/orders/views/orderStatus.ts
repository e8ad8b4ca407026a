import { html, type TemplateResult } from 'lit-html';
import type { Order } from '../models/Order';
import './orderStatus.css';

const styles = ['confirm', 'alert', 'on-store', 'error'];

/** The class that colours the state of an order. */
export function getStatusStyle(order: Order) {
  const style = order.get('customerStatusCssClass') ?? '';
  return styles.includes(style) ? style : 'sended';
}

/** What has become of an order. */
export const orderStatus = (text: string | TemplateResult, style: string) => html`
  <span class="order-status ${style}">${text}</span>`;
