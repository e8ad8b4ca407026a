/*
 * Joins the checkout's routers under the addresses that the app calls. Routes about one cart are
 * gathered in ofCart, the others hang directly below a user, and the payment pages are mounted at
 * the root with paths of their own.
 */
import { Hono } from 'hono';
import { commerce } from '../addresses.ts';
import { requireCart } from '../cart/lifecycle.ts';
import { checks } from './checks.ts';
import { confirmation } from './confirmation.ts';
import { ingenico } from './ingenico.ts';
import { loyaltyPoints } from './loyaltyPoints.ts';
import { listPaymentModes } from './paymentModes.ts';
import { paymentPages } from './payments/index.ts';
import { placeOrder } from './placeOrder.ts';
import { cards, savedCards } from './savedCards.ts';
import { wallet } from './wallet.ts';

/**
 * Hono runs handlers in the order they are added. A request that placeOrder answers doesn't reach
 * requireCart, while the routes after it do pass through it.
 */
const ofCart = new Hono()
  .route('/', placeOrder)
  .use(requireCart)
  .route('/', checks)
  .get('/getsupportedpaymentmodes', context =>
    context.json({
      paymentModes: listPaymentModes(context.var.cart),
      savedCards: cards.get(context.var.shopper),
    }),
  )
  .route('/', loyaltyPoints);

export const checkout = new Hono()
  .route(`${commerce}/users/:user/carts/:cart/checkout`, ofCart)
  .route(`${commerce}/users/:user/checkout`, wallet)
  .get(`${commerce}/users/:user/checknewtermsaccepted`, context => context.json({ response: 1 }))
  .route(`${commerce}/users/:user/orders`, confirmation)
  .route(`${commerce}/users/:user/orders/:code/ingenico`, ingenico)
  .route(`${commerce}/users/:user/payment-info`, savedCards)
  .route('/', paymentPages);
