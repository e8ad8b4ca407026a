/*
 * Works out what the push service learns from an event: attributes of the shopper, a numbered
 * event about a category or product, or both. describeForPush finds the entry by name and returns
 * its data, and the sending is left to the caller. Product views and additions tell of the first
 * product in their list, while the wish list, checkout and purchase tell of the last one through
 * describeLast. An event without an entry gives undefined.
 */
import type { CustomEvent } from '#platform';
import type {
  AnalyticsEvent,
  AnalyticsEvents,
  OrderedProduct,
  WishedProduct,
} from '../../../shell/analytics';
import { number, text } from './values';

interface ToldToPush {
  /** What is known of the shopper from now on. */
  attributes?: Record<string, string | number>;
  /**
   * Missing when just the attributes change, or when a list had no last product.
   */
  event?: CustomEvent;
}

/** The service knows its events by number. */
const eventNames = {
  categoryView: 1001,
  productView: 1002,
  wishedProduct: 1003,
  wishList: 1004,
  productInCart: 1005,
  checkout: 1006,
  purchase: 1007,
};

const events: {
  [Name in AnalyticsEvent]?: (payload: AnalyticsEvents[Name]) => ToldToPush;
} = {
  // Gives an empty object for screens that tell nothing, so the caller must expect neither
  // attributes nor an event.
  screenView(screen): ToldToPush {
    if (screen.screenName === 'cart empty') return { attributes: { cart_product_number: 0 } };
    if (screen.screenType === 'category') {
      const { id, description } = screen;
      // The length of the id tells the level: "C21" has three characters and sets category_2.
      // Another length sets no attribute, but the view is still sent as an event.
      const level = { 2: 'category_1', 3: 'category_2' }[text(id).length];
      return {
        attributes: level ? { [level]: description } : undefined,
        event: viewCategory(id, description),
      };
    }
    // The third level is shown as a list of products: an id of five characters, such as "C2101",
    // sets category_3. Without a category name nothing is told.
    if (
      screen.screenType === 'productList' &&
      text(screen.id).length === 5 &&
      screen.categoryName
    ) {
      const { id, categoryName } = screen;
      return { attributes: { category_3: categoryName }, event: viewCategory(id, categoryName) };
    }
    return {};
  },

  // With an empty list the event still goes out, with a product whose fields are undefined.
  productView({ ecommerce: { detail } }) {
    const [product] = detail.products;
    return {
      attributes: { product_details: text(product?.name) },
      event: { name: eventNames.productView, properties: describe(product) },
    };
  },

  addToWishlist: product => ({
    attributes: { date_last_add_to_wishlist: text(product.date) },
    event: { name: eventNames.wishedProduct, properties: describe(product) },
  }),

  wishlitProducts: ({ wishlit }) => ({
    event: describeLast(eventNames.wishList, wishlit.products),
  }),

  // The value is the price of one piece: two pieces at 300 give 300, not 600.
  addToCart({ ecommerce: { add }, cartCode, date }) {
    const [product] = add.products;
    return {
      attributes: { date_last_add_to_cart: text(date) },
      event: {
        name: eventNames.productInCart,
        value: product?.price,
        transactionId: text(cartCode),
        properties: describe(product),
      },
    };
  },

  // The number comes from the cart's own count of entries and not from the quantities: one product
  // taken twice counts as 1.
  checkoutStep1: ({ ecommerce: { checkout } }) => ({
    attributes: { cart_product_number: number(checkout.productEntryNumber) },
    event: describeLast(eventNames.checkout, checkout.products),
  }),

  // Counts the lines of the order, so a single line with two pieces gives 1.
  purchase: ({ ecommerce: { purchase } }) => ({
    attributes: { purchase_number: purchase.products.length, purchase_check: 'Y' },
    event: describeLast(eventNames.purchase, purchase.products),
  }),

  // A missing number compares as false and gives "N".
  firstFetchCart: ({ productEntryNumber }) => ({
    attributes: { cart_check: productEntryNumber > 0 ? 'Y' : 'N' },
  }),

  firstFetchUser: ({ customerId, firstName }) => ({
    attributes: { customer_id: text(customerId), customer_name: text(firstName) },
  }),

  firstFetchWishList: ({ productsNumber }) => ({
    attributes: { wishlist_check: productsNumber > 0 ? 'Y' : 'N' },
  }),

  /** The next messages to this phone are for somebody else. */
  logout: () => ({
    attributes: {
      customer_id: '',
      customer_name: '',
      cart_check: 'N',
      cart_product_number: 0,
      wishlist_check: 'N',
    },
  }),
};

/** What the push service is to know of an event, or nothing. */
export function describeForPush(name: AnalyticsEvent, payload: object) {
  return events[name]?.(payload as never);
}

function viewCategory(categoryID: string, categoryName: string): CustomEvent {
  return { name: eventNames.categoryView, properties: { categoryID, categoryName } };
}

type Product = Partial<OrderedProduct> | WishedProduct;

/**
 * An empty list has no last product, and the result is then undefined instead of an event without
 * a product.
 */
function describeLast(name: number, products: Product[]): CustomEvent | undefined {
  const product = products.at(-1);
  return product && { name, properties: describe(product) };
}

function describe(product: Product = {}) {
  return {
    productID: product.id,
    productName: product.name,
    productPrice: product.price,
    categoryID: product.categoryCode,
    categoryName: product.category,
    productImgUrl: product.imageUrl,
  };
}
