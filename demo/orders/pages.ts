import { Hono } from 'hono';

/** Pages of others, which the app only opens. */
export const pages = new Hono()
  .get('/services/carrier/:code', context =>
    context.html(
      writePage(
        'Corriere Veloce',
        `<p>Spedizione <b>${escapeText(context.req.param('code'))}</b></p>
        <p>Il pacco è con noi. Il giorno della consegna ti chiamiamo mezz'ora prima.</p>`,
      ),
    ),
  )
  .get('/online/ritiro/:code', context =>
    context.html(
      writePage(
        'Prenota il tuo ritiro',
        `<p>Ordine <b>${escapeText(context.req.param('code'))}</b></p>
        <label>Quando vieni?
          <select>
            <option>Domani, dalle 10 alle 12</option>
            <option>Domani, dalle 16 alle 18</option>
          </select>
        </label>
        <button onclick="this.outerHTML = 'A domani!'">Prenota</button>`,
      ),
    ),
  );

const writePage = (title: string, content: string) => `<!doctype html>
  <html lang="it">
    <meta name="viewport" content="width=device-width">
    <title>${title}</title>
    <style>
      body { max-width: 480px; margin: auto; padding: 24px; color: #2b2630; font: 16px/1.5 sans-serif }
      select, button { display: block; width: 100%; margin: 16px 0; padding: 12px; font: inherit }
    </style>
    <h1>${title}</h1>
    ${content}
  </html>`;

function escapeText(text: string) {
  return text.replace(/[^\w-]/g, '');
}
