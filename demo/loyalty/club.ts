/*
 * Delivers the texts about the loyalty club: the paragraphs as JSON for the content path, and two
 * web pages for the rules and for replacing an old card. Nothing here depends on the shopper, so
 * the answers are the same for everybody. The paragraphs link to the rules page by its path, so
 * the two must change together.
 */
import { Hono } from 'hono';
import { html } from 'hono/html';
import { commerce } from '../addresses.ts';
import { webPage } from '../webPage.ts';

/** What the retailer writes about its club, in two parts as in the CMS. */
const paragraphs = [
  `
  <h2>I vantaggi del Club</h2>
  <img src="/online/_ui/home/slide/C8A.png" alt="Prodotti per la cucina">
  <ul>
    <li><strong>1 punto per ogni euro</strong> speso in negozio, sul sito o nella app</li>
    <li>Buoni da 5 a 30 euro, quando vuoi tu</li>
    <li>Promozioni riservate, scelte per te</li>
  </ul>`,
  `
  <h2>I tuoi punti</h2>
  <p>Valgono fino al <span style="color: #b85a00">31 gennaio</span> dell'anno seguente. Leggi il
    <a href="/online/zelvaro-club">regolamento</a> o <a href="tel:8005550100">chiamaci</a>.</p>`,
];

/**
 * It has no leading slash, because the route puts one between commerce and it.
 */
const contentPath = 'catalogs/mobileAppContentCatalog/Staged/zelvaroclub';

export const club = new Hono()
  .get(`${commerce}/${contentPath}`, context => {
    // Each text is wrapped as an object with content, and the list then sits under the same key
    // twice, so a reader has to unwrap two levels. The markup travels as plain strings.
    const components = paragraphs.map(content => ({ content }));
    return context.json({ cmsParagraphComponents: { cmsParagraphComponents: components } });
  })
  .get('/online/zelvaro-club', context =>
    context.html(
      webPage(
        'Regolamento Zelvaro Club',
        html`<p>Ogni euro speso vale un punto. I punti si usano a multipli di 200, in negozio e online.</p>`,
      ),
    ),
  )
  .get('/online/my-account/zelvaro-club/request', context =>
    context.html(
      webPage(
        'Sostituisci la tua Velmora card',
        html`<p>Porta la vecchia carta in un negozio Zelvaro: i tuoi punti passano subito su quella nuova.</p>`,
      ),
    ),
  );
