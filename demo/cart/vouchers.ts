/*
 * Puts coupons into a cart and takes them out again. Adding runs every check before it changes
 * anything, so a refused coupon alters neither the cart nor the number left. The cart holds the
 * very object that findCoupon returned, and later checks compare by that identity.
 */
import { Hono } from 'hono';
import { accounts } from '../account/accounts.ts';
import { formatMoney } from '../catalogue/assortment/money.ts';
import { fail } from '../errors.ts';
import { say } from '../messages.ts';
import { listUsedCoupons } from '../orders/orders.ts';
import type { Cart } from './carts.ts';
import { type Coupon, findCoupon, takeOffCoupon } from './coupons.ts';
import { getSums } from './sums.ts';

export const vouchers = new Hono()
  .post('/add', async context => {
    const { voucher }: { voucher: string } = await context.req.json();
    const { cart, shopper } = context.var;
    const coupon = findCoupon(voucher);
    if (!coupon) return fail(context, 400, 'VoucherError', 'Il codice inserito non è valido');
    const obstacle = findObstacle(coupon, cart, shopper);
    if (obstacle) return fail(context, 400, 'VoucherError', obstacle);
    // Counts down as soon as the coupon enters a cart. A coupon without a left number is unlimited
    // and skips this; one at 0 has been refused above.
    if (coupon.left) coupon.left -= 1;
    cart.coupons.push(coupon);
    return context.json(say('Il coupon è stato applicato'));
  })
  .post('/remove', async context => {
    const { voucher }: { voucher: string } = await context.req.json();
    const { cart } = context.var;
    // Searches only the coupons of this cart, so a valid code that was not added is refused too.
    const coupon = findCoupon(voucher, cart.coupons);
    if (!coupon) return fail(context, 400, 'VoucherError', 'Il coupon non è nel carrello');
    takeOffCoupon(cart, coupon);
    return context.json(say('Il coupon è stato rimosso'));
  });

/** Why this cart can't have the coupon, if so. */
function findObstacle(coupon: Coupon, cart: Cart, shopper: string) {
  const { isOver, left, minimum = 0, isForAccounts } = coupon;
  if (cart.coupons.includes(coupon)) return 'Il coupon è già nel carrello';
  if (isOver) return 'Il coupon è scaduto';
  if (left === 0) return 'Il coupon è esaurito: lo hanno usato tutti';
  if (isForAccounts && !accounts.get(shopper)) return 'Accedi per usare questo coupon';
  if (listUsedCoupons(shopper).includes(coupon)) return 'Hai già usato questo coupon';
  // Measured after promotions but before other coupons, as priceCart does. With products at 6000,
  // promotions of 1500 and a minimum of 5000, the 4500 left is too little; exactly 5000 is enough.
  const { products, promotions } = getSums(cart);
  if (products - promotions < minimum) {
    return `Il coupon vale da ${formatMoney(minimum / 100)} di spesa`;
  }
  return undefined;
}
