/*
 * Decides which services can be bought with a product and at what price. A fixed table holds the
 * offers, each with its own test for products; listServices keeps those that pass and turns their
 * prices into cents. The result depends on the cart's delivery mode too, so the same product can
 * have services at one moment and none at another.
 */
import { isInCategory, type Product } from '../catalogue/assortment/product.ts';
import type { Cart } from './carts.ts';
import { getPrice } from './cents.ts';
import { inStore } from './deliveryModes.ts';

/** Something that can be bought with a product. */
export interface Service {
  code: string;
  name: string;
  title: string;
  /** Markup. */
  description: string;
  /** In cents. */
  price: number;
  /** Comes with every piece. */
  isMandatory?: boolean;
}

/**
 * An offer as it stands in the table: its price may still depend on the product, and listServices
 * resolves that into a plain Service.
 */
interface Offer extends Omit<Service, 'price'> {
  /** In cents, or as a share of the product's price. */
  price: number | { share: number };
  isFor(product: Product): boolean;
}

/**
 * The order here is the order in which services are listed. Codes must stay unique, because the
 * cart finds and replaces a service by its code alone.
 */
const offers: Offer[] = [
  {
    code: 'GAR3',
    name: 'Garanzia Più 3 anni',
    title: 'Garanzia Più: 3 anni in tutto',
    description:
      'Un anno in più della <b>garanzia legale</b>: riparazione, ricambi e ritiro a casa compresi.',
    price: { share: 0.08 },
    isFor: ({ price }) => price >= 100,
  },
  {
    code: 'GAR5',
    name: 'Garanzia Più 5 anni',
    title: 'Garanzia Più: 5 anni in tutto',
    description: 'Tre anni in più della <b>garanzia legale</b>, per ciò che deve durare.',
    price: { share: 0.14 },
    // Both conditions must hold. Offers don't exclude one another: a product of C6 with a price of
    // 300 gets GAR3 as well as this one.
    isFor: product => product.price >= 250 && isInAny(product, ['C2', 'C6']),
  },
  {
    code: 'KASKO',
    name: 'Protezione Danni',
    title: 'Protezione danni accidentali',
    description:
      'Cadute, liquidi, schermi rotti: lo ripariamo o lo sostituiamo <b>per un anno</b>.',
    price: { share: 0.12 },
    isFor: product => isInAny(product, ['C3101', 'C11', 'C12', 'C3201', 'C8102']),
  },
  {
    code: 'PRONTO',
    name: "Pronto all'uso",
    title: "Pronto all'uso: lo configuriamo noi",
    description: 'Aggiornamenti, account e trasferimento dei dati.<br>Lo accendi e funziona.',
    price: 2990,
    isFor: product => isInAny(product, ['C11', 'C13', 'C3101']),
  },
  {
    code: 'INSTALLA',
    name: 'Installazione',
    title: 'Installazione e collegamento',
    description: 'Il tecnico lo colloca, lo collega e lo prova con te. <b>Materiali compresi.</b>',
    price: 4990,
    isFor: product => isInAny(product, ['C21', 'C61', 'C62', 'C6301', 'C6302', 'C7303']),
  },
  {
    code: 'USATO',
    name: "Ritiro dell'usato",
    title: "Ritiro dell'usato",
    description: 'Alla consegna portiamo via il vecchio apparecchio e lo ricicliamo.',
    price: 0,
    isFor: product => isInAny(product, ['C21', 'C6']),
  },
  {
    code: 'APPUNTAMENTO',
    name: 'Consegna su appuntamento',
    title: 'Consegna su appuntamento',
    description: 'Il corriere ti chiama e scegliete insieme giorno e fascia oraria.',
    price: 0,
    isMandatory: true,
    isFor: product => isInAny(product, ['C61', 'C62']),
  },
];

/** Whoever collects the products gets none: they are performed at home. */
export function listServices({ deliveryMode }: Cart, product: Product): Service[] {
  // With an empty list, a request to add a service to the cart finds nothing and is refused.
  if (deliveryMode === inStore) return [];
  // Prices given as numbers pass unchanged, so 0 stays free; only shares go through roundPrice,
  // which never returns less than 999. The isFor test is taken out, leaving plain data.
  return offers
    .filter(({ isFor }) => isFor(product))
    .map(({ price, isFor, ...service }) => ({
      ...service,
      price: typeof price === 'number' ? price : roundPrice(getPrice(product) * price.share),
    }));
}

function isInAny(product: Product, codes: string[]) {
  return codes.some(code => isInCategory(product, code));
}

/** To 9,99, 19,99 and so on. */
function roundPrice(cents: number) {
  // Rounds to the nearest thousand cents and takes one off: 8% of 29900 is 2392, which becomes
  // 1999. The lower bound of 1 keeps small amounts from ending at -1: 360 becomes 999.
  return Math.max(1, Math.round(cents / 1000)) * 1000 - 1;
}
