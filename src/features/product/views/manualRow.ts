import { nothing } from 'lit-html';
import { context, device } from '#framework';
import { documentRow, openOutside } from '#shell';

/** A document of the product, where there is one. */
export const manualRow = (name: string, addresses?: string[]) =>
  addresses?.length
    ? documentRow({ name, icon: 'icon-external-link', onTap: () => openManualUrl(addresses) })
    : nothing;

/** Opens the first of the addresses: inside the app on an iPhone, which can show every document. */
export function openManualUrl([address]: string[]) {
  if (!address) return;
  if (device.isIos()) context.page.openUrl(address);
  else openOutside(address);
}
