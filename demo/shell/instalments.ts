/*
 * Serves a browser script that writes an instalment offer into each `klarna-placement` element,
 * once when it loads and again at each `push`. The script is the source text of `library`, so that
 * function can use browser globals but nothing else from this module.
 */
import { Hono } from 'hono';

/** Plays the provider's library: fills its elements, and again when it is told to. */
const library = () => {
  const write = (element: Element) => {
    // The attribute counts cents, so dividing by 300 gives a third in euros: 30000 becomes 100,
    // shown as `100,00 €`.
    const cents = Number(element.getAttribute('data-purchase-amount'));
    const part = (cents / 300).toLocaleString('it', { style: 'currency', currency: 'EUR' });
    element.innerHTML = `
      <p style="margin: 0; padding: 12px 16px">
        <b style="padding: 2px 8px; border-radius: 6px; background: #ffb3c7; color: #17120f">Klarna.</b>
        3 rate da <b>${part}</b>, senza interessi
      </p>`;
  };
  const refresh = () => document.querySelectorAll('klarna-placement').forEach(write);
  // `push` ignores its arguments: whatever the page pushes, all placements are written anew from
  // their current attributes.
  Object.assign(window, { KlarnaOnsiteService: { push: refresh } });
  refresh();
};

export const instalments = new Hono().get('/lib.js', context =>
  context.text(`(${library})()`, 200, { 'Content-Type': 'text/javascript' }),
);
