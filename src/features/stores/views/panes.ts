import { device } from '#framework';

/** Whether there is room for the map and the list, or a store's page, side by side. */
export function hasTwoPanes() {
  return device.getViewport().width >= 600;
}
