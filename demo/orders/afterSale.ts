import { getStockLevel, isHeavy } from '../catalogue/assortment/product.ts';
import { getAge, isConfirmed, type Order } from './order.ts';
import { getDeliveryAge, hasReached, type Parcel } from './parcels.ts';

export const cancelReasons = [
  { key: '200', value: 'Ho cambiato idea' },
  { key: '201', value: 'Ho sbagliato prodotto o quantità' },
  { key: '202', value: 'La consegna richiede troppo tempo' },
  { key: '203', value: 'Ho trovato un prezzo migliore' },
];

/** The app knows the first two. */
export const returnReasons = [
  { code: 'RETHINKING', description: 'Ci ho ripensato' },
  { code: 'NOT_WORKING_PRODUCT', description: 'Il prodotto non funziona' },
  { code: 'DAMAGED_PRODUCT', description: 'Il prodotto è arrivato danneggiato' },
  { code: 'WRONG_PRODUCT', description: 'Ho ricevuto un altro prodotto' },
];

const day = 24;
const withdrawalDays = 14;
const returnDays = 60;
/** How long a parcel travels back. */
const returnTime = 3 * day;

/** The warehouse lets nothing go that it has begun to pack. */
export function isCancellable(order: Order, parcel: Parcel) {
  return (
    isConfirmed(order) &&
    parcel.cancelledAt === undefined &&
    !hasReached(parcel, 'preparing', getAge(order))
  );
}

/** Why a parcel can't be sent back, if so. */
export function findReturnObstacle(order: Order, parcel: Parcel) {
  const age = getAge(order);
  const deliveryAge = getDeliveryAge(parcel, age);
  if (parcel.cancelledAt !== undefined) return 'Prodotto annullato';
  if (parcel.return?.sent) {
    const { at, isExchange } = parcel.return.sent;
    if (age < at + returnTime) return 'Reso già richiesto';
    return `Reso ricevuto: ${isExchange ? 'la sostituzione' : 'il rimborso'} è in arrivo`;
  }
  if (deliveryAge === undefined) return 'Prodotto non ancora consegnato';
  if (age > deliveryAge + returnDays * day) {
    return `Sono passati più di ${returnDays} giorni dalla consegna`;
  }
  return undefined;
}

/** Whether the shopper still has to send it back, with a label of the shop. */
export function needsLabel(order: Order, parcel: Parcel) {
  const sent = parcel.return?.sent;
  return Boolean(sent && sent.mode !== store.code && getAge(order) < sent.at + returnTime);
}

/** The right to think again, without a reason. */
export function isWithdrawable(order: Order, parcel: Parcel) {
  const age = getAge(order);
  const deliveryAge = getDeliveryAge(parcel, age) ?? Infinity;
  return !findReturnObstacle(order, parcel) && age <= deliveryAge + withdrawalDays * day;
}

const store = { code: 'STORE', description: 'Lo porto in negozio' };
const post = { code: 'POST', description: 'Lo spedisco da un ufficio postale' };
const courier = { code: 'COURIER', description: 'Lo affido a un corriere, da casa' };

/** Nobody carries a washing machine to the post office. */
export function listReturnModes({ product }: Parcel) {
  return isHeavy(product) ? [courier] : [store, post, courier];
}

export function isExchangeable({ product }: Parcel) {
  return getStockLevel(product) > 0;
}
