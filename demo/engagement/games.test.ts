/*
 * Plays one shake and three codes in turn, and reads the balance from the shopper's card after
 * each.
 */
import { expect, test } from 'vitest';
import { visit } from '../testShop.ts';

test('each play adds the points that it promises, and those that it has won', async () => {
  const ask = await visit('giulia+games@example.com');
  const readCard = async () => (await ask('/users/current/zelvaro-card')).json();
  const { cardNumber, ...card } = await readCard();
  const points = [card.userLoyaltyPoints];
  for (const promocode of [undefined, 'EURO10', 'RIPROVA', 'SCADUTO']) {
    const type = promocode ? 'promoscanner' : 'shake';
    await ask(`/users/current/games/${type}/active`, { type, cardNumber, promocode });
    points.push((await readCard()).userLoyaltyPoints);
  }
  // The shake brings 50 points and 5 for playing, EURO10 and RIPROVA only the 5, the expired code
  // nothing.
  expect(points).toEqual([4750, 4805, 4810, 4815, 4815]);
});
