/*
 * Follows one shopper through refused links, a successful link, the unlinking and the request for
 * a new card. The steps share the server's state, so their order matters: a new card can be
 * requested only after the old one is gone.
 */
import { expect, test } from 'vitest';
import { visit } from '../testShop.ts';

test('a shopper links a card or gets a new one, and has promotions with it', async () => {
  const ask = await visit('luca+card@example.com');
  const send = async (path: string, body?: object) =>
    (await ask(`/users/current/${path}`, body)).json();
  const link = (code: string) => send('velmoraCardAssociation/associate', { code });

  // One card belongs to somebody else, one is blocked and one number is unknown. A refusal changes
  // nothing, so the three can run at once.
  const refused = await Promise.all(['2980002400436', '2980003600521', '123'].map(link));
  expect(refused.map(({ errors }) => errors[0].subject)).toEqual(['code', 'code', 'code']);
  expect(await send('zelvaro-card')).toEqual({ cardAssociated: false });
  await link('2980001200341');
  const card = await send('zelvaro-card');
  // 1240 points round down to 1200, worth 3600 cents, hence 36.
  expect(card).toMatchObject({ cardAssociated: true, userLoyaltyPoints: 1240, maxBonus: 36 });

  await send('velmoraCardAssociation/dissociate', {});
  // The old number no longer matches the shopper, so the answer is a status object instead of a
  // list.
  expect(JSON.parse((await send(`games?card=${card.cardNumber}`)).message).status).toBe(true);
  await send('request-zelvaro-card', { zipcode: '26900' });
  const { cardNumber } = await send('zelvaro-card');
  expect(cardNumber).toMatch(/^\d{13}$/);
  const offers = JSON.parse((await send(`games?card=${cardNumber}`)).message);
  // The new card has no points, which leaves just the two welcome offers.
  expect(offers.map(({ codice_sconto }: never) => codice_sconto)).toEqual([
    'CLUB5',
    '2970000000127',
  ]);
});
