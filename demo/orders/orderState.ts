/*
 * Works out the one state that stands for a whole order, from its payment, its age and what has
 * become of its parcels. getState goes through the cases in a fixed order and describeState names
 * the parts of the result. A cancellation is kept as the age in hours at which it was asked for,
 * and is compared with the age of the moment, so nothing has to be updated as time passes.
 */
import { inStore } from '../cart/deliveryModes.ts';
import { getAge, isConfirmed, isPaidAtTheDesk, type Order } from './order.ts';
import { getStage, type Parcel, stages } from './parcels.ts';

/** What the shop calls it, what the shopper's copy is called, the words shown, and their look. */
type State = [status: string, customerStatus: string, text: string, look: string];

/**
 * The keys received, confirmed and preparing are names of stages, by which getState looks them up.
 */
const states = {
  unpaid: ['PAYMENT_NOT_AUTHORIZED', 'PAYMENT_NOT_RECEIVED', 'Pagamento non ricevuto', 'error'],
  cancelling: ['CANCELLING', 'CANCELED', 'Annullamento in corso', 'alert'],
  cancelled: ['CANCELLED', 'CANCELED', 'Annullato', 'error'],
  partlyCancelling: [
    'PAYMENT_CAPTURED',
    'ORDER_CONFIRMED',
    'Annullamento parziale in corso',
    'alert',
  ],
  returned: ['COMPLETED', 'SHIPPED_TO_HOME', 'Reso', 'alert'],
  received: ['CREATED', 'WAITING_CONFIRMATION', 'In attesa di conferma', 'alert'],
  reserved: ['CHECKED_VALID', 'ORDER_CONFIRMED', 'Prenotato', 'confirm'],
  confirmed: ['PAYMENT_CAPTURED', 'ORDER_CONFIRMED', 'Confermato', 'confirm'],
  preparing: ['ALLOCATED', 'ORDER_CONFIRMED', 'In preparazione', 'confirm'],
} satisfies Record<string, State>;

const statesAtHome = {
  partly: ['PARTIALLY_SHIPPED', 'PARTIALLY_SHIPPED', 'Spedito in parte', 'sended'],
  travelling: ['SHIPPED', 'SHIPPED_TO_HOME', 'Spedito', 'sended'],
  failed: ['SHIPPED', 'SHIPPED_TO_HOME', 'Consegna non riuscita', 'error'],
  delivered: ['COMPLETED', 'SHIPPED_TO_HOME', 'Consegnato', 'confirm'],
} satisfies Record<string, State>;

/**
 * Only this table has ready, and a parcel on its way to the store is not yet something to fetch.
 */
const statesInStore = {
  partly: ['PARTIALLY_SHIPPED_TO_STORE', 'PARTIALLY_SHIPPED_TO_STORE', 'Pronto in parte', 'sended'],
  travelling: ['SHIPPED', 'SHIPPED_TO_PICKUP_POINT', 'In viaggio verso il negozio', 'sended'],
  ready: ['SHIPPED_TO_STORE', 'READY_FOR_PICKUP', 'Pronto per il ritiro', 'on-store'],
  delivered: ['COMPLETED', 'SHIPPED_TO_PICKUP_POINT', 'Ritirato', 'confirm'],
} satisfies Record<string, State>;

export function describeState(order: Order) {
  const [status, customerStatus, customerStatusDisplay, customerStatusCssClass] = getState(order);
  return { status, customerStatus, customerStatusDisplay, customerStatusCssClass };
}

function getState(order: Order): State {
  const age = getAge(order);
  // Leaves out what is being cancelled as well as what is cancelled already.
  const parcels = order.parcels.filter(({ cancelledAt }) => cancelledAt === undefined);
  if (!isConfirmed(order)) return states.unpaid;
  // Must come before the checks below: on an empty list every() is true, which would call the
  // order returned, and Math.min() gives Infinity, which is no stage.
  if (parcels.length === 0) {
    const isOver = order.parcels.every(parcel => isCancelled(order, parcel));
    return isOver ? states.cancelled : states.cancelling;
  }
  // One open cancellation outweighs how far the others have come. Once it is done, they decide
  // again.
  if (order.parcels.some(parcel => isBeingCancelled(order, parcel))) return states.partlyCancelling;
  if (parcels.every(parcel => parcel.return?.sent)) return states.returned;

  // The slowest parcel tells how far the order has come.
  const reached = parcels.map(parcel => stages.indexOf(getStage(parcel, age)));
  const stage = stages[Math.min(...reached)]!;
  const places: Record<string, State> =
    order.cart.deliveryMode === inStore ? statesInStore : statesAtHome;
  // A stage with its own state here wins, so partly is left for orders whose slowest parcel has
  // not set off. At home, one parcel in preparation and one travelling give 'Spedito in parte'.
  if (places[stage]) return places[stage];
  const partly = order.cart.deliveryMode === inStore ? 'ready' : 'travelling';
  if (Math.max(...reached) >= stages.indexOf(partly)) return places.partly!;
  if (stage === 'confirmed' && isPaidAtTheDesk(order)) return states.reserved;
  // The cast hides an undefined: a stage that is added must get a state in one of the tables.
  return states[stage as 'received' | 'confirmed' | 'preparing'];
}

export function isBeingCancelled(order: Order, parcel: Parcel) {
  return parcel.cancelledAt !== undefined && !isCancelled(order, parcel);
}

/** A cancellation is done when the money is back, which takes a day. */
export function isCancelled(order: Order, { cancelledAt }: Parcel) {
  if (cancelledAt === undefined) return false;
  // Without a payment there is no money to wait for, so it is done at once. Otherwise a
  // cancellation at 5 hours is done from 29 hours on.
  return !order.isPaid || getAge(order) >= cancelledAt + 24;
}
