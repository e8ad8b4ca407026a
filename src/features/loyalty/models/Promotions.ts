import { AppCollection } from '#framework';
import { type OwnedOptions, requireUser } from '../../account/models/requireUser';
import type { User } from '../../account/models/User';
import { Discount, type DiscountAttributes } from './Discount';
import { unwrapGameAnswer } from './unwrapGameAnswer';

/** As the outside service for games and promotions tells of it. */
export interface PromotionAttributes extends DiscountAttributes {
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
  tipologia: 'coupon' | 'barcode' | '';
}

/** An offer for one holder of the loyalty card: a coupon for the cart, or a barcode for a store. */
export class Promotion extends Discount<PromotionAttributes> {
  static readonly PROMO_TYPE_COUPON = 'coupon';
  static readonly PROMO_TYPE_BARCODE = 'barcode';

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

  sync(method: string, collection: this, options: Parameters<typeof unwrapGameAnswer>[0]) {
    return super.sync(method, collection, unwrapGameAnswer(options));
  }

  /** An answer that can't be read stands for none. */
  parse(records: unknown) {
    return Array.isArray(records) ? records : [];
  }
}
