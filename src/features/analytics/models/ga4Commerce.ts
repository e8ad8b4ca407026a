/*
 * Translates the app's shopping events into the names and parameters of Google Analytics 4 events.
 * Each entry of commerceEvents takes one payload apart and returns a name with its parameters, or
 * undefined when nothing is to be logged; the functions below the table build the parts that are
 * longer or shared. No entry sets isAsIs, the flag with which GA4F.track leaves out the shortening
 * of texts. That shortening reaches one level into lists, so the records in items have to stay
 * flat.
 */
import type {
  CartService,
  CheckoutProgress,
  CollectionData,
  Purchase,
} from '../../../shell/analytics';
import type { EventMap, MappedEvent } from './ga4Events';
import {
  describeCollectedRecord,
  describeConfirmedRecord,
  describeDeliveredRecord,
  describeOrderedProduct,
  describePricedRecord,
  describeProduct,
  discountOf,
  EURO,
} from './ga4Items';
import { getItemListName } from './ga4Screens';
import { days, number, text } from './values';

/**
 * The two fields go together, so they are spread as a pair. An event about an order takes either
 * this pair or the one for the shop.
 */
const online = { modalita_acquisto: 'Online', store_type: 'online_store' };
const inStore = { modalita_acquisto: 'inNegozio', store_type: 'physical_store' };

/**
 * Keys are the affiliation of a purchase. One that is not listed here is reported by describeOrder
 * as 'PagamentoCassa'.
 */
const paymentTypes: Record<string, string> = {
  IngenicoPaypal: 'Paypal',
  IngenicoCard: 'Credit Card',
  IngenicoKlarna: 'Klarna',
  IngenicoPaypalExpress: 'Paypal Express',
};

/** What the shopper does with products, from the list to the refund. */
export const commerceEvents: EventMap = {
  // The list is named after the screen of the first product, so all the products of one event
  // should come from the same list. A quantity that is missing or reads as 0 becomes 1. A position
  // of 0 is kept; only without a position does the place in the list count, so the third product
  // then gets '2'.
  productImpression: ({ ecommerce: { impressions }, isSearch }) => ({
    name: 'view_item_list',
    parameters: {
      item_list_name: getItemListName(impressions[0]?.screenName, isSearch),
      items: impressions.map((product, index) => ({
        ...describeProduct(product),
        ...EURO,
        quantity: ('quantity' in product && number(product.quantity)) || 1,
        index: String(product.position ?? index),
      })),
    },
  }),

  productClick({ ecommerce: { click } }) {
    // Only the first product counts as clicked. Its position falls back to '0', since a click has
    // no list to count in.
    const [product] = click.products;
    const item = {
      ...describeProduct(product),
      ...EURO,
      quantity: '1',
      index: String(product?.position ?? 0),
    };
    const item_list_name = getItemListName(product?.screenName, click.isSearch);
    return { name: 'select_item', parameters: { item_list_name, items: [item] } };
  },

  productView: ({ ecommerce: { detail } }) => ({
    name: 'view_item',
    parameters: { ...EURO, items: [{ ...describeProduct(detail.products[0]), quantity: '1' }] },
  }),

  addToWishlist: product => ({
    name: 'add_to_wishlist',
    parameters: {
      item_id: product.id,
      item_name: product.name,
      item_category: product.category,
      item_list_name: getItemListName(text(product.itemListName)),
      ...EURO,
      full_price_listino: number(product.originalPrice),
      full_price_precedente: text(product.priorPrice),
      extra_sconto: text(product.promotionTitle),
      giorni_scadenza_promo: days(product.promotionEndDate),
      estimate_max_pre_address: days(product.leadTimeMax),
      estimate_max_post_address: '',
      item_stock: text(product.stockLevelStatus),
    },
  }),

  // A list name given with the event wins over the screen of the product; an empty one gives way
  // to it.
  addToCart({ ecommerce: { add, itemListNameToCart } }) {
    const [product] = add.products;
    return {
      name: 'add_to_cart',
      parameters: {
        ...EURO,
        item_list_name: getItemListName(itemListNameToCart || product?.screenName),
        items: [{ ...describeProduct(product), quantity: number(product?.quantity) }],
        value: number(product?.price),
      },
    };
  },

  // The deletion of the whole cart names no product.
  removeFromCart({ ecommerce }) {
    // With no product the event still carries one item, with a quantity of 1. Otherwise the sign
    // is dropped, so that a change of -2 is told as 2.
    const product = ecommerce?.remove.products[0];
    return {
      name: 'remove_from_cart',
      parameters: {
        ...EURO,
        item_list_name: getItemListName(product?.screenName),
        items: [
          { ...describeProduct(product), quantity: Math.abs(number(product?.quantity)) || 1 },
        ],
        value: number(product?.price),
      },
    };
  },

  // Adding and removing a guarantee differ only in the name of the event, so both share one
  // description.
  addGuaranteeToCart: ({ data }) => describeService('add_to_cart', data),
  removeGuaranteeToCart: ({ data }) => describeService('remove_from_cart', data),

  checkoutStep1: ({ ecommerce: { checkout } }) => ({
    name: 'view_cart',
    parameters: {
      ...EURO,
      value: number(checkout.totalPrice),
      items: checkout.products.map(describeOrderedProduct),
    },
  }),

  // The same step also arrives as 'checkout_option'. That one gives undefined, so that only the
  // other kind is told as begin_checkout.
  checkoutStep2: ({ event, ecommerce: { checkout } }) =>
    event === 'checkout_option' ? undefined : describeCheckout(checkout),

  select_delivery_method: ({ data }) => ({
    name: 'select_service_checkout',
    parameters: {
      value: number(data.value),
      ...EURO,
      shipping_type: 'consegna_a_domicilio',
      items: data.products.map(describePricedRecord),
    },
  }),

  select_billing_address_in_checkout: ({ data }) => ({
    name: 'select_invoice_checkout',
    parameters: {
      value: number(data.value),
      ...EURO,
      shipping_type: 'consegna_a_domicilio',
      invoice_type: text(data.invoiceType),
      items: data.products.map(describePricedRecord),
    },
  }),

  // The fields of the shop come from describeCollection, which select_store_in_checkout uses too,
  // so a change there alters both events.
  click_on_pick_up_shipping: ({ data }) => ({
    name: 'add_shipping_info',
    parameters: {
      ...describeCollection(data),
      store_locator: text(data.store?.description),
      items: data.products.map(describeCollectedRecord),
    },
  }),

  // Here the shop stands for the way of paying as well, so the payment type is fixed. Each item is
  // the one of the previous event with its discount added.
  select_store_in_checkout: ({ data }) => ({
    name: 'add_payment_info',
    parameters: {
      ...describeCollection(data),
      payment_type: 'PagamentoCassa',
      items: data.products.map(record => ({
        ...describeCollectedRecord(record),
        discount: discountOf(record),
      })),
    },
  }),

  select_address_in_checkout: ({ data }) => ({
    name: 'add_shipping_info',
    parameters: {
      ...EURO,
      value: data.value,
      shipping_type: 'consegna_a_domicilio',
      ...online,
      items: data.products.map(describeDeliveredRecord),
    },
  }),

  // Any shipping type but home delivery, even a missing one, is told as a purchase in the shop.
  press_continue_in_checkout: ({ data }) => ({
    name: 'add_payment_info',
    parameters: {
      value: number(data.value),
      ...EURO,
      shipping_type: text(data.shippingType),
      shipping_amount: number(data.shippingAmount),
      invoice_type: text(data.invoiceType),
      payment_type: text(data.paymentType),
      zelvaro_club: text(data.spentLoyaltyPoints),
      ...(data.shippingType === 'consegna_a_domicilio' ? online : inStore),
      items: data.products.map(describeConfirmedRecord),
    },
  }),

  // The data part is optional. The order itself is described from ecommerce alone, and data adds
  // only the shop and the points spent.
  purchase: ({ ecommerce, data }) => ({
    name: 'purchase',
    parameters: {
      ...describeOrder(ecommerce),
      codice_punto_vendita: text(data?.store?.code),
      store_locator: text(data?.store?.description),
      zelvaro_club: data?.spentLoyaltyPoints,
    },
  }),

  // A cancelled order names no products, a return the one that comes back.
  ConfermaAnnulla: ({ data, orderEntries = [], itemToReturn }) => ({
    name: 'refund',
    parameters: {
      value: number(data.value),
      ...EURO,
      transaction_id: text(data.id),
      shipping: number(data.shipping),
      tax: number(data.tax),
      coupon: text(data.coupon),
      items: orderEntries
        .filter(({ product }) => product.code === itemToReturn?.code)
        .map(({ product, quantity }) => ({
          item_id: product.code,
          item_name: product.name,
          item_category: product.mainCategory_it,
          item_brand: product.manufacturer,
          price: product.price?.value,
          quantity,
          full_price_listino: product.originalPrice?.value,
        })),
    },
  }),
};

/**
 * One guarantee is handled at a time, so its price is also the value of the event: at 30 euros
 * both price and value are 30, with a quantity of 1.
 */
function describeService(name: string, service: CartService): MappedEvent {
  const item = {
    item_id: service.serviceCode,
    item_name: service.item_name,
    item_category: 'garanzia',
    price: service.price,
    discount: 0,
    quantity: 1,
  };
  const parameters = { ...EURO, value: service.price, item_list_name: 'Cart', items: [item] };
  return { name, parameters };
}

function describeCheckout(checkout: CheckoutProgress['ecommerce']['checkout']): MappedEvent {
  // The lead time is taken out of each product before describeProduct sees the rest, and goes out
  // in days, or as empty text when there is none. An item's coupon is the product's own promo,
  // while the coupon of the event belongs to the whole checkout. Only the code 'STORE' means the
  // shop here; without a code the purchase counts as online.
  const { actionField, products, shippingAmount, totalPrice } = checkout;
  return {
    name: 'begin_checkout',
    parameters: {
      coupon: actionField.coupon,
      ...EURO,
      items: products.map(({ updatedLeadTimeMax, ...product }) => ({
        ...describeProduct(product),
        ...EURO,
        estimate_max_post_address: days(updatedLeadTimeMax) ?? '',
        coupon: product.promo,
        quantity: number(product.quantity),
      })),
      shipping_amount: number(shippingAmount),
      value: number(totalPrice),
      ...(actionField.shippingCode === 'STORE' ? inStore : online),
    },
  };
}

function describeCollection({ value, store }: CollectionData) {
  // The value is passed on as it came, without number. The entries spread this record first and
  // then add their own fields.
  return {
    ...EURO,
    value,
    shipping_type: 'ritira_in_negozio',
    codice_punto_vendita: text(store?.code),
    modalita_acquisto: 'InNegozio',
    store_type: 'physical_store',
  };
}

function describeOrder({ purchase, shippingType, invoiceType }: Purchase) {
  // The affiliation is used twice: as it stands for payment_method, and through paymentTypes for
  // payment_type, so that 'IngenicoCard' also gives 'Credit Card'. Unlike in describeCheckout, a
  // missing shipping type counts as the shop.
  const { actionField, products } = purchase;
  return {
    coupon: text(actionField.coupon),
    ...EURO,
    shipping_type: text(shippingType),
    invoice_type: text(invoiceType),
    transaction_id: text(actionField.id),
    shipping_method: text(actionField.shippingMethod),
    payment_method: text(actionField.affiliation),
    shipping: String(actionField.shipping),
    value: number(actionField.revenue),
    tax: String(actionField.tax),
    payment_type: paymentTypes[actionField.affiliation] ?? 'PagamentoCassa',
    ...(shippingType === 'consegna_a_domicilio' ? online : inStore),
    items: products.map(describeOrderedProduct),
  };
}
