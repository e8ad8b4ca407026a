import { ClickAndDriveModal } from '../views/ClickAndDriveModal';

/** Checks in for an order that is brought to the car. */
export function openClickAndDriveModal(orderCode: string) {
  ClickAndDriveModal.show({ orderCode });
}
