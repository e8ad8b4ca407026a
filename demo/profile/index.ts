/*
 * Joins the routes of a shopper's profile under their paths. Two routers share the prefix with
 * :user, but take the shopper from the context, not from the path.
 */
import { Hono } from 'hono';
import { commerce } from '../addresses.ts';
import { addresses } from './addresses.ts';
import { updatePrivacy } from './consents.ts';
import { egon } from './egon.ts';
import { privacyMessage } from './privacyMessage.ts';
import { privacyRequest } from './privacyRequest.ts';

export const profile = new Hono()
  .route(`${commerce}/privacymessage`, privacyMessage)
  .route(`${commerce}/egon`, egon)
  .route(`${commerce}/users/:user`, addresses)
  .route(`${commerce}/users/:user`, updatePrivacy)
  .route('/online/richieste-privacy', privacyRequest);
