/*
 * Records which shopper holds which card, and lets them link a printed one, request a new one or
 * give theirs up. The number lives in numbers and the points in balances, and link writes both
 * together. A card that is given up goes into plasticCards with its points, from where it can be
 * linked again. The handlers make all their checks before they change anything, and they need the
 * shopper to be set in the context beforehand.
 */
import { type Context, Hono } from 'hono';
import type { ZelvaroCardAttributes } from '../../src/features/loyalty/models/ZelvaroCard';
import { fail } from '../errors.ts';
import { say } from '../messages.ts';
import { ShopperMap } from '../ShopperMap.ts';
import { balances, getPointsValue, getSpendablePoints, pointStep } from './points.ts';

interface PlasticCard {
  points: number;
  /** Why nobody can link it. */
  obstacle?: string;
}

/** Cards that lie in the shoppers' drawers, by the number printed on them. */
const plasticCards = new Map<string, PlasticCard>([
  ['2980001200341', { points: 1240 }],
  ['2980002400436', { points: 0, obstacle: 'La carta è già associata a un altro cliente' }],
  ['2980003600521', { points: 0, obstacle: 'La carta è bloccata: chiama il Servizio Clienti' }],
  ['2980004800616', { points: 0, obstacle: 'La carta non è più valida: richiedine una nuova' }],
]);

/** The number of the card of each shopper who has one. */
export const numbers = new ShopperMap((username): string | undefined =>
  username === 'giulia@example.com' ? '2980004750218' : undefined,
);

/**
 * Counts the cards issued since the start, so that each new one gets its own number.
 */
let requests = 0;

export const cards = new Hono()
  .get('/zelvaro-card', context => context.json(describe(context.var.shopper)))
  .get('/zelvaro-card/points', context => {
    const points = Number(context.req.query('points'));
    // getPointsValue counts in cents and the answer is in euros: 200 points give 500, sent as 5.
    return context.json({ value: getPointsValue(points) / 100 });
  })
  .post('/request-zelvaro-card', async context => {
    const { zipcode }: ZelvaroCardAttributes = await context.req.json();
    const { shopper } = context.var;
    // A shopper holds one card at most; without this check link would overwrite the number and
    // reset the points.
    if (numbers.get(shopper)) return refuse(context, 'Hai già una Zelvaro Club');
    if (!/^\d{5}$/.test(zipcode ?? '')) return refuse(context, 'Il CAP ha 5 cifre', 'zipcode');
    requests += 1;
    link(shopper, writeNumber(requests), 0);
    return context.json({ message: 'La tua Zelvaro Club è pronta: mostrala in cassa dalla app' });
  })
  .post('/velmoraCardAssociation/associate', async context => {
    const { code }: { code: string } = await context.req.json();
    const { shopper } = context.var;
    const card = plasticCards.get(code);
    if (numbers.get(shopper)) return refuse(context, 'Hai già una Zelvaro Club', 'code');
    if (!card) return refuse(context, 'Non conosciamo nessuna carta con questo numero', 'code');
    if (card.obstacle) return refuse(context, card.obstacle, 'code');
    link(shopper, code, card.points);
    return context.json(say('La tua Zelvaro Club è stata associata'));
  })
  .post('/velmoraCardAssociation/dissociate', context => {
    const { shopper } = context.var;
    const number = numbers.get(shopper);
    if (!number) return refuse(context, 'Non hai nessuna Zelvaro Club');
    // The balance must be saved under the card's number before link sets it to 0, or the points
    // would be lost.
    plasticCards.set(number, { points: balances.get(shopper) });
    link(shopper, undefined, 0);
    return context.json(say('La tua Zelvaro Club è stata dissociata'));
  });

/**
 * The bonus counts whole steps only: 4750 points round down to 4600, worth 13,800 cents, so
 * maxBonus is 138. Without a card there is nothing but the flag.
 */
function describe(shopper: string): Partial<ZelvaroCardAttributes> {
  const cardNumber = numbers.get(shopper);
  if (!cardNumber) return { cardAssociated: false };
  const userLoyaltyPoints = balances.get(shopper);
  return {
    cardNumber,
    cardAssociated: true,
    userLoyaltyPoints,
    maxBonus: getPointsValue(getSpendablePoints(userLoyaltyPoints)) / 100,
    loyaltyPointsThreshold: pointStep,
    flagPrivacy: true,
  };
}

/**
 * An undefined number takes the card away. Callers pass the points too, because the old balance is
 * replaced, not added to.
 */
function link(shopper: string, number: string | undefined, points: number) {
  numbers.set(shopper, number);
  balances.set(shopper, points);
}

/** Thirteen digits, the last of which follows from the others. */
function writeNumber(index: number) {
  // For index 1 the digits are 298100000001. Weighted 1 and 3 in turn they add up to 2 + 27 + 8 +
  // 3 + 3 = 43, so the last digit is 7.
  const digits = String(298_100_000_000 + index);
  const sum = [...digits].reduce(
    (sum, digit, place) => sum + Number(digit) * (place % 2 ? 3 : 1),
    0,
  );
  // The outer remainder turns 10 into 0 when the sum is a multiple of ten; otherwise the number
  // would have fourteen digits.
  return `${digits}${(10 - (sum % 10)) % 10}`;
}

function refuse(context: Context, message: string, subject?: string) {
  return fail(context, 400, 'ZelvaroCardError', message, subject);
}
