import config from '../../../config/config.json' with { type: 'json' };
import type { SavedCardRecord } from '../../../src/features/cart/models/CartPaymentMethods';
import type { PlaceOrderAttributes } from '../../../src/features/checkout/models/PlaceOrderRecord';
import type { Order } from '../../orders/order.ts';

/** Who pays an express purchase, and where they want to have it. */
export type Payer = NonNullable<PlaceOrderAttributes['shippingAddress']>;

/** One payment on the provider's page, from the order until the shop knows how it ended. */
export interface Payment {
  /** Names it in the address of its page. */
  id: string;
  /** Only who comes from the page knows it. */
  mac: string;
  /** By which the shop authorises it. */
  code: string;
  order: Order;
  /** Where the shopper goes at the end. */
  returnUrl: string;
  created: Date;
  state: PaymentState;
  /** The card that pays: one that was saved before, or the one typed on the page. */
  card?: SavedCardRecord;
  /** The shopper wants to have it at hand the next time. */
  savesCard?: boolean;
  /** The bank will change its mind when the shop wants the money. */
  isRevoked?: boolean;
  payer?: Payer;
  wrongCodes: number;
}

/**
 * What the page shows, up to the last two: "form", the bank's question for a "code", that the bank
 * is "waiting", that the payment was "refused" or has "expired".
 */
export type PaymentState =
  'form' | 'code' | 'waiting' | 'refused' | 'expired' | 'cancelled' | 'approved';

const codes = config.PAYMENT_METHODS;

/** How orders are paid on the provider's page. */
export const hostedModes = [
  codes.INGENICO_CARD,
  codes.INGENICO_PAYPAL,
  codes.INGENICO_PAYPAL_EXPRESS,
  codes.INGENICO_KLARNA,
];

const minutesToPay = 15;

const payments = new Map<string, Payment>();

export function createPayment(order: Order, returnUrl: string, card?: SavedCardRecord) {
  const [id, mac, code] = [crypto.randomUUID(), crypto.randomUUID(), crypto.randomUUID()];
  const created = new Date();
  const payment: Payment = {
    ...{ id, mac, code, order, returnUrl, created, card },
    state: 'form',
    wrongCodes: 0,
  };
  payments.set(id, payment);
  return payment;
}

export function findPayment(id = '') {
  const payment = payments.get(id);
  const isOpen = payment?.state === 'form' || payment?.state === 'code';
  const age = Date.now() - Number(payment?.created);
  if (isOpen && age > minutesToPay * 60_000) payment.state = 'expired';
  return payment;
}
