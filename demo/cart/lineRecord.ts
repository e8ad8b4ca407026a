/*
 * Describes what lies in a cart, be it a line, a service or a product chosen in a bundle. A line's
 * record contains those of its services and choices, along with what could still be added to it.
 * Entry numbers are places in listEntries, found by identity, so entries must be the cart's own
 * objects. Amounts stay in cents until writeCents turns them into money.
 */
import type { EntryRecord } from '../../src/features/cart/models/CartEntries';
import type { ProductRecord } from '../../src/features/catalogue/models/BannerProducts';
import type { Bundle } from '../catalogue/assortment/bundles.ts';
import { formatDiscount } from '../catalogue/assortment/money.ts';
import type { Product } from '../catalogue/assortment/product.ts';
import { createShortRecord } from '../catalogue/assortment/productRecord.ts';
import type { Cart, Choice, Entry, Line } from './carts.ts';
import { addUp, getPrice, writeCents } from './cents.ts';
import { listEntries, listOffers } from './contents.ts';
import { getLeadTime } from './deliveryModes.ts';
import { getBundlePrice } from './promotions.ts';
import { listServices, type Service } from './services.ts';

/** Whatever was changed in a cart, as the answer to the change tells it. */
export function createEntryRecord(cart: Cart, entry: Entry) {
  // The kinds of entry are told apart by their keys: a line has a product, a choice has a bundle,
  // and what remains is a service.
  if ('product' in entry) return createLineRecord(cart, entry);
  if ('bundle' in entry) return createChoiceRecord(cart, entry);
  const { service, quantity } = entry;
  // A service that was taken out is told with a quantity of 0, and so as inactive.
  return { code: service.code, quantity, active: quantity > 0 };
}

/** A line of a cart as the commerce server tells it. */
export function createLineRecord(cart: Cart, line: Line): EntryRecord {
  const { product, quantity, services, choices } = line;
  // Settling a cart adds choices by falling saving, so the first is the one that saves most. Its
  // price is shown for the line even if further bundles follow.
  const [first] = choices;
  const record = createOrderedProduct(product);
  const price = writeCents(getPrice(product));
  // Compared by code, as settling does, and not by identity. It keeps a service that was taken
  // from being offered a second time.
  const isTaken = ({ code }: Service) => services.some(({ service }) => service.code === code);
  return {
    entryNumber: listEntries(cart).indexOf(line),
    quantity,
    product: first ? { ...record, ...describeBundlePrice(first.bundle, product) } : record,
    basePrice: price,
    singleProductPrice: price,
    totalPrice: writeCents(getPrice(product) * quantity),
    totalServicesPrice: writeCents(addUp(services, taken => taken.service.price * taken.quantity)),
    ...getLeadTime(cart, record),
    availableServices: listServices(cart, product)
      .filter(service => !isTaken(service))
      .map(({ price, isMandatory, ...service }) => ({
        ...service,
        mandatory: false,
        availableQuantity: quantity,
        quantity: 0,
        active: false,
        priceValue: writeCents(price),
      })),
    activeServices: services.map(taken => {
      // Takes the price and the mandatory mark out of the nested product, since they are told
      // beside it, and passes the code on under another name.
      const { price, isMandatory, code, ...service } = taken.service;
      return {
        entryNumber: listEntries(cart).indexOf(taken),
        quantity: taken.quantity,
        availableQuantity: quantity,
        mandatory: Boolean(isMandatory),
        basePrice: writeCents(price),
        totalPrice: writeCents(price * taken.quantity),
        product: { ...service, additionalServiceCode: code },
      };
    }),
    bundleProductsChoice: listOffers(cart, line).map(describeOffer),
    accordionEntries: choices.map(choice => createChoiceRecord(cart, choice)),
  };
}

/** What the product page leaves out, the app fills in. */
export function createOrderedProduct(product: Product) {
  // The cast only quiets the type check: fields that the short record lacks are still missing at
  // run time.
  return createShortRecord(product) as Partial<ProductRecord> as ProductRecord;
}

/** A product that can still be taken in a bundle. */
function describeOffer(bundle: Bundle) {
  const { companion } = bundle;
  // What the companion would cost within the bundle. At 0 the label calls it a gift, and the
  // original price beside it shows its worth.
  const price = getBundlePrice(bundle, companion);
  return {
    ...createOrderedProduct(companion),
    bundleBeforeChoiceLabel: price ? 'Insieme a ' : 'In regalo con questo prodotto',
    bundleBeforeChoicePrice: writeCents(price),
    originalPriceLabel: 'Valore',
    originalPrice: writeCents(getPrice(companion)),
    bundleOutOfStockLabel: 'Al momento non disponibile',
  };
}

function createChoiceRecord(cart: Cart, choice: Choice) {
  const { companion } = choice.bundle;
  const record = createOrderedProduct(companion);
  // The days of delivery are those of the companion, not of the line it was chosen with, so the
  // two can differ.
  return {
    entryNumber: listEntries(cart).indexOf(choice),
    quantity: choice.quantity,
    freeProductLabel: 'In regalo',
    ...getLeadTime(cart, record),
    product: {
      ...record,
      ...describeBundlePrice(choice.bundle, companion),
      originalPriceLabel: 'Valore',
      originalPrice: writeCents(getPrice(companion)),
    },
  };
}

function describeBundlePrice(bundle: Bundle, product: Product) {
  // The product may be either side of the bundle: the line's own or its companion. Both prices for
  // the discount are in cents, so a companion of 4000 cents that costs 0 here is labelled "In
  // regalo".
  const price = getBundlePrice(bundle, product);
  return {
    bundleAfterChoiceLabel: price ? 'Insieme ' : 'In regalo',
    bundleAfterChoicePrice: writeCents(price),
    bundlePriceDiscountLabel: 'Da solo',
    bundlePriceDiscountPercentage: formatDiscount(price, getPrice(product)),
  };
}
