import { html, nothing } from 'lit-html';
import { __ } from '#framework';
import type { CartPaymentMethod } from '../../cart/models/CartPaymentMethods';
import './paymentMethod.css';

/** The class of whatever shows a way to pay: that of a saved card names its brand. */
export function getLogoClass(method: CartPaymentMethod) {
  const { tokenType, code } = method.attributes;
  const key = (method.isToken() ? tokenType : code) || 'unknown';
  return `${key.toLowerCase()}-logo`;
}

export const expiredBadge = (method: CartPaymentMethod) =>
  method.isExpired() ? html`<b class="payment-badge expired">${__('Scaduta')}</b>` : nothing;

export const expiration = (method: CartPaymentMethod) =>
  html`<small>${__('Scadenza')} ${method.get('expiration')}</small>`;
