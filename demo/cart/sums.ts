import { getPointsValue, getSpendablePoints } from '../loyalty/points.ts';
import type { Cart } from './carts.ts';
import { addUp, divide, getPrice, writeCents } from './cents.ts';
import { listSinglePieces } from './contents.ts';
import type { Coupon } from './coupons.ts';
import { getDeliveryPrice } from './deliveryModes.ts';
import { listPromotions } from './promotions.ts';

/** All that makes up the price of one piece, or of several. Amounts are in cents. */
export interface Sums {
  products: number;
  services: number;
  delivery: number;
  /** What promotions take off, what coupons do, and what points of the loyalty card pay. */
  promotions: number;
  coupons: number;
  loyalty: number;
  /** How many points that takes. */
  points: number;
}

/**
 * Tells what belongs to each piece of a cart, to the cent. The sums of a cart, of an order, and of
 * each of its parts are made up of these.
 */
export function priceCart(cart: Cart) {
  const pieces = listSinglePieces(cart).map(piece => {
    const services = addUp(piece.services, ({ price }) => price);
    const none = { delivery: 0, promotions: 0, coupons: 0, loyalty: 0, points: 0 };
    return { ...piece, sums: { products: getPrice(piece.product), services, ...none } };
  });
  /** Divides something among the pieces, by what is left of their prices. */
  const share = (name: keyof Sums, amount: number) => {
    const weights = pieces.map(({ sums }) => getPayable(sums));
    for (const [index, part] of divide(amount, weights).entries()) pieces[index]!.sums[name] = part;
  };

  const promotions = listPromotions(cart, pieces);
  for (const piece of pieces) {
    const saving = addUp(promotions, ({ savings }) => savings?.get(piece) ?? 0);
    piece.sums.promotions = Math.min(saving, piece.sums.products);
  }
  const couponValues = getCouponValues(cart.coupons, getPayable(addSums(pieces)));
  share('coupons', addUp([...couponValues.values()]));
  // The products may cost less by now than when the points were chosen: the others stay on the card.
  const points = getSpendablePoints(cart.points, getPayable(addSums(pieces)));
  share('loyalty', getPointsValue(points));
  share('points', points);
  share('delivery', getDeliveryPrice(cart));
  return pieces;
}

export function getSums(cart: Cart) {
  return addSums(priceCart(cart));
}

export function addSums(parts: { sums: Sums }[]): Sums {
  const add = (name: keyof Sums) => addUp(parts, ({ sums }) => sums[name]);
  return {
    products: add('products'),
    services: add('services'),
    delivery: add('delivery'),
    promotions: add('promotions'),
    coupons: add('coupons'),
    loyalty: add('loyalty'),
    points: add('points'),
  };
}

/** What the products cost after all discounts. Points pay for nothing else. */
export function getPayable({ products, promotions, coupons }: Sums) {
  return products - promotions - coupons;
}

/** What is paid in money. */
export function getAmountDue(sums: Sums) {
  return getPayable(sums) + sums.services + sums.delivery - sums.loyalty;
}

/** What each coupon takes off products that cost so much: together no more than all. */
export function getCouponValues(coupons: Coupon[], price: number) {
  let rest = price;
  const values = new Map<Coupon, number>();
  for (const coupon of coupons) {
    const value = Math.min(rest, getCouponValue(coupon, price));
    values.set(coupon, value);
    rest -= value;
  }
  return values;
}

/** Nothing while the products cost too little for it. */
function getCouponValue({ discount, minimum = 0 }: Coupon, price: number) {
  if (price < minimum) return 0;
  return 'cents' in discount ? discount.cents : Math.round((price * discount.percent) / 100);
}

/** As the commerce server tells them of a cart or an order. */
export function describeSums(sums: Sums) {
  const { products, services, delivery, promotions, coupons, loyalty, points } = sums;
  const total = getAmountDue(sums);
  return {
    subTotal: writeCents(products + services),
    productSubTotal: writeCents(total - delivery),
    servicesSubTotal: writeCents(services),
    productDiscounts: writeCents(promotions),
    totalDiscounts: writeCents(promotions + coupons),
    loyaltyDiscount: writeCents(loyalty),
    spentLoyaltyPoints: points,
    deliveryCost: writeCents(delivery),
    totalPriceForCart: writeCents(total + loyalty),
    totalPrice: writeCents(total),
    // Prices hold 22% of value-added tax.
    totalTax: writeCents(total - Math.round(total / 1.22)),
    totalPriceWithTax: writeCents(total),
  };
}
