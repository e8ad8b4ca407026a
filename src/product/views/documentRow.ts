import { html, nothing } from 'lit-html';
import { context, device } from '../../framework';
import { openOutside } from '../../shell';
import './documentRow.css';

/** A row that opens a document of the product, where there is one. */
export const documentRow = (text: string, addresses?: string[]) =>
  addresses?.length
    ? html`
        <button class="document-row" @click=${() => openManualUrl(addresses)}>
          <i class="icon-document"></i> <span>${text}</span> <i class="icon-external-link"></i>
        </button>`
    : nothing;

/** Opens the first of the addresses: inside the app on an iPhone, which can show every document. */
export function openManualUrl([address]: string[]) {
  if (!address) return;
  if (device.isIos()) context.page.openUrl(address);
  else openOutside(address);
}
