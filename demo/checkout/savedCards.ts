/*
 * Keeps the saved cards of each shopper in memory, and lets the app choose the favourite or delete
 * a card. One shopper begins with three cards whose expirations are counted from the start of the
 * program, so that two are still good and one is past; the others begin with none. The starting
 * list is cloned, since the route for the favourite changes card objects in place.
 */
import { addMonths, isFuture, lightFormat, parse, subMonths } from 'date-fns';
import { Hono } from 'hono';
import type { SavedCardRecord } from '../../src/features/cart/models/CartPaymentMethods';
import { fail } from '../errors.ts';
import { ShopperMap } from '../ShopperMap.ts';

const firstCards: SavedCardRecord[] = [
  {
    code: 'card-1',
    type: 'visa',
    message: hideDigits('4123000011112228'),
    expiration: lightFormat(addMonths(new Date(), 18), 'MM/yy'),
    defaultPayment: true,
  },
  {
    code: 'card-2',
    type: 'master',
    message: hideDigits('5100000022223331'),
    expiration: lightFormat(addMonths(new Date(), 7), 'MM/yy'),
    defaultPayment: false,
  },
  {
    code: 'card-3',
    type: 'amex',
    message: hideDigits('341000000000005'),
    expiration: lightFormat(subMonths(new Date(), 3), 'MM/yy'),
    defaultPayment: false,
  },
].map(card => ({ ...card, owner: 'Giulia Ferretti' }));

/** The cards that each shopper has saved at the payment provider. */
export const cards = new ShopperMap(username =>
  structuredClone(username === 'giulia@example.com' ? firstCards : []),
);

/**
 * Keeps the length: "4123000011112228" becomes twelve X and "2228". Numbers of up to four digits
 * come back unchanged.
 */
export function hideDigits(number: string) {
  return number.slice(-4).padStart(number.length, 'X');
}

/** A card is good until the month of its expiration is over. A date that can't be read is past, too. */
export function isExpired({ expiration = '' }: Pick<SavedCardRecord, 'expiration'>) {
  // The month is read as its first day: "07/30" gives 1 July 2030, and the card is past from 1
  // August on.
  const month = parse(expiration, 'MM/yy', new Date());
  return !isFuture(addMonths(month, 1));
}

/** The first card is the favourite one. */
export function saveCard(shopper: string, card: SavedCardRecord) {
  // The masked number identifies a card here, so saving it again replaces the earlier entry
  // instead of doubling it.
  const others = cards.get(shopper).filter(({ message }) => message !== card.message);
  cards.set(shopper, [...others, { ...card, defaultPayment: others.length === 0 }]);
}

export const savedCards = new Hono()
  .put('/:code', async context => {
    const { defaultPayment }: { defaultPayment: boolean } = await context.req.json();
    const own = cards.get(context.var.shopper);
    const card = own.find(({ code }) => code === context.req.param('code'));
    if (!card) return fail(context, 404, 'UnknownIdentifierError', 'La carta non è più salvata');
    // `&&=` can only clear a mark: a new favourite takes it from the others, while `false` leaves
    // theirs alone. The chosen card is in this list too, so its own value has to be set after the
    // loop.
    for (const other of own) other.defaultPayment &&= !defaultPayment;
    card.defaultPayment = defaultPayment;
    return context.json(card);
  })
  .delete('/:code', context => {
    const { shopper } = context.var;
    const rest = cards.get(shopper).filter(({ code }) => code !== context.req.param('code'));
    cards.set(shopper, rest);
    return context.json({});
  });
