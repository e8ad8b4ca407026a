/*
 * Serves two small pages in the place of other sites: one of a carrier, and one for booking a
 * pickup, to which the bookingLink of an order record leads. Neither looks the order up; the code
 * in the path is only shown.
 */
import { Hono } from 'hono';
import { html } from 'hono/html';
import { webPage } from '../webPage.ts';

/** Pages of others, which the app only opens. */
export const pages = new Hono()
  .get('/services/carrier/:code', context => {
    const content = html`
      <p>Spedizione <b>${context.req.param('code')}</b></p>
      <p>Il pacco è con noi. Il giorno della consegna ti chiamiamo mezz'ora prima.</p>`;
    return context.html(webPage('Corriere Veloce', content));
  })
  .get('/online/ritiro/:code', context => {
    // The html tag escapes the code that it inserts. The button only replaces itself, and no
    // booking is kept.
    const content = html`
      <p>Ordine <b>${context.req.param('code')}</b></p>
      <label>Quando vieni?
        <select>
          <option>Domani, dalle 10 alle 12</option>
          <option>Domani, dalle 16 alle 18</option>
        </select>
      </label>
      <button onclick="this.outerHTML = 'A domani!'">Prenota</button>`;
    return context.html(webPage('Prenota il tuo ritiro', content));
  });
