/*
 * Translates product views, additions to the cart, checkout steps and purchases into the short
 * field names of the measurement protocol. mapToFields picks an entry by the event's name; the
 * entry sets the fields of the action, and fillParamsWithArrayOfProducts then adds numbered fields
 * for the products. An event without an entry gives undefined, which leaves it to the phone's own
 * tracker.
 */
import type { AnalyticsEvent, AnalyticsEvents, OrderedProduct } from '../../../shell/analytics';
import { number, text } from './values';

/** Of a hit, by their names in the measurement protocol. */
export type Fields = Record<string, unknown>;

const events: {
  [Name in AnalyticsEvent]?: (payload: AnalyticsEvents[Name] & { event?: string }) => Fields;
} = {
  // The payload without its ecommerce part is passed on for its screenType, which wins over the
  // page type "productDetail" in cd5.
  productView: ({ ecommerce: { detail }, ...payload }) =>
    describeProduct('productDetail', 'detail', detail.products, payload, 'productDetail'),

  addToCart: ({ ecommerce: { add }, ...payload }) =>
    describeProduct('AddToCart', 'add', add.products, payload, 'addToCart'),

  checkoutStep1: ({ event, ecommerce: { checkout } }) => ({
    ...checkoutAction,
    el: 'step1',
    cos: '1',
    cd40: text(checkout.actionField.shippingMethod),
    cd5: event || 'checkout',
    ...fillParamsWithArrayOfProducts({}, checkout.products, { originalPrice: true }),
  }),

  // A trackStep of 3 gives "step3" and cos "3". Without one, or with 0, the step is 2.
  checkoutStep2(payload) {
    const { trackStep } = payload.ecommerce.checkout.actionField;
    return describeStep(payload, trackStep ? number(trackStep) : 2);
  },

  // The second event can already report itself as step 3 through its trackStep, and this one gives
  // "step4".
  checkoutStep3: payload => describeStep(payload, 4),

  // The order's id goes out twice, as label and as transaction. For two pieces with a full price
  // of 400 and a price of 300, cm2 is 800 while tr holds the revenue of 600.
  purchase({ event, ecommerce: { purchase } }) {
    const { actionField, products } = purchase;
    return {
      cm2: number(actionField.totalWithoutDiscount),
      ea: 'purchase',
      pa: 'purchase',
      cu: 'EUR',
      cd40: text(actionField.shippingMethod),
      cd8: text(actionField.affiliation),
      cd5: event || 'thankYouPage',
      el: text(actionField.id),
      ti: text(actionField.id),
      tr: number(actionField.revenue),
      tt: number(actionField.tax),
      ts: number(actionField.shipping),
      tcc: text(actionField.coupon),
      ...fillParamsWithArrayOfProducts({}, products, { originalPrice: true }),
    };
  },
};

/**
 * Read when an event is mapped, after the module has run, so it may be declared below the table.
 */
const checkoutAction = { ea: 'checkout', pa: 'checkout' };

/** What a hit tells of an event, or nothing when the phone's own tracker tells of it. */
export function mapToFields(name: AnalyticsEvent, payload: object) {
  return events[name]?.(payload as never);
}

function describeProduct(
  action: string,
  productAction: string,
  products: Partial<OrderedProduct>[],
  payload: { screenType?: string; event?: string },
  pageType: string,
): Fields {
  // Slicing keeps a list, so an empty one adds no product fields and a longer one adds just its
  // first product.
  const product = products.slice(0, 1);
  return {
    ea: action,
    pa: productAction,
    el: text(product[0]?.id),
    cd5: payload.screenType || pageType,
    ...fillParamsWithArrayOfProducts({}, product),
  };
}

function describeStep(
  { event, ecommerce: { checkout } }: AnalyticsEvents['checkoutStep2'],
  step: number,
): Fields {
  // The tests look for cd8, cd5, el and cos side by side in the posted text, so the order of these
  // keys matters.
  return {
    ...checkoutAction,
    cd40: text(checkout.actionField.shippingMethod),
    cd8: text(checkout.actionField.affiliation),
    cd5: event || 'checkout',
    el: `step${step}`,
    cos: String(step),
    ...fillParamsWithArrayOfProducts({}, checkout.products, { originalPrice: true }),
  };
}

/** Adds the products to a hit: the name of the second one is in "pr2nm". */
export function fillParamsWithArrayOfProducts(
  fields: Fields,
  products: Partial<OrderedProduct>[],
  options: { originalPrice?: boolean } = {},
) {
  products.forEach((product, index) => {
    // Writes into the object that was passed in. Numbers start at 1: index 0 gives "pr1id".
    const set = (suffix: string, value: unknown) => (fields[`pr${index + 1}${suffix}`] = value);
    set('id', product.id);
    set('nm', product.name);
    set('ca', product.category);
    set('br', product.brand);
    set('pr', product.price);
    // A quantity of 0 is left out, just like a missing one.
    if (product.quantity) set('qt', number(product.quantity));
    if (options.originalPrice) set('cm1', number(product.originalPrice));
    // Tests for the key and not its value, so an inStock of false is still told.
    if ('inStock' in product) set('cd10', product.inStock);
    if (product.selectedStoreCode) set('cd44', product.selectedStoreCode);
    set('cd11', product.firstLevelCategory);
    set('cd12', product.secondLevelCategory);
  });
  return fields;
}
