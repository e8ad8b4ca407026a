/*
 * Shows a StaticPage inside a StackView, from a collection whose single record is made here.
 * Record and page find each other by the key 'resoritiro', so the two must stay equal. The
 * collection goes into the shared context before the StackView creates its page.
 */
import { context } from '#framework';
import { StaticPages } from '../shell/models/StaticPages';
import { StaticPage } from '../shell/views/pages/StaticPage';
import type { Example } from './Example';
import { StackView } from './StackView';

const text = `
  <h1>Hai cambiato idea?</h1>
  <img src="online/_ui/pages/return.svg" alt="Un pacco che torna indietro">
  <p>Puoi restituire un prodotto entro <strong>14 giorni</strong> dalla consegna.</p>
  <ul><li>Conserva la confezione.</li><li>Scegli un corriere o un negozio.</li></ul>
  <p>Leggi le <a href="/faq">domande frequenti</a> e le
    <a href="#" data-navigate="pages/condizionigeneralivendita">condizioni di vendita</a>.</p>
  <p><a class="button" href="online/my-account/orders">Vai ai tuoi ordini</a></p>
  <button class="manage-cookie-cta">Personalizza i cookie</button>`;

export const staticPageExample: Example = {
  title: 'StaticPage',
  create() {
    const staticPages = new StaticPages([{ key: 'resoritiro', title: 'Reso e recesso', text }]);
    // Replaces `context.collections` as a whole: whatever other collections it held are gone from
    // the context afterwards.
    Object.assign(context, { collections: { staticPages } });
    return new StackView(
      state => new StaticPage({ state, key: 'resoritiro', animated: false, swipeBack: false }),
    );
  },
};
