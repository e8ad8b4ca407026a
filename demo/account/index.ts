/*
 * Joins the routes of the account: tokens at an address of their own, registration, profile and
 * passwords below `commerce`, pictures and networks at the root.
 */
import { Hono } from 'hono';
import { commerce } from '../addresses.ts';
import { networks } from './networks.ts';
import { passwords } from './passwords.ts';
import { profile, profilePictures } from './profile.ts';
import { registration } from './registration.ts';
import { token } from './token.ts';

export const account = new Hono()
  .route('/b2ccommercews/oauth/token', token)
  .route(commerce, registration)
  .route(`${commerce}/users/:user`, profile)
  .route(`${commerce}/users/:user`, passwords)
  .route('/', profilePictures)
  .route('/', networks);
