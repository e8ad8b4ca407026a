/*
 * Brings a shopper up to the moment of payment in the demo shop, and plays the phone and the
 * payment page for them. Importing it connects the shop and starts collecting notices in `told`.
 * openCheckout leaves the shopper's name and the cart's code in module variables, from which
 * findMadeOrder looks up the order, so a lookup speaks of the latest openCheckout alone.
 */
import { vi } from 'vitest';
import { context, PageView, pubsub, State, ViewStack } from '#framework';
import { type Platform, recordPlatform, storage } from '#platform';
import { explainFailure } from '#shell';
import { findOrderOfCart } from '../../../../demo/orders/orders';
import { shop } from '../../../../demo/server';
import { openCart } from '../../cart/models/loadCart';
import { beginRun, connectShop, sent, signIn } from '../../cart/models/shopFixture';
import { Product } from '../../catalogue/models/Product';
import type { CheckoutScreen } from './completeCheckout';

connectShop();

export const tv = new Product({ code: 'NUB210154', stockLevelStatus: 'inStock' });
export const goodCard = '4123000011112228';

/** The notices that the shopper has seen. */
export const told: string[] = [];
pubsub.on('notify', message => told.push(String(message)));
pubsub.on('error', failure => {
  told.push(typeof failure === 'object' ? explainFailure(failure!) : String(failure));
});

export type Road =
  'IngenicoCard' | 'IngenicoPaypal' | 'IngenicoKlarna' | 'ApplePay' | 'PagamentoCassa';

let shoppers = 0;
let username: string;
let cartCode: string;

/** Brings a new shopper to the checkout, with a television in the cart and everything chosen. */
export async function openCheckout(paymentModeCode: Road) {
  // The last cart may still be getting the next one.
  await context.cart?.becomeOrder(async () => {}).catch(() => {});
  // The number makes a new account for each call: checkout1, then checkout2. Carts and orders of
  // an earlier call stay under the earlier name.
  shoppers += 1;
  username = `giulia+checkout${shoppers}@example.com`;
  storage.clear();
  context.auth?.logout({ silent: true });
  beginRun();
  context.cache.set('APPLE_PAY_ENABLED', true);
  await signIn(username);
  const cart = await openCart();
  await cart.beginAnew();
  await cart.add(tv);
  const isPickUpStore = paymentModeCode === 'PagamentoCassa';
  if (isPickUpStore) {
    await cart.chooseStore(cart.deliveryStores.add({ code: '450', name: '450' }));
  }
  const order = await cart.createOrder();
  await cart.prepareOrder(order);
  cart.isAtCheckout = true;
  order.set({ paymentModeCode, condition: true, inStorePay: isPickUpStore });

  // Each call puts the good card back, so a test that wants another phone has to call
  // recordPlatform after openCheckout.
  recordPlatform(createPhone(goodCard));
  context.viewstack = new ViewStack();
  // Noted now, because context.cart can be the next cart by the time the order is looked up.
  cartCode = cart.get('code')!;
  // Requests and notices of the preparation don't count. Both arrays are emptied in place, since
  // the importing tests hold the same objects.
  sent.length = 0;
  told.length = 0;
  const page = new PageView({ state: new State({ viewstack: new ViewStack() }), model: cart });
  const rest = { order, paymentMethodTrack() {}, showContactBox: vi.fn() };
  return Object.assign(page, rest) as unknown as CheckoutScreen;
}

/** What the shop has made of the cart that stood in the checkout. */
export function findMadeOrder() {
  return findOrderOfCart(username, cartCode);
}

/** Its shopper acts at once: pays with this card on the provider's page, or leaves; pays by the wallet. */
export const createPhone = (number?: string, delay = 0): Platform => ({
  inAppBrowser: {
    open(address) {
      const listeners: Record<string, (event: { type: never; url?: string }) => void> = {};
      const pay = async () => {
        // Without a number the shopper leaves: the app gets the exit event and nothing is posted.
        if (!number) return listeners.exit!({ type: 'exit' as never });
        const body = new URLSearchParams({
          number,
          expiration: '12/39',
          cvc: '123',
          owner: 'Ada Neri',
          // What PayPal asks for:
          email: 'giulia@example.com',
          address: 'complete',
          // And who lends the money:
          phone: '333 123 4567',
          code: '123456',
        });
        const { pathname } = new URL(address);
        const send = () => shop.request(pathname, { method: 'POST', body });
        let response = await send();
        // An answer that leads back to the same path is a further step of the payment page, so the
        // form goes out once more, two times at most. The app then hears of the last answer's
        // Location.
        if (response.headers.get('Location') === pathname) response = await send();
        listeners.loadstart!({
          type: 'loadstart' as never,
          url: response.headers.get('Location')!,
        });
      };
      // Even a delay of 0 runs after open() has returned, which gives the caller time to add its
      // listeners. Called directly, `listeners.exit` would still be undefined.
      setTimeout(pay, delay);
      return {
        addEventListener: (type: string, listener: never) => {
          listeners[type] = listener;
        },
        close: () => listeners.exit!({ type: 'exit' as never }),
      } as never;
    },
  },
  walletSheet: {
    canMakePayments: async () => ({ code: 'available' }),
    makePaymentRequest: async () => ({ paymentData: 'signed' }),
    completeLastTransaction: async () => {},
    completeLastSelectShippingMethod: async () => {},
  },
});

/** Somebody else, somewhere else. */
export const sheet = {
  paymentData: 'signed',
  shippingNameFirst: 'Ada',
  shippingNameLast: 'Neri',
  shippingPhone: '333 765 4321',
  shippingISOCountryCode: 'it',
  shippingAddressState: 'RM',
  shippingAddressStreet: 'Via Appia 7',
  shippingAddressCity: 'Roma',
  shippingPostalCode: '00183',
};

/**
 * Kept as a constant so that the platform below can spread its walletSheet and replace one method:
 * there the wallet answers with a recipient too, here with paymentData alone.
 */
const phone = createPhone(goodCard);

/** Its shopper pays by that. */
export const agreeing: Platform = {
  ...phone,
  walletSheet: { ...phone.walletSheet!, makePaymentRequest: async () => sheet },
};
