import { device, type State } from '#framework';
import { openPage } from '#shell';
import type { Address } from '../models/Address';
import { BillingInfoPage } from '../views/BillingInfoPage';
import { ShipmentInfoPage, type ShipmentInfoPageOptions } from '../views/ShipmentInfoPage';

interface EditorOptions
  extends Pick<ShipmentInfoPageOptions, 'normalize' | 'associatedAddressToOrder'> {
  state: State;
  /** Whether the address is saved where its list is. */
  isInList?: boolean;
  fgasTooltipText?: string;
}

/** Opens the form for an address of either kind. It changes once the server has the new one. */
export function openAddressEditor(
  address: Address,
  { state, isInList, ...options }: EditorOptions,
) {
  const Page = address.typeModel === 'billing' ? BillingInfoPage : ShipmentInfoPage;
  openPage(
    place =>
      new Page({
        ...place,
        ...options,
        model: address.clone(isInList),
        originalModel: address,
        swipeBack: !device.isTablet(),
      }),
    { state },
  );
}
