import { call, money } from '#framework';
import type { ZelvaroCard } from '../../loyalty/models/ZelvaroCard';

const count = new Intl.NumberFormat('it-IT', { maximumFractionDigits: 0, useGrouping: 'always' });

/** Such as "1.500pt / € 15,00", or "1.500pt" while nobody knows what they are worth. */
export function writePoints(points: number, euros?: number) {
  const amount = `${count.format(points)}pt`;
  return euros === undefined ? amount : `${amount} / ${money(euros)}`;
}

/** What a card has left. */
export function writeBalance(card: ZelvaroCard) {
  return writePoints(card.get('userLoyaltyPoints'), card.get('maxBonus'));
}

/** Asks what points are worth. Nobody hears of a failure: it looks as if they were worth nothing. */
export function convertPoints(card: ZelvaroCard, points: number) {
  return call<number>(done => card.convertPoints(points, done)).catch(() => 0);
}
