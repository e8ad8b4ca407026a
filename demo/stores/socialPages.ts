/*
 * Builds a small page from the store's name, the network in the path and one post that is the same
 * for all stores; an unknown code gets a 404.
 */
import { Hono } from 'hono';
import { html } from 'hono/html';
import { webPage } from '../webPage.ts';
import { findStore } from './chain/stores.ts';

/** What the stores write in social networks. */
export const socialPages = new Hono().get('/:network/:code', context => {
  const { network, code } = context.req.param();
  const store = findStore(code);
  if (!store) return context.notFound();
  const post = html`<p>Oggi in negozio: un caffè per chi prova le nuove macchine.</p>`;
  return context.html(webPage(`${store.name} su ${network}`, post));
});
