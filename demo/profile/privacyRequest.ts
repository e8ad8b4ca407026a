import { Hono } from 'hono';
import { html } from 'hono/html';
import { webPage } from '../webPage.ts';

const form = html`
  <form onsubmit="event.preventDefault(); this.textContent = 'Ti risponderemo entro 30 giorni.'">
    <label>
      La tua richiesta
      <select><option>Cancellare il mio account</option><option>Vedere i miei dati</option></select>
    </label>
    <label>Note <textarea></textarea></label>
    <button>Invia</button>
  </form>`;

/** The web site's form for whoever wants to see, correct or delete their data. */
export const privacyRequest = new Hono().get('/', context =>
  context.html(webPage('Richieste privacy', form)),
);
