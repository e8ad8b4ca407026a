/*
 * Sets how many loyalty points a cart spends. The number has to pass the step, the balance and the
 * sum to pay before it replaces cart.points. The balance itself isn't reduced here.
 */
import { Hono } from 'hono';
import { getPayable, getSums } from '../cart/sums.ts';
import { fail } from '../errors.ts';
import { balances, getPointsValue, pointStep } from '../loyalty/points.ts';
import { say } from '../messages.ts';

/** Pays a part of the cart with points of the loyalty card. */
export const loyaltyPoints = new Hono().post('/setloyaltypoints', async context => {
  const { points }: { points: number } = await context.req.json();
  const { cart, shopper } = context.var;
  const refuse = (message: string) => fail(context, 400, 'LoyaltyPointsError', message);
  // Negating the comparison also refuses a missing value or NaN, which "points < 0" would let
  // through. Zero passes and takes the points off the cart.
  if (!(points >= 0) || points % pointStep) {
    return refuse(`I punti si usano a multipli di ${pointStep}`);
  }
  if (points > balances.get(shopper)) return refuse('Non hai abbastanza punti');
  if (getPointsValue(points) > getPayable(getSums(cart))) {
    return refuse('I punti valgono più dei prodotti nel carrello');
  }
  cart.points = points;
  return context.json(say(points ? 'I punti sono stati applicati' : 'I punti sono di nuovo tuoi'));
});
