/*
 * Opens the check-in for an order, either directly or from a link. The link's way goes through
 * sign-in, then a search among the shopper's own orders, then a check of the order's state; the
 * first step that fails throws, and the callback gets that error.
 */
import { __, ask } from '#framework';
import { coverApp, loadCode, openSignIn } from '#shell';
import { getUser } from '../../account/models/getUser';

/** Lets the shopper have an order brought to the car. */
export async function openCheckIn(orderCode: string) {
  // The stores feature is loaded only when somebody needs it; without it nothing opens.
  const code = await loadCode(() => import('../../stores'));
  code?.openClickAndDriveModal(orderCode);
}

/** Follows a link to the check-in, which may name any order: answers why that can't be. */
export async function fetchOrderAndOpenClickAndDriveModal(
  orderCode: string,
  callback: (failure?: Error) => void = () => {},
) {
  const isSignedIn = await new Promise<boolean>(resolve => openSignIn(resolve));
  try {
    if (!isSignedIn) throw new Error(__('Devi accedere per poter usofruire del servizio.'));
    await coverApp(findWaitingOrder(orderCode));
    await openCheckIn(orderCode);
    callback();
  } catch (failure) {
    callback(failure as Error);
  }
}

async function findWaitingOrder(orderCode: string) {
  const { orders } = (await getUser())!;
  // The list is read anew before the search, so an order missing from it is not the shopper's.
  await ask(handlers => orders.fetch({ network: 'orders', reset: true, ...handlers }));
  const order = orders.get(orderCode);
  if (!order) throw new Error(__("L'ordine non risulta associato al tuo account"));
  const network = `order-click-and-collect:${orderCode}`;
  // The order is read on its own as well, since the check below judges its present state.
  await ask(handlers => order.fetch({ network, ...handlers }));
  if (!order.enableForClickAndDrive()) throw new Error(__("L'ordine è già stato ritirato."));
}
