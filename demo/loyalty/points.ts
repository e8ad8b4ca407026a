import { ShopperMap } from '../ShopperMap.ts';

/** How many points each shopper has on the loyalty card. */
export const balances = new ShopperMap((username): number =>
  username === 'giulia@example.com' ? 4750 : 0,
);

/** Points are spent in multiples of it. */
export const pointStep = 500;

/** In cents. */
export function getPointsValue(points: number) {
  return (points / pointStep) * 500;
}
