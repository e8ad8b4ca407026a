/*
 * Builds the order history that a few known customers start with. Each entry of firstOrders is a
 * short recipe, and createFirstOrder sends it through the ordinary cart and order functions, then
 * adjusts age, payment and parcels. The orders are made anew for each call, with ages counted back
 * from that moment. The product and store codes must exist in the catalogue and among the stores.
 */
import config from '../../config/config.json' with { type: 'json' };
import { accounts } from '../account/accounts.ts';
import { createCart, deleteCart } from '../cart/carts.ts';
import { addProduct } from '../cart/changes.ts';
import { inStore } from '../cart/deliveryModes.ts';
import { findProduct } from '../catalogue/assortment/catalogue.ts';
import { findStore } from '../stores/chain/stores.ts';
import { describeOrder, type Order, payOrder } from './order.ts';
import type { Parcel } from './parcels.ts';

/**
 * Flags that are left out mean the usual case: delivered to an address, paid online, with an
 * invoice.
 */
interface FirstOrder {
  /** In hours. */
  age: number;
  /**
   * Product codes, one for each piece: a code that stands twice is added twice.
   */
  products: string[];
  /** Where it is collected. */
  store?: string;
  /**
   * Chooses payment in the store, so payOrder isn't called.
   */
  isPaidAtTheDesk?: boolean;
  /**
   * The online payment method is chosen, but the payment never follows.
   */
  isUnpaid?: boolean;
  /**
   * Turns the invoice off.
   */
  hasReceipt?: boolean;
  /** What is special about its parcels, in their order. */
  parcels?: Partial<Parcel>[];
}

/**
 * In hours, the unit of age and of the delays.
 */
const day = 24;

const earbuds = 'CAV410255';
const phone = 'PIX310125';
const television = 'NUB210154';
const coffeeMachine = 'BRU8A0144';
const kettle = 'KAF8A0207';
const console = 'LUD810113';
const game = 'LUD530133';
const washingMachine = 'GOL610140';

/** The store in Lainate lets shoppers wait in their cars; the one in Bresso asks when they come. */
const driveThrough = '558';
/**
 * Store codes, as findStore expects them.
 */
const withBooking = '538';

/** The latest first. Together they show all that can happen to an order. */
const firstOrders: FirstOrder[] = [
  { age: 1, products: [earbuds] },
  { age: 4, products: [kettle, game, game] },
  { age: 5, products: [coffeeMachine], store: withBooking, isPaidAtTheDesk: true },
  { age: 12, products: [television] },
  { age: 30, products: [game], parcels: [{ cancelledAt: 20 }] },
  { age: 2 * day, products: [phone], isUnpaid: true },
  { age: 3 * day, products: [earbuds, phone], store: driveThrough },
  { age: 3 * day, products: [console], store: withBooking },
  { age: 3 * day, products: [kettle], store: driveThrough, isPaidAtTheDesk: true },
  {
    age: 3 * day + 2,
    products: [television, kettle, phone, console, game, earbuds],
    // Each is as far as the carrier's next word for it.
    parcels: [{ delay: 64 }, { delay: 48 }, { delay: 32 }, { delay: 28 }, { delay: 24 }, {}],
  },
  { age: 4 * day - 1, products: [coffeeMachine], parcels: [{ road: 'secondTry' }] },
  { age: 4 * day + 1, products: [phone], parcels: [{ road: 'backToSender' }] },
  { age: 6 * day, products: [console], parcels: [{ road: 'backToSender' }] },
  {
    age: 7 * day,
    products: [coffeeMachine, phone, game, washingMachine],
    parcels: [{}, {}, { cancelledAt: 1 }],
  },
  {
    age: 12 * day,
    products: [earbuds],
    parcels: [
      { return: { code: 'RESO1990014', reason: 'RETHINKING', sent: { at: 120, mode: 'POST' } } },
    ],
  },
  { age: 20 * day, products: [kettle], store: driveThrough, hasReceipt: true },
  { age: 40 * day, products: [console, game], parcels: [{}, { delay: day }] },
  { age: 60 * day, products: [phone], parcels: [{ cancelledAt: 1 }] },
  { age: 200 * day, products: [television] },
];

/** These have been buying here for years. Whoever isn't among them begins without orders. */
const customers = ['giulia@example.com', 'sara@zelvaro.example', 'marco@example.com'];

/**
 * Codes count down from the newest: the first order is 1990000, the second 1989999. They depend on
 * the position, so a new entry in the middle shifts the codes of all after it. Different customers
 * get the same codes, which is why an order is looked up by shopper and code together.
 */
export function createFirstOrders(shopper: string) {
  if (!customers.includes(shopper)) return [];
  return firstOrders.map((first, index) => createFirstOrder(shopper, first, 1_990_000 - index));
}

function createFirstOrder(shopper: string, first: FirstOrder, code: number): Order {
  const { IN_STORE, INGENICO_CARD } = config.PAYMENT_METHODS;
  const cart = createCart(shopper);
  // The product is taken as found; a wrong code in the recipes would hand undefined to addProduct.
  for (const product of first.products) addProduct(cart, findProduct(product)!, 1);
  if (first.store) Object.assign(cart, { deliveryMode: inStore, store: findStore(first.store) });
  // Whoever is among the customers needs an account with a profile, or this fails.
  const { firstName, lastName } = accounts.get(shopper)!.profile;
  const address = { ...place, firstName: firstName!, lastName: lastName! };
  cart.addresses = { shippingaddress: address, billingaddress: address };

  const paymentModeCode = first.isPaidAtTheDesk ? IN_STORE : INGENICO_CARD;
  const hasInvoice = !first.hasReceipt;
  const order = describeOrder(String(code), shopper, cart, { paymentModeCode, hasInvoice });
  // The cart only served to describe the order. It goes once describeOrder has read it, so that it
  // doesn't remain among the shopper's carts.
  deleteCart(shopper, cart);
  // An age of 30 hours sets the date 108,000,000 milliseconds back.
  order.created = new Date(Date.now() - first.age * 3_600_000);
  if (!first.isPaidAtTheDesk && !first.isUnpaid) payOrder(order);
  // Matched by position, over what the order already gave each parcel: [{}, {}, { cancelledAt: 1
  // }] changes the third and leaves the others. Overrides beyond the last parcel are ignored.
  order.parcels = order.parcels.map((parcel, index) => ({ ...parcel, ...first.parcels?.[index] }));
  return order;
}

/**
 * Read only when an order is made, so it can stand below the function that uses it.
 */
const place = {
  streetName: 'Via Torino',
  streetNumber: '21',
  postalCode: '20123',
  town: 'Milano',
};
