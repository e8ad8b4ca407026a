import type { CheckoutData, CheckoutProduct, ShippingType } from '../../../shell/analytics';
import type { Cart } from '../../cart/models/Cart';
import type { CartEntry } from '../../cart/models/CartEntries';
import type { Product } from '../../catalogue/models/Product';
import type { Address } from '../../profile/models/Address';

type ProductFields = Partial<ReturnType<Product['toJSON']>>;

declare module '../../../shell/analytics/events' {
  interface CheckoutProduct extends ProductFields {}
}

/** What the trackers hear of a cart when the shopper chooses how it comes to them. */
export function describeContents(cart: Cart): CheckoutData {
  const { totalPrice, totalPriceForCart } = cart.attributes;
  const value = totalPrice?.value || totalPriceForCart?.value || 0;
  return { value, products: describeProducts(cart) };
}

/** A cart without its services, for who gets the invoice and for the ways to a home. */
export function describeGoods({ attributes, entries }: Cart): CheckoutData {
  const value = attributes.totalPriceForCart?.value || attributes.totalPrice?.value || 0;
  const products = entries.map(line => ({
    ...line.product.toJSON(),
    quantity: line.get('quantity'),
  }));
  return { value, products };
}

/** The products in a cart, each before its services. */
export function describeProducts(cart: Cart): CheckoutProduct[] {
  return cart.entries.models.flatMap(line => [
    {
      ...line.product.toJSON(),
      quantity: line.get('quantity'),
      updatedLeadTimeMax: line.get('leadTimeMax'),
    },
    ...describeServices(line),
  ]);
}

/** What the trackers hear of the services of one line. */
export function describeServices({ activeServices }: CartEntry) {
  return activeServices.map(service => {
    const { id, name, firstLevelCategory, price, quantity } = service.toAnalytics();
    return { mainCategory_it: firstLevelCategory, code: id, name, originalValue: price, quantity };
  });
}

/** Whether it is collected, wherever that can be paid. */
export function getShippingType(cart: Cart): ShippingType {
  return cart.isDeliveryModePickUpStoreSync() ? 'ritira_in_negozio' : 'consegna_a_domicilio';
}

const placeAndPerson = [
  'district',
  'districtName',
  'firstName',
  'lastName',
  'line1',
  'line2',
  'postalCode',
  'streetName',
  'streetNumber',
  'town',
] as const;

/** Whether both name the same door and the same person. */
export function isSameAddress(one: Address, other: Address) {
  return placeAndPerson.every(field => one.get(field) === other.get(field));
}
