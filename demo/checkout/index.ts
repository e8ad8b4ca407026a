import { Hono } from 'hono';
import { commerce } from '../addresses.ts';
import { requireCart } from '../cart/lifecycle.ts';
import { loyaltyPoints } from './loyaltyPoints.ts';
import { listPaymentModes } from './paymentModes.ts';
import { cards, savedCards } from './savedCards.ts';

const ofCart = new Hono()
  .use(requireCart)
  .get('/getsupportedpaymentmodes', context =>
    context.json({
      paymentModes: listPaymentModes(context.var.cart),
      savedCards: cards.get(context.var.shopper),
    }),
  )
  .route('/', loyaltyPoints);

export const checkout = new Hono()
  .route(`${commerce}/users/:user/carts/:cart/checkout`, ofCart)
  .route(`${commerce}/users/:user/payment-info`, savedCards);
