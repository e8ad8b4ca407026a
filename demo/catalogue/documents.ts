/*
 * Answers a product's code and a document's name with a PDF. The name picks a writer, the writer
 * turns the product into lines, and writePdf sets these on a page. Nothing is stored: each request
 * writes the document anew.
 */
import { Hono } from 'hono';
import { findProduct } from './assortment/catalogue.ts';
import type { Product } from './assortment/product.ts';
import { type Line, writePdf } from './pdf.ts';

/**
 * The keys are the last part of the address, so a new entry is at once a new document.
 */
const writers: Record<string, (product: Product) => Line[]> = {
  'scheda.pdf': product => [
    heading('Scheda informativa del prodotto'),
    ...introduce(product),
    ...product.features.map(({ label, text }) => ({ text: `${label}: ${text}` })),
  ],

  'manuale.pdf': product => [
    heading("Manuale d'uso"),
    ...introduce(product),
    {
      text: `1. Togli il prodotto dall'imballo e controlla che ci sia tutto: ${listBox(product)}.`,
    },
    { text: '2. Leggi le avvertenze prima di collegarlo alla corrente.' },
    { text: '3. Conserva lo scontrino: la garanzia vale due anni.' },
  ],

  'etichetta.pdf': product => [
    heading('Etichetta energetica'),
    ...introduce(product),
    ...product.features
      .filter(({ name }) => name === 'classeEnergetica')
      .map(({ text }) => ({ text: `Classe ${text}`, size: 40, isBold: true })),
  ],
};

/**
 * Defined below the table that uses it, which works because the writers run only on a request.
 */
const heading = (text: string) => ({ text, size: 20, isBold: true });

function introduce({ title, code, ean }: Product): Line[] {
  // The empty line still moves the next one down, by 11 * 1.6 = 17.6 points.
  return [{ text: title, size: 14 }, { text: `Codice ${code}, EAN ${ean}` }, { text: '' }];
}

function listBox({ kind }: Product) {
  // A kind without a box list yields "prodotto".
  return (kind.box ?? ['Prodotto']).join(', ').toLowerCase();
}

/** The papers of a product. */
export const documents = new Hono().get('/:code/:name', context => {
  const { code, name } = context.req.param();
  const product = findProduct(code);
  const write = writers[name];
  if (!product || !write) return context.notFound();
  return context.body(writePdf(write(product)), 200, { 'Content-Type': 'application/pdf' });
});
