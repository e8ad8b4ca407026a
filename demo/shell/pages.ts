/*
 * Answers from two tables in memory: CMS pages as JSON with a title and an HTML text, and the SVG
 * pictures that such texts embed. The folder's `index.ts` mounts the two routers at different
 * addresses, the pictures under `/online/_ui/pages`, so an `img` in a text and a file name in the
 * second table have to agree. The texts are filled in once, when the module loads. What has no
 * entry gets a 404, with a typed error for a page and a plain one for a picture.
 */
import { Hono } from 'hono';
import { fail } from '../errors.ts';

/**
 * Sent as JSON just as it is, so a field added here also reaches the clients.
 */
interface Page {
  /**
   * Plain text, apart from the HTML. It may differ from the heading inside: `Reso e diritto di
   * recesso` goes with a text headed `Hai cambiato idea?`.
   */
  title: string;
  /**
   * An HTML fragment, without `html` or `body` around it. Its links take several forms:
   * `/online/pages/resoritiro` with the prefix of the web site, `/faq` without it, `tel:` and
   * `mailto:`, and `data-navigate` beside an `href` of `#`. Whoever shows the text has to handle
   * each of them.
   */
  text: string;
}

/**
 * The texts that use it add the full stop themselves. It has to stay above them: a template string
 * reads its values at once, and reading a `const` before its declaration throws.
 */
const sellerAddress = 'Zelvaro S.p.A., via della Tecnica 12, 20100 Milano';

/**
 * Three keys share this text, `infoprivacy` and its Android and iOS variants, so an edit changes
 * all three pages. The link to the cookies has its target in `data-navigate`, not in `href`: the
 * end of `in-app/utilizzocookies` is the key of another page below.
 */
const privacyNotice = `
  <h1>Informativa sulla privacy</h1>
  <p>Questa informativa spiega quali dati raccoglie l'app, perché e per quanto tempo.</p>
  <h2>1 - Titolare del trattamento</h2>
  <p>${sellerAddress}. Per ogni domanda scrivi a
    <a href="mailto:privacy@zelvaro.example">privacy@zelvaro.example</a>.</p>
  <h2>2 - Dati raccolti</h2>
  <table>
    <tr><th>Dato</th><th>A cosa serve</th><th>Per quanto</th></tr>
    <tr><td>Nome, indirizzo, e-mail</td><td>Consegna degli ordini</td><td>10 anni</td></tr>
    <tr><td>Acquisti e ricerche</td><td>Consigli su misura, se acconsenti</td><td>12 mesi</td></tr>
    <tr><td>Posizione</td><td>Trovare il negozio più vicino</td><td>Non viene conservata</td></tr>
  </table>
  <h2>3 - Diritti dell'interessato</h2>
  <p>Puoi chiedere in ogni momento di vedere, correggere o cancellare i tuoi dati.
    Leggi anche come usiamo i <a data-navigate="in-app/utilizzocookies" href="#">cookie</a>.</p>`;

/**
 * Shared by the two keys that begin with `zc_`. Unlike the notice above, it has no key without a
 * platform, so `zc_infoprivacy` gets a 404.
 */
const cardPrivacyNotice = `
  <h1>Informativa Zelvaro Club</h1>
  <p>Con la carta raccogliamo l'elenco dei tuoi acquisti, per calcolare i punti e i premi.</p>
  <ul>
    <li>I punti valgono fino al 31 gennaio dell'anno seguente.</li>
    <li>Senza il tuo consenso non ricevi offerte, ma i punti restano tuoi.</li>
  </ul>
  <p>Il titolare è ${sellerAddress}.</p>`;

/** By their keys. */
const pages: Record<string, Page> = {
  condizionigeneralivendita: {
    title: 'Condizioni generali di vendita',
    text: `
      <h1>Condizioni generali di vendita</h1>
      <p>Queste condizioni valgono per ogni acquisto fatto nell'app o sul sito.</p>
      <h2>1. Il contratto</h2>
      <p>Il contratto è concluso quando ricevi la conferma dell'ordine via e-mail. Il venditore è
        ${sellerAddress}.</p>
      <h2>2. Prezzi</h2>
      <p>I prezzi sono in euro, IVA inclusa. Le spese di spedizione sono indicate nel carrello
        prima del pagamento.</p>
      <h2>3. Consegna</h2>
      <ol>
        <li>A casa, nella data indicata nel riepilogo dell'ordine.</li>
        <li>In negozio: attendi l'e-mail che conferma il ritiro.</li>
      </ol>
      <h2>4. Recesso</h2>
      <p>Hai 14 giorni per ripensarci. Ecco <a href="/online/pages/resoritiro">come fare un reso</a>.</p>`,
  },

  infoprivacy: { title: 'Informazioni sulla privacy', text: privacyNotice },
  infoprivacyandroid: { title: 'Informazioni sulla privacy', text: privacyNotice },
  infoprivacyios: { title: 'Informazioni sulla privacy', text: privacyNotice },
  zc_infoprivacyandroid: { title: 'Informazioni sulla privacy', text: cardPrivacyNotice },
  zc_infoprivacyios: { title: 'Informazioni sulla privacy', text: cardPrivacyNotice },

  infoprivacyassistenzaclienti: {
    title: 'Privacy policy assistenza clienti',
    text: `
      <h1>Assistenza clienti</h1>
      <p>Quando ci scrivi in chat o ci chiami, conserviamo la conversazione per 24 mesi: così chi ti
        risponde conosce già la tua richiesta.</p>
      <p>Non chiediamo mai la password né i dati della carta di pagamento.</p>`,
  },

  utilizzocookies: {
    title: 'Utilizzo Cookies',
    text: `
      <h1>I cookie nella nostra app</h1>
      <p>I cookie sono piccoli file che ricordano le tue scelte.</p>
      <ul>
        <li><strong>Necessari:</strong> tengono insieme il carrello e il tuo accesso.</li>
        <li><strong>Statistici:</strong> ci dicono quali pagine funzionano meglio.</li>
        <li><strong>Pubblicitari:</strong> mostrano offerte vicine ai tuoi interessi.</li>
      </ul>
      <p>Solo i primi sono sempre attivi. Per gli altri decidi tu.</p>
      <button class="manage-cookie-cta">Personalizza i cookie</button>`,
  },

  modalitapagamento: {
    title: 'Modalità di pagamento',
    text: `
      <img src="/online/_ui/pages/payment.svg" alt="Una carta di pagamento">
      <h1>Paga come preferisci</h1>
      <ul>
        <li>Carta di credito, di debito o prepagata</li>
        <li>PayPal, anche in 3 rate</li>
        <li>Apple Pay su iPhone e iPad</li>
        <li>Alla cassa, se ritiri in negozio</li>
      </ul>
      <p>L'importo viene addebitato solo quando l'ordine è pronto per la spedizione.</p>`,
  },

  resoritiro: {
    title: 'Reso e diritto di recesso',
    text: `
      <img src="online/_ui/pages/return.svg" alt="Un pacco che torna indietro">
      <h1>Hai cambiato idea?</h1>
      <p>Puoi restituire un prodotto entro <strong>14 giorni</strong> dalla consegna, senza
        spiegazioni.</p>
      <ol>
        <li>Apri l'ordine nel tuo profilo e scegli «Reso».</li>
        <li>Metti il prodotto nella sua confezione, con tutti gli accessori.</li>
        <li>Consegna il pacco al corriere o portalo in negozio.</li>
      </ol>
      <p>Il rimborso arriva entro 14 giorni con lo stesso mezzo di pagamento.</p>
      <p><a class="button" href="/online/my-account/orders">Vai ai tuoi ordini</a></p>
      <p>Ti serve aiuto? <a href="tel:8005550100">Chiamaci</a> o leggi le
        <a href="/faq">domande frequenti</a>.</p>`,
  },

  garanzialegaleconformita: {
    title: 'Garanzia legale di conformità',
    text: `
      <h1>Due anni di garanzia</h1>
      <p>Se un prodotto ha un difetto, lo ripariamo o lo sostituiamo gratis per due anni dalla
        consegna. Conserva lo scontrino o la fattura: la trovi anche nell'app, tra i tuoi ordini.</p>
      <p>La garanzia non copre i danni causati da cadute o da un uso improprio.</p>`,
  },

  'informative-fgas': {
    title: "Dichiarazione di impegno dell'acquirente",
    text: `
      <h1>Gas fluorurati</h1>
      <p>Questo condizionatore contiene gas fluorurati a effetto serra. Con l'acquisto ti impegni a
        farlo installare da un'impresa certificata e a conservarne la dichiarazione.</p>`,
  },

  estate: {
    title: 'Estate Zelvaro',
    text: `
      <h1>L'estate è più fresca</h1>
      <p>Ventilatori, condizionatori portatili e frigoriferi da spiaggia: fino al 31 agosto la
        consegna al piano è gratuita.</p>
      <p><a class="button" href="/online/search/condizionatori">Scopri i prodotti</a></p>`,
  },
};

/** What the retailer writes in the CMS. */
export const cmsPages = new Hono().get('/:key', context => {
  // Links such as "in-app/estate" ask for "/estate".
  const key = context.req.param('key').replace(/^\//, '');
  // Counts only the entries written above. A plain lookup of `constructor` or `toString` would
  // find what objects inherit, and answer with something that is no page.
  if (Object.hasOwn(pages, key)) return context.json(pages[key]);
  // Names the key without its leading slash: a request for `%2Fnothing` reads `There is no page
  // nothing`.
  return fail(context, 404, 'UnknownIdentifierError', `There is no page ${key}`);
});

/**
 * Holds just the shapes, by file name; `pagePictures` adds the `svg` element and the background.
 * Coordinates therefore refer to a canvas of 640 by 280: the card starts at 190 and is 260 wide,
 * so it ends at 450 and leaves 190 on the right as well. Later shapes cover earlier ones, which is
 * why the card comes before its stripe.
 */
const drawings: Record<string, string> = {
  'payment.svg': `
    <rect x="190" y="60" width="260" height="160" rx="16" fill="#4391ff"/>
    <rect x="190" y="92" width="260" height="30" fill="#2b2630"/>
    <rect x="214" y="180" width="120" height="12" rx="6" fill="#fff" opacity=".8"/>
    <rect x="384" y="156" width="42" height="32" rx="6" fill="#ffcf5c"/>`,
  'return.svg': `
    <path d="M250 130l70-34 70 34v78l-70 34-70-34z" fill="#ee997b"/>
    <path d="M250 130l70 34 70-34M320 164v78" fill="none" stroke="#b85a00" stroke-width="4"/>
    <path d="M440 190c30-90-40-140-120-140-60 0-100 24-122 62m-4-36l2 40 40-6" fill="none"
      stroke="#f79433" stroke-width="10" stroke-linecap="round" stroke-linejoin="round"/>`,
};

/** The pictures of these pages, on the host of static content. */
export const pagePictures = new Hono().get('/:name', context => {
  // The extension is part of the name: `payment.svg` is found, `payment` is not.
  const drawing = drawings[context.req.param('name')];
  // Without this, the template below would write the word `undefined` into an otherwise empty
  // picture and send it with status 200.
  if (!drawing) return context.notFound();
  const picture = `
    <svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 640 280">
      <rect width="640" height="280" fill="#f2f1f4"/>${drawing}
    </svg>`;
  // The template starts with a line break and spaces, which `trim` removes so that the answer
  // begins with `<svg`. The content type is needed too: browsers don't draw SVG in an `img` when
  // it arrives as plain text.
  return context.body(picture.trim(), 200, { 'Content-Type': 'image/svg+xml' });
});
