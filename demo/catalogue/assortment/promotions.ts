import { addDays, startOfToday } from 'date-fns';
import { isInCategory, type Product } from './product.ts';

/** Products that the retailer advertises together: the app knows such a set as a canvas. */
export interface Promotion {
  code: string;
  /** Where the web site shows them. */
  path: string;
  title: string;
  /** The few letters of the badge over the pictures. A flyer has none: it is no reason to buy. */
  badge?: string;
  text: string;
  /** The last day. */
  ends: string;
  includes(product: Product): boolean;
}

/** Fans and air conditioners. */
const coolers = ['C7301', 'C7302', 'C7303'];

export const promotions: Promotion[] = [
  {
    code: 'tasso_zero',
    path: '/tasso-zero',
    title: 'Tasso zero in 20 rate',
    badge: '0%',
    text: 'Paghi in 20 rate mensili, senza interessi né spese. TAN 0%, TAEG 0%.',
    ends: inDays(24),
    includes: ({ price, variant }) => price > 800 && variant % 3 === 0,
  },
  {
    code: 'ritorno_a_scuola',
    path: '/ritorno-a-scuola',
    title: 'Ritorno a scuola',
    badge: 'ABC',
    text: 'Notebook, tablet e stampanti a prezzi da studenti.',
    ends: inDays(45),
    includes: product => isInCategory(product, 'C1') && hasDiscount(product),
  },
  {
    code: 'estate_fresca',
    path: '/estate-fresca',
    title: 'Estate fresca',
    badge: 'ESTATE',
    text: 'Ventilatori e climatizzatori in offerta, finché fa caldo.',
    ends: inDays(30),
    includes: product => hasDiscount(product) && coolers.some(code => isInCategory(product, code)),
  },
  {
    code: 'caffe_in_regalo',
    path: '/caffe-in-regalo',
    title: '100 caffè in regalo',
    badge: '100',
    text: 'Con la tua nuova macchina ricevi una scorta da 100 caffè.',
    ends: inDays(18),
    includes: product => isInCategory(product, 'C8A01'),
  },
  {
    code: 'offerte_tv',
    path: '/offerte-tv-led',
    title: 'Offerte TV',
    badge: 'TV',
    text: 'I televisori più richiesti, al prezzo più basso.',
    ends: inDays(10),
    includes: product => isInCategory(product, 'C21') && hasDiscount(product),
  },
  // The flyer with the most products is the current one.
  {
    code: 'volantino_27',
    path: '/volantino-grandi-marche',
    title: 'Volantino Grandi Marche',
    text: 'Le offerte della settimana, nei negozi e nell’app.',
    ends: inDays(9),
    includes: product => hasDiscount(product) && product.variant % 6 < 2,
  },
  {
    code: 'volantino_28',
    path: '/volantino-anteprima',
    title: 'Volantino Anteprima',
    text: 'Uno sguardo alle offerte della prossima settimana.',
    ends: inDays(16),
    includes: product => hasDiscount(product) && product.variant % 6 === 2,
  },
];

export function listPromotions(product: Product) {
  return promotions.filter(promotion => promotion.includes(product));
}

function hasDiscount({ suggestedPrice }: Product) {
  return suggestedPrice !== undefined;
}

function inDays(count: number) {
  return addDays(startOfToday(), count).toISOString();
}
