import { type OwnedOptions, requireUser } from '../../account/models/requireUser';
import type { User } from '../../account/models/User';
import { AppCollection, AppModel } from '../../framework';
import { gamificationResponseParser } from '../../shell';

/** As the outside service for games and promotions tells of it. */
export interface PromotionAttributes {
  ID: string | number;
  titolo: string;
  /** The product that it is for. */
  nome_prodotto: string;
  /** Its first day and its last. */
  data_inizio: string;
  data_fine: string;
  info: string;
  /** The whole address of a picture. */
  img: string;
  /** A colour as in a style sheet. */
  colore: string;
  /** What to type into the cart, or the number of a barcode for the till. */
  codice_sconto: string;
  sconto: string;
  sconto_tipo: 'euro' | 'punti' | 'percentuale' | '';
  /** The two lines of the badge. */
  sconto_1?: string | number;
  sconto_2?: string | number;
  tipologia: 'coupon' | 'barcode' | '';
}

/** An offer for one holder of the loyalty card: a coupon for the cart, or a barcode for a store. */
export class Promotion extends AppModel<PromotionAttributes> {
  static readonly PROMO_TYPE_COUPON = 'coupon';
  static readonly PROMO_TYPE_BARCODE = 'barcode';
  static readonly PROMO_DISCOUNT_EURO = 'euro';
  static readonly PROMO_DISCOUNT_POINT = 'punti';
  static readonly PROMO_DISCOUNT_PERCENTAGE = 'percentuale';

  preinitialize() {
    this.idAttribute = 'ID';
  }

  defaults() {
    return {
      titolo: '',
      nome_prodotto: '',
      data_inizio: '',
      data_fine: '',
      info: '',
      img: '',
      colore: '',
      codice_sconto: '',
      sconto: '',
      sconto_tipo: '' as const,
      tipologia: '' as const,
    };
  }

  isCoupon() {
    return this.get('tipologia') === Promotion.PROMO_TYPE_COUPON;
  }

  isBarcode() {
    return this.get('tipologia') === Promotion.PROMO_TYPE_BARCODE;
  }

  isDiscountEuro() {
    return this.get('sconto_tipo') === Promotion.PROMO_DISCOUNT_EURO;
  }

  isDiscountPoint() {
    return this.get('sconto_tipo') === Promotion.PROMO_DISCOUNT_POINT;
  }

  isDiscountPercentage() {
    return this.get('sconto_tipo') === Promotion.PROMO_DISCOUNT_PERCENTAGE;
  }
}

/** The promotions of one holder. */
export class Promotions extends AppCollection<Promotion> {
  declare parent: User;

  preinitialize(_records?: object[], { parent }: OwnedOptions = {}) {
    this.parent = requireUser(parent, 'Promotions');
    this.model = Promotion;
  }

  url() {
    return this.parent.getResourceUrl('games');
  }

  params() {
    return { card: this.parent.zelvaroCard.get('cardNumber') };
  }

  /** The service refuses with answers that look successful. */
  sync(method: string, collection: this, options: Handlers) {
    const { success, error } = options;
    const read = (answer: { message?: string }) => {
      gamificationResponseParser(answer, (refusal, records) => {
        if (refusal) error(refusal);
        else success(Array.isArray(records) ? records : []);
      });
    };
    return super.sync(method, collection, { ...options, success: read });
  }
}

interface Handlers {
  success(records: object[]): void;
  error(refusal: Error): void;
}
