import { Hono } from 'hono';
import { commerce } from '../addresses.ts';
import { defaultAddresses } from './defaultAddresses.ts';
import { privacyMessage } from './privacyMessage.ts';

export const profile = new Hono()
  .route(`${commerce}/privacymessage`, privacyMessage)
  .route(`${commerce}/users/:user`, defaultAddresses);
