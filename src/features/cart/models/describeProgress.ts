import type { CheckoutProgress, OrderedProduct } from '../../../shell/analytics';
import type { Cart } from './Cart';
import type { CartEntry } from './CartEntries';

interface Progress {
  step: number;
  /** What the shopper has chosen at this step, or where they are. */
  option?: string;
  /** Only the choice is told, and no new step. */
  isOption: boolean;
  trackStep?: number;
}

/** What the trackers hear at a step of the checkout. */
export function describeProgress(
  cart: Cart,
  { step, option, isOption, trackStep }: Progress,
): CheckoutProgress {
  const mode = cart.getDeliveryMode();
  const { voucher, productSubTotal, totalPriceForCart, deliveryCost } = cart.attributes;
  const total = (step === 1 && productSubTotal) || totalPriceForCart;
  return {
    event: isOption ? 'checkout_option' : 'checkout',
    ecommerce: {
      checkout: {
        actionField: {
          trackStep,
          step,
          shippingMethod: mode?.code ?? '',
          shippingCode: mode?.group,
          affiliation: cart.paymentMethodCode ?? undefined,
          ...(option && { option }),
          ...(voucher && { coupon: voucher.code }),
        },
        productEntryNumber: cart.get('productEntryNumber') ?? 0,
        totalPrice: total?.value ?? 0,
        products: cart.entries.models.flatMap(line => describeLine(cart, line)),
        shippingAmount: deliveryCost?.value,
      },
    },
  };
}

/** A line and, behind it, its services. */
function describeLine(cart: Cart, line: CartEntry): OrderedProduct[] {
  const store = cart.isDeliveryModePickUpStoreSync() && {
    selectedStoreCode: cart.getDeliveryStore('code') ?? 'N/A',
  };
  return [
    { ...line.toAnalytics(), updatedLeadTimeMax: line.get('leadTimeMax'), ...store },
    ...line.activeServices.map(service => service.toAnalytics()),
  ];
}
