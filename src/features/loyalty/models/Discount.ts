import { AppModel } from '#framework';

export interface DiscountAttributes {
  sconto_tipo: 'euro' | 'punti' | 'percentuale' | '';
  /** What it brings, and on what condition or out of what. */
  sconto_1?: string | number;
  sconto_2?: string | number;
}

/** What the outside service for games and promotions gives a holder of the loyalty card. */
export class Discount<Attributes extends DiscountAttributes> extends AppModel<Attributes> {
  static readonly PROMO_DISCOUNT_EURO = 'euro';
  static readonly PROMO_DISCOUNT_POINT = 'punti';
  static readonly PROMO_DISCOUNT_PERCENTAGE = 'percentuale';

  preinitialize() {
    this.idAttribute = 'ID';
  }

  isDiscountEuro() {
    return this.get('sconto_tipo') === Discount.PROMO_DISCOUNT_EURO;
  }

  isDiscountPoint() {
    return this.get('sconto_tipo') === Discount.PROMO_DISCOUNT_POINT;
  }

  /** Agreed name. */
  isDiscountPercentage() {
    return this.get('sconto_tipo') === Discount.PROMO_DISCOUNT_PERCENTAGE;
  }
}
