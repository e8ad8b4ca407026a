import { getPointsValue } from '../loyalty/points.ts';
import type { Cart } from './carts.ts';
import { addUp, writeCents } from './cents.ts';
import { getProductsPrice } from './contents.ts';
import type { Coupon } from './coupons.ts';
import { getDeliveryPrice, getHomeDeliveryPrice } from './deliveryModes.ts';
import { listPromotions } from './promotions.ts';

/** Nothing while the products cost too little for it. */
export function getCouponValue({ discount, minimum = 0 }: Coupon, price: number) {
  if (price < minimum) return 0;
  return 'cents' in discount ? discount.cents : Math.round((price * discount.percent) / 100);
}

/** All that a cart costs, in cents. */
export function getSums(cart: Cart) {
  const products = getProductsPrice(cart);
  const services = addUp(
    cart.lines.flatMap(line => line.services),
    ({ service, quantity }) => service.price * quantity,
  );
  const promotions = addUp(listPromotions(cart), ({ discount }) => discount);
  const afterPromotions = products - promotions;
  const coupons = addUp(cart.coupons, coupon => getCouponValue(coupon, afterPromotions));
  const discounts = Math.min(products, promotions + coupons);
  const delivery = getDeliveryPrice(cart);
  // Points pay for products alone, which may cost less by now than when they were set.
  const payable = products - discounts;
  const points = Math.min(getPointsValue(cart.points), payable);
  return { products, services, promotions, afterPromotions, discounts, payable, delivery, points };
}

export function describeSums(cart: Cart) {
  const { products, services, promotions, discounts, delivery, points } = getSums(cart);
  const goods = products + services - discounts;
  const total = goods + delivery - points;
  return {
    subTotal: writeCents(products + services),
    productSubTotal: writeCents(goods),
    servicesSubTotal: writeCents(services),
    productDiscounts: writeCents(promotions),
    totalDiscounts: writeCents(discounts),
    loyaltyDiscount: writeCents(points),
    deliveryCost: writeCents(delivery),
    deliveryProductCost: writeCents(getHomeDeliveryPrice(cart)),
    deliveryServicesCost: writeCents(Math.max(0, delivery - getHomeDeliveryPrice(cart))),
    homeDeliveryCost: writeCents(getHomeDeliveryPrice(cart)),
    pickUpPointDeliveryCost: writeCents(0),
    totalPriceForCart: writeCents(goods + delivery),
    totalPrice: writeCents(total),
    // Prices hold 22% of value-added tax.
    totalTax: writeCents(total - Math.round(total / 1.22)),
    totalPriceWithTax: writeCents(total),
  };
}
