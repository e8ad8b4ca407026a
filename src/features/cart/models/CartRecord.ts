import type { Money } from '../../catalogue/models/BaseProduct';
import type { StoreRecord } from '../../stores/models/Store';
import type { PromotionResult } from './CartDiscounts';
import type { EntryRecord } from './CartEntries';
import type { VoucherRecord } from './CartVouchers';

/** The server's record of a cart. */
export interface CartRecord extends CartAttributes {
  /** Always there, and empty when the cart is. */
  entries: EntryRecord[];
  /** The coupons that the shopper has typed. */
  appliedVouchers?: VoucherRecord[];
  appliedOrderPromotions?: PromotionResult[];
  /** Those that could fire if the shopper did more. */
  potentialOrderPromotions?: PromotionResult[];
  appliedProductPromotions?: PromotionResult[];
  potentialProductPromotions?: PromotionResult[];
}

/** What the app keeps of it as it comes. */
export interface CartAttributes {
  /** Names the cart among those of its shopper. */
  code: string | null;
  /** Names the cart of a shopper who isn't signed in. */
  guid: string | null;
  /** How many pieces are in it, and how many products. */
  totalUnitCount: number;
  productEntryNumber: number;
  totalItems: number;

  /** "SHIPPED_TO_STORE" for one that will be collected, where it has no `deliveryMode`. */
  status?: string;
  deliveryMode?: DeliveryMode;
  /** Where it will be collected. */
  deliveryStore?: StoreRecord | null;
  /** Nothing in it can be collected in a store. */
  cartContainsOnlyHomeDeliveryProducts: boolean;
  /** It holds services that a store performs. */
  isStoreServiceCart: boolean;
  /** It holds an appliance that only a certified company may install. */
  containsFGASProduct: boolean;
  digitalReceipt: boolean;
  /** The shopper can get a digital receipt. */
  enableEReceipt: boolean;

  /** One of its coupons. */
  voucher?: { code: string } | null;
  /** Coupons that came by themselves. */
  responsysVouchers?: VoucherRecord[];
  spentLoyaltyPoints: number;
  orderDiscountsMessage: string | null;
  /** What the shopper agrees to with the order, as markup. */
  purchaseConditionsText?: string;
  /** Why some products can only be sold with a fiscal code. */
  fgasTooltipText?: string;
  /** Explains the crossed-out prices. */
  crossedOutPriceMessage?: string;

  /** What is to be paid. */
  totalPrice: Money;
  /** Before discounts. */
  subTotal: Money;
  productSubTotal: Money;
  servicesSubTotal: Money;
  totalPriceForCart: Money;
  totalDiscounts: Money;
  productDiscounts: Money;
  /** Bought with points of the loyalty card. */
  loyaltyDiscount: Money;
  deliveryCost: Money;
  /** The cost of the standard home delivery. */
  deliveryProductCost: Money;
  /** That of the services that come with the products. */
  deliveryServicesCost?: Money;
  homeDeliveryCost: Money;
  pickUpPointDeliveryCost: Money;
  totalTax: Money;
  totalPriceWithTax: Money;
}

interface DeliveryMode {
  /** Such as "ConsegnaBase" or "RitiroInNegozio". */
  code: string;
  /** "HOME", or "STORE" when it will be collected. */
  group: string;
  position?: number;
  price?: Pick<Money, 'currencyIso' | 'value'>;
  name?: string;
  title?: string;
  longDescription?: string;
  confirmationDescription?: string;
}

const nothing: Money = {
  currencyIso: 'EUR',
  formattedValue: '€ 0,00',
  priceType: 'BUY',
  value: 0,
};

/** A cart that the server doesn't know yet. */
export function describeEmptyCart(): CartAttributes {
  return {
    code: null,
    guid: null,
    orderDiscountsMessage: null,
    totalItems: 0,
    totalUnitCount: 0,
    productEntryNumber: 0,
    voucher: null,
    spentLoyaltyPoints: 0,
    cartContainsOnlyHomeDeliveryProducts: false,
    isStoreServiceCart: false,
    containsFGASProduct: false,
    digitalReceipt: false,
    enableEReceipt: false,
    deliveryMode: {
      code: '',
      group: 'HOME',
      position: 0,
      price: { currencyIso: 'EUR', value: 0 },
      confirmationDescription: '',
      longDescription: '',
      name: '',
      title: '',
    },
    deliveryStore: null,
    deliveryCost: nothing,
    deliveryProductCost: nothing,
    homeDeliveryCost: nothing,
    pickUpPointDeliveryCost: nothing,
    loyaltyDiscount: nothing,
    productDiscounts: nothing,
    servicesSubTotal: nothing,
    totalDiscounts: nothing,
    totalPrice: nothing,
    subTotal: nothing,
    productSubTotal: nothing,
    totalPriceForCart: nothing,
    totalTax: nothing,
    totalPriceWithTax: nothing,
  };
}
