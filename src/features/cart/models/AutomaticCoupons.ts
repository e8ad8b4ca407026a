import { endOfDay, isFuture, isPast, startOfDay } from 'date-fns';
import { AppCollection, AppModel, context, env } from '#framework';
import type { Cart } from './Cart';
import type { CartRecord } from './CartRecord';

declare module '../../../framework/context' {
  interface Context {
    /** Comes with the cart. */
    automaticCoupons?: AutomaticCoupons;
  }
}

interface AutomaticCouponAttributes {
  /** By which the cart and its promotions know it. */
  code: string;
  /** What a shopper would type. */
  value: string;
  /** The first and the last day, such as "2016-12-01". */
  startDate: string | null;
  endDate: string | null;
  /** From this sum on, in euro. */
  startPrice: number;
  title: string;
  description: string;
  secondaryDescription: string;
  /** Once for each account. */
  oneTimeCoupon: boolean;
  /** How often the server has refused it since the start. */
  errors: number;
}

/** A coupon that nobody types: the app puts it on the cart as soon as that is worth enough. */
export class AutomaticCoupon extends AppModel<AutomaticCouponAttributes> {
  preinitialize() {
    this.idAttribute = 'code';
  }

  defaults() {
    return {
      startDate: null,
      endDate: null,
      startPrice: 0,
      title: '',
      description: '',
      secondaryDescription: '',
      oneTimeCoupon: true,
      errors: 0,
    };
  }

  validate(
    { startDate, endDate, errors = 0 }: Partial<AutomaticCouponAttributes> = this.attributes,
  ) {
    if (startDate && isFuture(startOfDay(startDate))) return 'Too early';
    if (endDate && isPast(endOfDay(endDate))) return 'Too late';
    if (this.wasSpent()) return 'Already used';
    return errors > 3 ? 'Too many errors' : undefined;
  }

  /** Puts it on the cart or takes it off. Answers whether it is there, or on its way. */
  check(cart: Cart) {
    const { code, value, startPrice, oneTimeCoupon } = this.toJSON();
    if (!this.isValid()) return false;
    if (oneTimeCoupon && !(context.auth.isLoggedIn() && context.user)) return false;
    const voucher = cart.get('voucher');
    if (voucher && voucher.code !== code) return false;
    const isWorthEnough = cart.get('subTotal').value >= startPrice;
    if (isWorthEnough && !voucher) {
      cart.addCoupon(value).catch(failure => this.countFailure(failure));
      return true;
    }
    if (!isWorthEnough && voucher) {
      cart.removeCoupon(voucher.code).catch(() => {});
      return false;
    }
    return this.isActive(cart);
  }

  isActive(cart: Cart | Partial<CartRecord>) {
    const record = cart instanceof AppModel ? cart.attributes : cart;
    return record.voucher?.code === this.get('code');
  }

  /** As the server would describe it. */
  toPromotion() {
    const { code, title, description, secondaryDescription } = this.attributes;
    const promotion = { code, title, description: secondaryDescription, fireMessage: description };
    return { description, promotion };
  }

  private wasSpent() {
    return this.get('oneTimeCoupon') && Boolean(context.user?.oneTimeCoupons.get(this.id));
  }

  private countFailure(failure: unknown) {
    const { statusText } = (failure ?? { statusText: 'abort' }) as JQuery.jqXHR;
    const isRefused = statusText !== 'abort' && statusText !== 'timeout';
    if (isRefused) this.set({ errors: this.get('errors') + 1 });
  }
}

export class AutomaticCoupons extends AppCollection<AutomaticCoupon> {
  preinitialize() {
    this.model = AutomaticCoupon;
  }
}

export function createAutomaticCoupons() {
  return new AutomaticCoupons([
    {
      code: env.AUTOMATIC_COUPON_APPY_CODE,
      value: env.AUTOMATIC_COUPON_APPY_VALUE,
      startDate: '2016-12-01',
      endDate: '2017-01-15',
      startPrice: 100,
      title: 'SCONTO 10€ SU 100€ DI SPESA',
      description: 'Per te 10€ di sconto sul primo acquisto in App',
      secondaryDescription: 'Spendi almeno 100€ per ottenere 10€ di sconto',
      oneTimeCoupon: true,
    },
  ]);
}
