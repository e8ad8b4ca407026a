import { Hono } from 'hono';

/** Explains the reference prices. */
export const priceCalculation = `
  <div class="panel-modal__title">Come calcoliamo i prezzi</div>
  <p><strong>Prezzo precedente:</strong> il prezzo barrato è il più basso che abbiamo praticato nei
    30 giorni prima della promozione.</p>
  <p><strong>Prezzo di listino:</strong> è quello consigliato dal produttore.</p>
  <p>La percentuale di sconto si riferisce sempre al prezzo precedente. Trovi altri dettagli nelle
    <a class="js-price-calculation-info-link" href="/online/faq">domande frequenti</a>.</p>
  <div class="panel-modal__buttons"><button>Chiudi</button></div>`;

/** Texts that the retailer keeps on the server. */
export const textDataBlock = new Hono().get('/priorPriceCalculation', context =>
  context.json({ text: priceCalculation }),
);
