/** What decides about the sections of the checkout. */
export interface CheckoutSituation {
  /** The order will be collected in a store, and maybe paid there. */
  isPickUp: boolean;
  isPaidInStore: boolean;
  /** The retailer gives digital receipts. */
  hasDigitalReceipts: boolean;
  maySpendPoints: boolean;
  /** It is not known where the order goes, nor its invoice. */
  lacksAddresses: boolean;
}

/** Which sections the checkout shows beside those that are always there. */
export function findSections(situation: CheckoutSituation) {
  const { isPickUp, hasDigitalReceipts, maySpendPoints } = situation;
  const isPaidHere = !(isPickUp && situation.isPaidInStore);
  const isIncomplete = !isPickUp && situation.lacksAddresses;
  return {
    deliveryDates: !isPickUp,
    addresses: !isPickUp && !isIncomplete,
    contact: !isIncomplete,
    /** In place of the shopper's data and of the way on. */
    completion: isIncomplete,
    receipt: isPaidHere && hasDigitalReceipts,
    points: isPaidHere && maySpendPoints,
    consents: isPaidHere,
  };
}
