import { html } from 'lit-html';
import { __ } from '#framework';
import type { AddressAttributes } from '../../profile/models/Address';

type Place = Partial<AddressAttributes>;

/** Street and town. Nothing when a parcel would not arrive there. */
export function writePlace({ streetName, streetNumber, postalCode, town, district }: Place) {
  if (!streetName || !streetNumber || !postalCode || !town || !district) return undefined;
  return html`
    ${streetName}, ${streetNumber}<br>
    ${postalCode} - ${town} (${district.toUpperCase()})`;
}

/** Who gets the invoice, and where. */
export const invoiceLines = (address: Place) => html`
  <b>${address.companyName}</b><br>
  ${writeTaxCodes(address)}<br>
  ${writePlace(address)}`;

function writeTaxCodes({ taxCode, vatCode }: Place) {
  return [taxCode && `C.F. ${taxCode}`, vatCode && `P.IVA ${vatCode}`].filter(Boolean).join(' / ');
}

/** In place of what an order can't do without. */
export const missingData = () => html`<span class="missing">${__('Informazioni mancanti')}</span>`;
