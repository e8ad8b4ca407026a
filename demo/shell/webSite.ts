/*
 * Serves the pages of the web site as HTML. A path in the table gets its own title and content,
 * and another path gets a page that leads to the same place in the app, so links from records and
 * texts find a page even if nobody wrote one. Paths that begin with `_ui/` are left out: a missing
 * picture must not come back as a web page with status 200.
 */
import { Hono } from 'hono';
import { html } from 'hono/html';
import { webPage } from '../webPage.ts';

/**
 * Taken from the second parameter of `webPage`, so the table accepts just what that function
 * accepts.
 */
type Content = Parameters<typeof webPage>[1];

/** What only the web site tells, by path. */
const pages: Record<string, [title: string, content: Content]> = {
  faq: [
    'Domande frequenti',
    html`
      <h2>Quando arriva il mio ordine?</h2>
      <p>Nei giorni indicati nel riepilogo. Ti scriviamo quando il pacco parte, con il link per seguirlo.</p>
      <h2>Posso cambiare idea?</h2>
      <p>Sì, entro 14 giorni dalla consegna: apri l'ordine nel tuo profilo e scegli «Restituisci».</p>
      <h2>Come calcolate gli sconti?</h2>
      <p>Sul prezzo più basso dei 30 giorni prima della promozione.</p>`,
  ],
  'clicca-e-ritira': [
    'Clicca e Ritira',
    html`
      <ol>
        <li>Scegli i prodotti e il negozio in cui vuoi ritirarli.</li>
        <li>Paga subito, o alla cassa.</li>
        <li>Vieni quando ti scriviamo che è tutto pronto: bastano l'e-mail e un documento.</li>
      </ol>
      <p>Il ritiro in negozio è sempre gratuito.</p>`,
  ],
  'assistenza-clienti': [
    'Assistenza clienti',
    html`
      <p>Chiamaci al numero verde <a href="tel:8005550100">800 555 0100</a>, tutti i giorni dalle 9 alle 20.</p>
      <p>Tieni a portata di mano il numero dell'ordine: lo trovi nel tuo profilo.</p>`,
  ],
  'politica-delle-recensioni': [
    'Come raccogliamo le recensioni',
    html`
      <p>Un servizio indipendente scrive a chi ha comprato il prodotto. Pubblichiamo tutte le risposte, anche quelle negative.</p>`,
  ],
  booknow: [
    'Prenota una visita in negozio',
    html`
      <label>Quando vieni?
        <select><option>Domani mattina</option><option>Domani pomeriggio</option></select>
      </label>
      <button onclick="this.outerHTML = 'Ti aspettiamo!'">Prenota</button>`,
  ],
};

/** The retailer's web site, to which texts and records of the shop link. Most of it is in the app too. */
export const webSite = new Hono().get('/:path{(?!_ui/).+}', context => {
  // May contain slashes, because the pattern ends in `.+`: `/online/my-account/orders` gives
  // `my-account/orders`.
  const path = context.req.param('path');
  // The `html` tag escapes the path, which comes from the address; a plain template string would
  // insert it as markup. For `search/condizionatori` the link is `/#online/search/condizionatori`,
  // and `_top` opens it in the whole window if the page stands in a frame.
  const inApp = html`
    <p>Questa pagina del sito c'è anche nell'app.</p>
    <p><a href="/#online/${path}" target="_top">Apri nell'app</a></p>`;
  // An inherited name such as `constructor` has to count as unknown: a plain lookup would find a
  // function, and taking that apart as a pair throws.
  const [title, content] = Object.hasOwn(pages, path) ? pages[path]! : ['Zelvaro', inApp];
  return context.html(webPage(title, content));
});
