import { html } from 'hono/html';

/** A page of the retailer's web site, or of somebody else, which the app only opens. */
export const webPage = (title: string, content: ReturnType<typeof html>) => html`
  <!doctype html>
  <html lang="it">
    <meta name="viewport" content="width=device-width">
    <title>${title}</title>
    <style>
      body { max-width: 480px; margin: auto; padding: 24px; color: #2b2630; font: 16px/1.5 system-ui, sans-serif }
      select, textarea, button { display: block; box-sizing: border-box; width: 100%; min-height: 48px; margin: 16px 0; font: inherit }
      ul { padding: 0; list-style: none }
      li { padding: 12px 0; border-bottom: 1px solid #e6e4ea }
    </style>
    <h1>${title}</h1>
    ${content}
  </html>`;
