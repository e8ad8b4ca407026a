import { ShopperMap } from '../ShopperMap.ts';

/** How many points each shopper has on the loyalty card. */
export const balances = new ShopperMap((username): number =>
  username === 'giulia@example.com' ? 4750 : 0,
);

/** Points are spent in multiples of it. */
export const pointStep = 200;

/** In cents: the first step brings less than each one after it. */
export function getPointsValue(points: number) {
  return points === pointStep ? 500 : points * 3;
}

/** The most points that can be spent on a sum in cents. */
export function getSpendablePoints(balance: number, payable = Number.POSITIVE_INFINITY) {
  let points = balance - (balance % pointStep);
  while (getPointsValue(points) > payable) points -= pointStep;
  return points;
}
