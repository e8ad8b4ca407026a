import { AppCollection, AppModel } from '#framework';
import { paths } from '../../../../config/paths';
import { type OwnedOptions, requireUser } from './requireUser';
import type { User } from './User';

/** A coupon that works once for each shopper. */
export class OneTimeCoupon extends AppModel<{ code: string }> {
  preinitialize() {
    this.idAttribute = 'code';
  }

  /** Its code is its id, and yet the server doesn't know it before it is saved. */
  isNew() {
    return true;
  }

  url() {
    return (this.collection as unknown as OneTimeCoupons).url();
  }
}

/** The one-time coupons that the shopper has spent. */
export class OneTimeCoupons extends AppCollection<OneTimeCoupon> {
  declare parent: User;

  preinitialize(_records?: object[], { parent }: OwnedOptions = {}) {
    this.parent = requireUser(parent, 'OneTimeCoupons');
    this.model = OneTimeCoupon;
  }

  url() {
    return this.parent.getResourceUrl(paths.oneTimeCoupons);
  }

  parse({ coupons }: { coupons?: object[] }) {
    return Array.isArray(coupons) ? coupons : [];
  }
}
