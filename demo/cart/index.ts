import { Hono } from 'hono';
import { commerce } from '../addresses.ts';
import { lifecycle } from './lifecycle.ts';
import { lines } from './lines.ts';

export const cart = new Hono()
  .route(`${commerce}/users/:user/carts`, lifecycle)
  .route(`${commerce}/users/:user/carts/:cart`, lines);
