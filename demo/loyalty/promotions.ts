/*
 * Answers which offers a shopper has at the moment. The handler compares the card in the query
 * with the shopper's own, then listOffers collects prizes, rewards and welcome offers without the
 * used ones, and describeOffers turns them into what the app receives. The offers are constants
 * without dates or pictures; those are worked out at each request. Prizes are a set per shopper,
 * exported so that other modules can reach it.
 */
import { addMonths, endOfMonth, lightFormat } from 'date-fns';
import { Hono } from 'hono';
import type { PromotionAttributes } from '../../src/features/loyalty/models/Promotions';
import { getPicturePath } from '../catalogue/assortment/baseRecord.ts';
import { listProducts } from '../catalogue/assortment/catalogue.ts';
import { listUsedCoupons } from '../orders/orders.ts';
import { ShopperMap } from '../ShopperMap.ts';
import { numbers } from './cards.ts';
import { balances } from './points.ts';

/**
 * The omitted fields are filled in by describeOffers. The category must have at least one product,
 * since its first one provides the picture.
 */
export type Offer = Omit<
  PromotionAttributes,
  'ID' | 'data_inizio' | 'data_fine' | 'img' | 'sconto'
> & {
  /** A category whose first product stands for it. */
  category: string;
};

/** For everybody who has a card. */
const welcome: Offer[] = [
  {
    titolo: 'Il tuo benvenuto',
    nome_prodotto: 'Su tutto il carrello',
    info: 'Grazie di far parte di Zelvaro Club: il 5% sul tuo prossimo acquisto online.',
    category: 'C7103',
    colore: '#b85a00',
    tipologia: 'coupon',
    codice_sconto: 'CLUB5',
    sconto_tipo: 'percentuale',
    sconto_1: '5%',
    sconto_2: 'di sconto',
  },
  {
    titolo: 'Punti in regalo',
    nome_prodotto: 'Con un paio di cuffie',
    info: 'Compra in negozio un paio di cuffie, di qualsiasi marca: i punti arrivano in 24 ore.',
    category: 'C4101',
    colore: '#0061af',
    tipologia: 'barcode',
    codice_sconto: '2970000000127',
    sconto_tipo: 'punti',
    sconto_1: '500',
  },
];

/** For those who have collected many points. */
const rewards: Offer[] = [
  {
    titolo: 'Il tuo premio',
    nome_prodotto: 'Da 300 € di spesa online',
    info: 'Hai superato i 4.000 punti: questo premio è solo per te.',
    category: 'C2101',
    colore: '#7a2f86',
    tipologia: 'coupon',
    codice_sconto: 'CLUB30',
    sconto_tipo: 'euro',
    sconto_1: '30',
    sconto_2: '300',
  },
  {
    titolo: 'Cucina nuova',
    nome_prodotto: 'Sui piccoli elettrodomestici',
    info: 'Vale per un piccolo elettrodomestico da cucina da almeno 80 euro.',
    category: 'C8B02',
    colore: '#2e7d4f',
    tipologia: 'barcode',
    codice_sconto: '2970000000240',
    sconto_tipo: 'euro',
    sconto_1: '15',
    sconto_2: '80',
  },
];

/** What each shopper has won. */
export const prizes = new ShopperMap(() => new Set<Offer>());

/** The outside service for games and promotions: the commerce server passes its answer on as a text. */
export const promotions = new Hono().get('/games', context => {
  const { shopper } = context.var;
  const isHolder = numbers.get(shopper) === context.req.query('card');
  // The two outcomes differ in shape: a list of offers, or a single object whose status is true
  // when the card doesn't match.
  const answer = isHolder
    ? describeOffers(listOffers(shopper))
    : { status: true, text: 'La tua Zelvaro Club non è attiva' };
  // The answer is text inside JSON, so the receiver has to parse twice.
  return context.json({ message: JSON.stringify(answer) });
});

/**
 * Prizes come first and the welcome offers last. Rewards start at exactly 4000 points, and the
 * balance is read each time, so they vanish when it falls below. An offer counts as used when its
 * codice_sconto equals the text of a used coupon, whichever group it is from.
 */
function listOffers(shopper: string) {
  const used = listUsedCoupons(shopper).map(({ text }) => text);
  return [
    ...prizes.get(shopper),
    ...(balances.get(shopper) >= 4000 ? rewards : []),
    ...welcome,
  ].filter(({ codice_sconto }) => !used.includes(codice_sconto));
}

/**
 * IDs follow the position in the list, so they aren't stable: with only the welcome offers, the
 * second is 8101, but becomes 8100 once CLUB5 is used.
 */
function describeOffers(offers: Offer[]): PromotionAttributes[] {
  // One moment serves all offers. They end with the last day of next month: from 31 January,
  // addMonths goes to the last day of February, so the end stays in February.
  const today = new Date();
  // The category is taken out here, so it isn't sent along with the rest.
  return offers.map(({ category, ...offer }, index) => ({
    ...offer,
    ID: String(8100 + index),
    data_inizio: lightFormat(today, 'yyyy-MM-dd 00:00:00'),
    data_fine: lightFormat(endOfMonth(addMonths(today, 1)), 'yyyy-MM-dd 23:59:59'),
    img: `{origin}${getPicturePath(listProducts(category)[0]!, 'coupon')}`,
    sconto: `${offer.sconto_1}`,
  }));
}
