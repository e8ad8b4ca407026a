import { Model } from '../backbone';

export interface PriceAttributes {
  /** The price is a reduced one: the original amount is shown crossed out. */
  isDiscounted: boolean;
  currencyIso?: string;
  currency?: string;
  originalValue: number;
  /** The whole part of the amount, such as "1.234"; all these parts are 0 before the first parse. */
  originalValueInt: string | 0;
  originalValueDecimal: string | 0;
  /** 0 when there is none. */
  discountedValue: number;
  discountedValueInt: string | 0;
  discountedValueDecimal: string | 0;
  /** In whole percent, without sign. */
  discountedPercentage: number;
  /** Only of a bundle, which has no other amount. */
  formattedValue?: string;
  value?: number;
}

/** Whose record a price is read from: each kind describes it in a shape of its own. */
export type PriceSource = keyof typeof readers;

/** The one form of a price in the app, whichever server and record it comes from. */
export class Price extends Model<PriceAttributes> {
  defaults(): PriceAttributes {
    return {
      isDiscounted: false,
      currencyIso: 'EUR',
      currency: '€',
      originalValue: 0,
      originalValueInt: 0,
      originalValueDecimal: 0,
      discountedValue: 0,
      discountedValueInt: 0,
      discountedValueDecimal: 0,
      discountedPercentage: 0,
    };
  }

  /** Without a record, or from an unknown source, there is no amount. */
  parse(record?: object | null, { source = 'product' }: { source?: PriceSource } = {}) {
    const read: ((record: object) => Partial<PriceAttributes>) | undefined = readers[source];
    const attributes = { ...this.defaults(), ...read?.(record ?? {}) };
    const originalValue = toAmount(attributes.originalValue);
    const discountedValue = toAmount(attributes.discountedValue);
    const [originalValueInt, originalValueDecimal] = splitAmount(originalValue);
    const [discountedValueInt, discountedValueDecimal] = splitAmount(discountedValue);
    return {
      ...attributes,
      originalValue,
      originalValueInt,
      originalValueDecimal,
      discountedValue,
      discountedValueInt,
      discountedValueDecimal,
    };
  }

  /** What the customer pays. */
  getSellingPrice() {
    return this.get('discountedValue') || this.get('originalValue')!;
  }

  /** Its whole part and its decimals, as texts. */
  splitSellingPrice() {
    const price = this.attributes;
    return price.discountedValue
      ? [price.discountedValueInt, price.discountedValueDecimal]
      : [price.originalValueInt, price.originalValueDecimal];
  }

  clone() {
    return super.clone() as Price;
  }
}

interface Money {
  currencyIso?: string;
  formattedValue?: string;
  value?: number;
}

interface Order {
  subTotal?: Money;
  totalPriceWithoutDeliveryCosts?: Money;
  total?: Money;
  totalPrice?: Money;
}

/** How to read the price from the record of each kind of owner. */
const readers = {
  product(product: {
    isDiscounted?: boolean;
    price?: Money;
    originalPrice?: Money;
    discountPercentuage?: number | string;
  }) {
    const { price, originalPrice } = product;
    const currencyIso = price?.currencyIso;
    // Without its original amount there is nothing to cross out.
    if (!product.isDiscounted || !originalPrice?.value) {
      return { currencyIso, originalValue: price?.value };
    }
    return {
      currencyIso,
      isDiscounted: true,
      originalValue: originalPrice.value,
      discountedValue: price?.value,
      discountedPercentage: Math.abs(Math.trunc(toAmount(product.discountPercentuage))),
    };
  },

  algolia(hit: {
    currencyIso?: string;
    currency?: string;
    originalPrice?: number;
    discountedPrice?: number;
    discountPercentage?: number;
    crossedOutPriceDiscountPercentage?: number;
  }) {
    return {
      currencyIso: hit.currencyIso,
      currency: hit.currency,
      isDiscounted: Number(hit.crossedOutPriceDiscountPercentage) > 0,
      originalValue: hit.originalPrice,
      discountedValue: hit.discountedPrice,
      discountedPercentage: hit.discountPercentage ?? 0,
    };
  },

  cartEntryService(service: { basePrice?: Money; priceValue?: Money }) {
    return { originalValue: (service.basePrice ?? service.priceValue)?.value };
  },

  cartEntryServiceTotal(service: { totalPrice?: Money; priceValue?: Money }) {
    return { originalValue: (service.totalPrice ?? service.priceValue)?.value };
  },

  deliveryMethod({ price }: { price?: Money }) {
    return { currencyIso: price?.currencyIso, originalValue: price?.value };
  },

  cart() {
    return {};
  },

  order(answer: { order?: Order } & Order) {
    const order = answer.order ?? answer;
    return {
      currencyIso: order.subTotal?.currencyIso,
      originalValue: (order.totalPriceWithoutDeliveryCosts ?? order.subTotal)?.value,
      discountedValue: (order.total ?? order.totalPrice)?.value,
    };
  },

  bundle({ price }: { price?: Money }) {
    return {
      currencyIso: price?.currencyIso,
      formattedValue: price?.formattedValue,
      value: price?.value,
    };
  },
};

/** Some records hold a text, with a decimal point; what is no amount counts as 0. */
function toAmount(value: unknown) {
  if (typeof value === 'number') return value;
  return typeof value === 'string' ? Number(value.replace(/[^\d.-]/g, '')) || 0 : 0;
}

/** 1234.5 gives "1.234" and "50". */
function splitAmount(amount: number) {
  const [whole, decimals] = (Math.round(amount * 100) / 100).toFixed(2).split('.');
  return [whole!.replace(/\B(?=(\d{3})+$)/g, '.'), decimals!] as const;
}
