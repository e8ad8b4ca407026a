/*
 * Looks up an HTML text by the last part of the address and wraps it in JSON as `message`. An
 * origin without an entry still gets status 200, but with `{}`, because JSON leaves out undefined
 * values.
 */
import { Hono } from 'hono';

/**
 * Declared before the messages because their template strings read it as soon as the module loads.
 */
const questions = '<a class="js-delivery-info-link" href="/online/faq">domande frequenti</a>';

const messages: Record<string, string> = {
  PDPCART: `
    <p>La data di consegna è una stima: dipende dal magazzino da cui parte il prodotto e dal tuo
      indirizzo.</p>
    <p>La data precisa compare nel riepilogo dell'ordine. Leggi anche le ${questions}.</p>`,
  CHECKOUT: `
    <p>Ogni prodotto può arrivare in un giorno diverso. Ti scriviamo quando parte, con il link per
      seguire il corriere.</p>
    <p>Se nessuno è in casa, il corriere riprova il giorno lavorativo seguente. Leggi anche le
      ${questions}.</p>`,
};

/** Explains the delivery dates, at each place of the app that shows some. */
export const leadtime = new Hono().get('/:origin', context =>
  context.json({ message: messages[context.req.param('origin')] }),
);
