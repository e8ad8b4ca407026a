/*
 * Builds the carrier's record of an order from the steps that listSteps gives for its present age.
 * The latest step decides the status number, and all of them are listed with dates.
 */
import { format } from 'date-fns';
import { getAge, getDateAt, type Order } from './order.ts';
import { getParcelCode, getTrackingCode } from './orderRecord.ts';
import { isCancelled } from './orderState.ts';
import { listSteps, type Parcel, type Stage } from './parcels.ts';

/** How the carrier numbers what has become of a parcel. */
const numbers: Record<Stage, string> = {
  received: '0',
  confirmed: '1',
  preparing: '2',
  travelling: '5',
  ready: '6',
  delivered: '8',
  failed: '9',
};

/** What the carrier tells of each parcel of an order, until its cancellation is done. */
export function createTrackingRecord(order: Order) {
  const parcels = order.parcels.filter(parcel => !isCancelled(order, parcel));
  return { trackingOrderList: parcels.map(parcel => ({ data: [describe(order, parcel)] })) };
}

/**
 * Relies on listSteps putting the latest step first. At 30 hours, a parcel on the home road
 * without delay or cancellation has steps at 24, 8, 2 and 0, so its status is that of
 * "travelling", '5'. The link keeps "{origin}" for writeOrigin to fill in.
 */
function describe(order: Order, parcel: Parcel) {
  const { code, title } = parcel.product;
  const steps = listSteps(parcel, getAge(order));
  const trackingCode = getTrackingCode(order, parcel);
  return {
    id: getParcelCode(order, parcel),
    codice_art: code,
    descr_art_long: title,
    internal_status_id: numbers[steps[0]!.stage],
    carrier_tracking_link: trackingCode ? `{origin}/services/carrier/${trackingCode}` : ' ',
    steps: steps.map(({ at, text }) => ({
      msg: text,
      date: format(getDateAt(order, at), 'dd.MM.yyyy HH.mm'),
    })),
  };
}
