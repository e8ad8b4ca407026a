import { addBusinessDays, startOfToday } from 'date-fns';
import type { DeliveryModeRecord } from '../../src/features/cart/models/CartDeliveryMethods';
import type { StoreRecord } from '../../src/features/stores/models/Store';
import { getHomeDeliveryCost, isHeavy } from '../catalogue/assortment/product.ts';
import { countPieces, isHomeOnly } from '../stores/stock.ts';
import type { Cart } from './carts.ts';
import { toCents, writeCents } from './cents.ts';
import { getProductsPrice, listPieces } from './contents.ts';

export const standard = 'ConsegnaBase';
export const inStore = 'RitiroInNegozio';

interface DeliveryMode
  extends Pick<
    DeliveryModeRecord,
    'code' | 'title' | 'description' | 'longDescription' | 'isTechnical'
  > {
  group: 'HOME' | 'STORE';
  /** In cents, on top of the standard delivery. */
  surcharge?: number;
  /** After so many it has come, whatever it is. */
  workingDays?: number;
  /** Leaves it out of the list. */
  isFor?(cart: Cart): boolean;
  /** Why it can't be chosen, if so. Markup. */
  findObstacle?(cart: Cart): string | undefined;
}

const modes: DeliveryMode[] = [
  {
    code: standard,
    title: 'Consegna a domicilio',
    description: 'nella data stimata',
    longDescription: 'Il corriere consegna al portone, dal lunedì al venerdì.',
    group: 'HOME',
  },
  {
    code: 'ConsegnaEspressa',
    title: 'Consegna espressa',
    description: 'entro due giorni lavorativi',
    longDescription: 'Ordina entro le 13: il pacco parte oggi stesso.',
    group: 'HOME',
    surcharge: 500,
    workingDays: 2,
    findObstacle(cart) {
      if (hasHeavyParcels(cart)) return 'Il carrello contiene un prodotto <b>troppo pesante</b>.';
      if (hasPreOrders(cart)) return 'Il carrello contiene un prodotto <b>in preordine</b>.';
      return undefined;
    },
  },
  {
    code: 'ConsegnaPiano',
    title: 'Consegna al piano',
    description: 'per i prodotti più pesanti',
    longDescription: 'Due persone portano il prodotto dove lo vuoi.',
    group: 'HOME',
    isTechnical: true,
    isFor: hasHeavyParcels,
  },
  {
    code: inStore,
    title: 'Ritiro in negozio',
    description: 'sempre gratuito',
    longDescription: "Ti scriviamo appena l'ordine è pronto.",
    group: 'STORE',
    isFor: cart => !hasOnlyHomeDelivery(cart),
  },
];

export function findDeliveryMode(code: string) {
  return modes.find(mode => mode.code === code);
}

export function createModeRecords(cart: Cart): DeliveryModeRecord[] {
  return modes
    .filter(({ isFor }) => isFor?.(cart) ?? true)
    .map(({ surcharge = 0, workingDays, isFor, findObstacle, ...mode }) => {
      const message = findObstacle?.(cart);
      return { ...mode, price: writeCents(surcharge), isValid: !message, message };
    });
}

/** The way in which the cart reaches the shopper, as far as the cart tells it. */
export function describeChosenMode(cart: Cart) {
  const mode = findDeliveryMode(cart.deliveryMode)!;
  return {
    code: mode.code,
    group: mode.group,
    name: mode.title,
    title: mode.title,
    longDescription: mode.longDescription,
    confirmationDescription: mode.description,
    position: modes.indexOf(mode),
    price: writeCents(getDeliveryPrice(cart)),
  };
}

/** The first and the last day on which a product may come: its own days, unless the way is faster. */
export function getLeadTime(
  { deliveryMode }: Cart,
  { leadTimeMin, leadTimeMax }: { leadTimeMin?: string; leadTimeMax?: string },
) {
  const days = findDeliveryMode(deliveryMode)?.workingDays;
  if (!days) return { leadTimeMin, leadTimeMax };
  const [first, last] = [1, days].map(day => addBusinessDays(startOfToday(), day).toISOString());
  return { leadTimeMin: first, leadTimeMax: last };
}

/** Of the standard delivery to the home, in cents. */
export function getHomeDeliveryPrice(cart: Cart) {
  if (cart.lines.length === 0) return 0;
  return toCents(getHomeDeliveryCost(getProductsPrice(cart) / 100, hasHeavyParcels(cart)));
}

/** Of the way that was chosen, in cents. */
export function getDeliveryPrice(cart: Cart) {
  if (cart.deliveryMode === inStore) return 0;
  return getHomeDeliveryPrice(cart) + (findDeliveryMode(cart.deliveryMode)?.surcharge ?? 0);
}

export function hasPreOrders(cart: Cart) {
  return listPieces(cart).some(({ product }) => product.preOrderUntil);
}

/** Whether something in it can't be collected in any store. */
export function hasOnlyHomeDelivery(cart: Cart) {
  return listPieces(cart).some(({ product }) => isHomeOnly(product));
}

/** Whether a store has all that is in it. */
export function canBeCollected(cart: Cart, store: StoreRecord) {
  return listPieces(cart).every(({ product, quantity }) => countPieces(store, product) >= quantity);
}

function hasHeavyParcels(cart: Cart) {
  return listPieces(cart).some(({ product }) => isHeavy(product));
}
