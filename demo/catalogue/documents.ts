import { Hono } from 'hono';
import { getPicturePath } from './assortment/baseRecord.ts';
import { findProduct } from './assortment/catalogue.ts';
import type { Product } from './assortment/product.ts';

const writers: Record<string, (product: Product) => string> = {
  scheda: product => `
    <h1>Scheda informativa del prodotto</h1>
    ${introduce(product)}
    <table>
      ${product.features.map(({ label, text }) => `<tr><th>${label}</th><td>${text}</td></tr>`).join('')}
    </table>`,

  manuale: product => `
    <h1>Manuale d'uso</h1>
    ${introduce(product)}
    <ol>
      <li>Togli il prodotto dall'imballo e controlla che ci sia tutto:
        ${(product.kind.box ?? ['Prodotto']).join(', ').toLowerCase()}.</li>
      <li>Leggi le avvertenze prima di collegarlo alla corrente.</li>
      <li>Conserva lo scontrino: la garanzia vale due anni.</li>
    </ol>`,
};

function introduce(product: Product) {
  return `
    <img src="${getPicturePath(product)}" alt="" width="200">
    <h2>${product.title}</h2>
    <p>Codice ${product.code}, EAN ${product.ean}</p>`;
}

/** The papers of a product, which open in a browser. */
export const documents = new Hono().get('/:code/:name', context => {
  const { code, name } = context.req.param();
  const product = findProduct(code);
  const write = writers[name];
  if (!product || !write) return context.notFound();
  return context.html(
    `
    <!doctype html>
    <html lang="it">
      <meta name="viewport" content="width=device-width">
      <title>${product.title}</title>
      <style>
        body { max-width: 640px; margin: auto; padding: 16px; font: 16px/1.4 sans-serif }
        th, td { padding: 8px; border-bottom: 1px solid #e6e4ea; text-align: left }
      </style>
      ${write(product)}
    </html>`.trim(),
  );
});
