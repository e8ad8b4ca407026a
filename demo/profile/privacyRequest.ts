import { Hono } from 'hono';
import { html } from 'hono/html';

/** The web site's form for whoever wants to see, correct or delete their data. */
export const privacyRequest = new Hono().get('/', context =>
  context.html(html`
    <!doctype html>
    <html lang="it">
      <meta name="viewport" content="width=device-width">
      <title>Richieste privacy</title>
      <style>
        body { max-width: 480px; margin: auto; padding: 24px; font: 16px/1.4 system-ui, sans-serif }
        label { display: block; margin: 16px 0 }
        select, textarea { display: block; width: 100%; min-height: 48px; font: inherit }
        button { min-height: 48px; padding: 0 24px; font: inherit }
      </style>
      <h1>Richieste privacy</h1>
      <form onsubmit="event.preventDefault(); this.textContent = 'Ti risponderemo entro 30 giorni.'">
        <label>
          La tua richiesta
          <select><option>Cancellare il mio account</option><option>Vedere i miei dati</option></select>
        </label>
        <label>Note <textarea></textarea></label>
        <button>Invia</button>
      </form>
    </html>`),
);
