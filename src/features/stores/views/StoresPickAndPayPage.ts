/*
 * Renders a fixed Italian text about collecting online orders in a store, under a bar with a
 * title. The two arrays feed one template that is built when the module loads, and each page
 * instance renders that same template. Nothing here depends on options or on loaded data.
 */
import { html } from 'lit-html';
import { PageView, type PageViewOptions } from '#framework';
import { createPageBar, report } from '#shell';
import cover from './images/pickAndPay.svg';
import './StoresPickAndPayPage.css';

/**
 * "as const" types each entry as a pair, which the template takes apart into title and text.
 */
const advantages = [
  ['Nessun costo di spedizione', 'Il ritiro in negozio è sempre gratuito.'],
  ['Nessuna attesa', 'Passi quando vuoi tu, senza dipendere dagli orari del corriere.'],
  ['Paghi in negozio', 'Con la carta o in contanti, quando ritiri i tuoi acquisti.'],
] as const;

/**
 * The order gives the numbers of the list. The heading in the template says "cinque", so it has to
 * change along with the number of entries.
 */
const steps = [
  'Scegli il prodotto che desideri.',
  'Scegli l’opzione “Ritira in negozio”.',
  'Indica la tua città e controlla la disponibilità nel negozio che preferisci.',
  'Ricevi un’e-mail con tutto ciò che serve per il ritiro.',
  'Vai in negozio, ritira i tuoi acquisti e paga come preferisci.',
];

const pickAndPay = html`
  <img src=${cover} alt="">
  <h1>Oltre 400 negozi al tuo servizio</h1>
  <section>
    <h2>Grazie al servizio di ritiro in negozio di Zelvaro acquistare online è ancora più semplice.</h2>
    <ul>
      ${advantages.map(([title, text]) => html`<li><b>${title}</b> ${text}</li>`)}
    </ul>
    <p>
      Scegli il ritiro in negozio: bastano pochi minuti per ritirare e pagare. Il servizio è attivo in
      oltre 400 negozi in tutta Italia, aperti il sabato e spesso anche la domenica.
    </p>
  </section>
  <section>
    <h2>Acquistare con il servizio ritiro in negozio in cinque semplici passi.</h2>
    <ol>
      ${steps.map(step => html`<li>${step}</li>`)}
    </ol>
  </section>`;

/** Explains how to buy online and collect in a store. */
export class StoresPickAndPayPage extends PageView {
  protected barColor = 'C0';
  /**
   * Field initialisers run right after super() returns, so the bar is there when the constructor
   * adds it as a sub-view.
   */
  private bar = createPageBar(this, {
    addClass: 'stores-page-navigation-bar',
    center: 'Ritira in negozio',
  });

  constructor(options: PageViewOptions) {
    super(options);
    this.addSubView('navigationBar', this.bar);
    // Counted once per opened page, since renders don't pass through here.
    report('screenView', { screenType: 'pickInStorePage', screenName: 'pick in store' });
  }

  url() {
    return 'stores';
  }

  addClass() {
    return 'stores-pick-and-pay overflow-scroll';
  }

  getNavigationBar() {
    return this.bar;
  }

  onRender() {
    this.renderTemplate(pickAndPay);
  }
}
