import config from '../../config/config.json' with { type: 'json' };
import type { PaymentModeRecord } from '../../src/features/cart/models/CartPaymentMethods';
import type { Cart } from '../cart/carts.ts';
import { hasPreOrders, inStore } from '../cart/deliveryModes.ts';
import { hasFeature } from '../stores/chain/stores.ts';

const codes = config.PAYMENT_METHODS;

const atTheDesk: PaymentModeRecord = { code: codes.IN_STORE, name: 'Pagamento in negozio' };
const card: PaymentModeRecord = { code: codes.INGENICO_CARD, name: 'Carta di credito' };

/** In these a shopper pays for what is sent at once. */
const others: PaymentModeRecord[] = [
  { code: codes.APPLE_PAY, name: 'Apple Pay' },
  { code: codes.INGENICO_PAYPAL, name: 'PayPal' },
  { code: codes.INGENICO_PAYPAL_EXPRESS, name: 'PayPal Express' },
  { code: codes.INGENICO_KLARNA, name: 'Klarna', minAmount: 35, maxAmount: 1500 },
];

/** How a cart can be paid, by what is in it and where it goes. */
export function listPaymentModes(cart: Cart): PaymentModeRecord[] {
  const { deliveryMode, store, lines } = cart;
  const online = hasPreOrders(cart) ? [card] : [card, ...others];
  // Instalments pay for products alone.
  const hasServices = lines.some(({ services }) => services.some(({ service }) => service.price));
  const modes = online.map(mode => ({
    ...mode,
    supportServices: mode.code !== codes.INGENICO_KLARNA || !hasServices,
  }));
  if (deliveryMode !== inStore || !store) return modes;
  return [
    ...(hasFeature(store, 'StorePayment') ? [atTheDesk] : []),
    ...(hasFeature(store, 'WebPayment') ? modes : []),
  ];
}
