/*
 * Turns an order and its parcels into the records that the app reads: a short one for lists, and a
 * full one that is built on it and adds entries and consignments. Nothing is stored here: state,
 * sums and dates are worked out at each call from the order's age and its cancellations, so two
 * calls can differ. A cancelled parcel stays among the consignments, but no longer counts in the
 * sums, the services or the pickup date.
 */
import type { EntryRecord } from '../../src/features/cart/models/CartEntries';
import type { OrderAttributes } from '../../src/features/orders/models/Order';
import type { ConsignmentRecord } from '../../src/features/orders/models/OrderConsignmentEntries';
import type { StoreRecord } from '../../src/features/stores/models/Store';
import { addUp, getPrice, writeCents } from '../cart/cents.ts';
import { inStore } from '../cart/deliveryModes.ts';
import { createOrderedProduct } from '../cart/lineRecord.ts';
import { addSums, describeSums, getAmountDue } from '../cart/sums.ts';
import { getPicturePath } from '../catalogue/assortment/baseRecord.ts';
import { isHeavy, type Product } from '../catalogue/assortment/product.ts';
import { listPaymentModes } from '../checkout/paymentModes.ts';
import { hasFeature } from '../stores/chain/stores.ts';
import {
  cancelReasons,
  findReturnObstacle,
  isCancellable,
  isWithdrawable,
  needsLabel,
  returnReasons,
} from './afterSale.ts';
import { getAge, getDateAt, type Order } from './order.ts';
import { describeState, isBeingCancelled, isCancelled } from './orderState.ts';
import { listPapers } from './papers.ts';
import { getDeliveryAge, hasReached, type Parcel } from './parcels.ts';

/** What the shopper has come for: the server then tells what is needed for it. */
interface Wish {
  /**
   * Brings the cancel reasons along. Either wish alone sets toShow on the consignments.
   */
  isCancelling: boolean;
  isReturning: boolean;
}

/** An order as the lists tell it. */
export function createOrderRecord(order: Order): Partial<OrderAttributes> {
  const { code, created, record, parcels, addresses, paymentModeCode } = order;
  // The entries are left out of the short record; createFullRecord adds them again with their
  // services.
  const { entries, ...others } = record;
  const { store } = order.cart;
  // A Set compares objects by identity, so pieces that share one product object give one picture.
  const products = new Set(parcels.map(({ product }) => product));
  const state = describeState(order);
  // Of all the states, only the one for a store where the slowest parcel is ready has this
  // customerStatus, so an order sent home gets no booking link.
  const isReady = state.customerStatus === 'READY_FOR_PICKUP';
  const hasBooking =
    record.deliveryStore && hasFeature(record.deliveryStore, 'BookingClickAndCollect');
  // Later spreads win: the sums of the kept parcels replace fields of the same name in the cart's
  // record, which still counts what was cancelled since.
  return {
    ...others,
    ...describeSums(addSums(listKept(order))),
    ...state,
    code,
    deliveryStore: record.deliveryStore ?? undefined,
    created: created.toISOString(),
    placed: created.toISOString(),
    pickupDate: getPickupDate(order),
    paymentMode: listPaymentModes(order.cart).find(mode => mode.code === paymentModeCode),
    deliveryAddress: store ? describeStore(store) : addresses.shipping,
    paymentAddress: addresses.billing,
    productImages: [...products].map(product => getPicturePath(product, 'miniatura')),
    digitalReceipt: !order.hasInvoice,
    orderInvoices: listPapers(order).map(({ number }) => number),
    bookingLink: isReady && hasBooking ? `{origin}/online/ritiro/${code}` : null,
    selfCancellable: parcels.some(parcel => isCancellable(order, parcel)),
    // There the shopper also finds the label of what goes back already.
    selfReturnable: parcels.some(
      parcel => !findReturnObstacle(order, parcel) || needsLabel(order, parcel),
    ),
  };
}

/** What is cancelled costs nothing any more. */
function listKept(order: Order) {
  // In a paid order a parcel counts until its money is back: cancelled at an age of 5 hours, it
  // leaves the sums at 29. In an unpaid order it leaves them at once.
  return order.parcels.filter(parcel => !isCancelled(order, parcel));
}

/**
 * The default keeps a store without an address from throwing; its address fields are then
 * undefined.
 */
function describeStore({ name: companyName, address = {} }: StoreRecord) {
  const { line1: streetName, line2: streetNumber, postalCode, town } = address;
  return { companyName, streetName, streetNumber, postalCode, town };
}

/** All that is known of an order. */
export function createFullRecord(order: Order, wish: Wish) {
  const record = createOrderRecord(order);
  return {
    order: {
      ...record,
      entries: order.record.entries.map(entry => ({ ...entry, ...describeServices(order, entry) })),
      consignments: order.parcels.map(parcel => createParcelRecord(order, parcel, wish)),
    },
    orderInvoices: record.orderInvoices,
    selfCancelReasons: wish.isCancelling ? cancelReasons : undefined,
    selfReturnReasons: wish.isReturning ? returnReasons : undefined,
  };
}

/** A cancelled product has taken its services along. */
function describeServices(order: Order, { product, activeServices = [] }: EntryRecord) {
  // A parcel holds one piece while an entry holds a quantity, so all kept parcels with the entry's
  // product code are gathered.
  const services = listKept(order)
    .filter(parcel => parcel.product.code === product!.code)
    .flatMap(parcel => parcel.services);
  const getPriceOf = (list: typeof services) => writeCents(addUp(list, ({ price }) => price));
  return {
    totalServicesPrice: getPriceOf(services),
    activeServices: activeServices.flatMap(service => {
      const { additionalServiceCode } = service.product;
      // The quantity is counted anew from the parcels: of two pieces with the same service, one
      // cancelled leaves 1 and the price of one. At 0 the empty list makes flatMap drop the
      // service.
      const taken = services.filter(({ code }) => code === additionalServiceCode);
      const { length: quantity } = taken;
      return quantity > 0 ? { ...service, quantity, totalPrice: getPriceOf(taken) } : [];
    }),
  };
}

/**
 * Relies on needsLabel being true only for a parcel that has a return, because the code of that
 * return is read without a check.
 */
function createParcelRecord(
  order: Order,
  parcel: Parcel,
  { isCancelling, isReturning }: Wish,
): ConsignmentRecord {
  const { sequence, product, sums } = parcel;
  const price = writeCents(getPrice(product));
  // Serves twice: without an obstacle the parcel can go back, and with one its text tells the
  // shopper why not.
  const obstacle = findReturnObstacle(order, parcel);
  return {
    code: getParcelCode(order, parcel),
    trackingCode: getTrackingCode(order, parcel),
    sequence,
    toShow: isCancelling || isReturning,
    status: getParcelStatus(order, parcel),
    selfCancellable: isCancellable(order, parcel),
    selfReturnable: !obstacle,
    selfWithdrawalable: isWithdrawable(order, parcel),
    selfReturnStatus: obstacle,
    selfReturnLabelUrl: needsLabel(order, parcel)
      ? `/online/_ui/returns/${parcel.return!.code}.pdf`
      : undefined,
    entries: [
      {
        quantity: 1,
        orderEntry: {
          basePrice: price,
          adjustedUnitPrice: price,
          adjustedExtraCost: writeCents(sums.services + sums.delivery),
          adjustedSconto: writeCents(sums.promotions + sums.coupons + sums.loyalty),
          adjustedTotalPrice: writeCents(getAmountDue(sums)),
          product: { ...createOrderedProduct(product), returnMessage: getReturnMessage(product) },
        },
      },
    ],
  };
}

/**
 * READY covers every parcel that isn't cancelled, even a delivered one; the order's state and the
 * tracking tell how far it is.
 */
function getParcelStatus(order: Order, parcel: Parcel) {
  if (isBeingCancelled(order, parcel)) return 'REQUESTFORCANCELLATION';
  return isCancelled(order, parcel) ? 'CANCELLED' : 'READY';
}

/**
 * Sequences start at 1, so the second parcel of order 2000001 is 2000001-2.
 */
export function getParcelCode({ code }: Order, { sequence }: Parcel) {
  return `${code}-${sequence}`;
}

/** The carrier's number, which a parcel gets when it sets off. */
export function getTrackingCode(order: Order, parcel: Parcel) {
  if (!hasReached(parcel, 'travelling', getAge(order))) return undefined;
  // The padding gives sequences below 1000 the same length: parcel 2 of order 2000001 has
  // ZC2000001002.
  return `ZC${order.code}${String(parcel.sequence).padStart(3, '0')}`;
}

/**
 * The order can be fetched when its last kept parcel is there: with ages of 30 and 52 hours, that
 * is 52 hours after it was made.
 */
function getPickupDate(order: Order) {
  if (order.cart.deliveryMode !== inStore) return undefined;
  const ages = listKept(order).map(parcel => getDeliveryAge(parcel, getAge(order)));
  // One parcel without a known age makes this Infinity, and no parcels at all make it -Infinity.
  // Neither is finite, so both give no date instead of a wrong one.
  const last = Math.max(...ages.map(age => age ?? Infinity));
  return Number.isFinite(last) ? getDateAt(order, last).toISOString() : undefined;
}

function getReturnMessage(product: Product) {
  return isHeavy(product)
    ? 'Non serve smontarlo né imballarlo: il corriere viene in due e pensa a tutto.'
    : undefined;
}
