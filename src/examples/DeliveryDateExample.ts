/*
 * Opens the delivery information page as if reached from the checkout, naming PageModalView as its
 * dialog on tablets.
 */
import { DeliveryInfoModalPage, openPage, PageModalView } from '../shell';
import type { ScreenExample } from './Example';

export const deliveryDateExample: ScreenExample = {
  title: 'DeliveryInfoModalPage',
  open: () =>
    openPage(place => new DeliveryInfoModalPage({ ...place, origin: 'CHECKOUT' }), {
      tabletDialog: PageModalView,
    }),
};
