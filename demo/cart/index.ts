/*
 * Puts all routes of the cart under one address.
 */
import { Hono } from 'hono';
import { commerce } from '../addresses.ts';
import { addresses } from './addresses.ts';
import { boxPictures } from './boxPicture.ts';
import { delivery } from './delivery.ts';
import { lifecycle } from './lifecycle.ts';
import { lines } from './lines.ts';
import { references } from './references.ts';
import { vouchers } from './vouchers.ts';

const carts = `${commerce}/users/:user/carts`;

/**
 * The lifecycle comes first: its middleware finds the cart that the routes after it read from the
 * context, and Hono runs handlers in the order of their registration.
 */
export const cart = new Hono()
  .route('/', boxPictures)
  .route(carts, lifecycle)
  .route(`${carts}/:cart`, lines)
  .route(`${carts}/:cart/voucher`, vouchers)
  .route(`${carts}/:cart`, delivery)
  .route(`${carts}/:cart`, addresses)
  .route(`${carts}/:cart`, references);
