/*
 * Explains how to ask for the deletion of an account and links to the privacy notice and the
 * request form. Nothing is deleted from here. On a smartphone the page also closes when the
 * loading screen's animation ends, but only while it is the top page.
 */
import { html } from 'lit-html';
import { __, context, PageView, type PageViewOptions } from '#framework';
import { createPageBar, openPrivacyNotice, openPrivacyRequest, report } from '#shell';
import './DeleteAccountPage.css';
import './profileForms.css';

/**
 * Stays untranslated here; it goes through __ when the page is drawn.
 */
const explanation =
  "Per cancellare il tuo account puoi presentare la tua richiesta attraverso l'apposito form, riceverai un primo riscontro da Ufficio Privacy entro 30 giorni. Ti informiamo che a seguito della cancellazione di questo account, non potrai più visualizzare la vecchia cronologia ordini anche a seguito di nuova registrazione.";

/** Says how to have the account deleted: the retailer does so on request. */
export class DeleteAccountPage extends PageView {
  protected barColor = 'C0';

  constructor(options: PageViewOptions) {
    super(options);
    this.addSubView('navigationBar', createPageBar(this, { center: __('Cancella account') }));
    // The handler is the close() below, with its check, and not the inherited one.
    if (this.isSmartphone) this.listenTo(context.loadingScreen, 'screenAnimationEnd', this.close);
    report('screenView', { screenType: 'profile', screenName: 'users/edit/delete-account' });
  }

  addClass() {
    return 'profile-page delete-account-page overflow-scroll';
  }

  onRender() {
    const content = html`
      <p>${__(explanation)}</p>
      <p>
        ${__('Per maggiori informazioni su come esercitare i tuoi diritti consulta la sezione ')}
        "${__("8 - Diritti dell'interessato")}"${__(' della Privacy Policy, ')}
        <button class="link" @click=${() => openPrivacyNotice(this.state)}
          >${__('disponibile qui')}</button>.
      </p>
      <button class="main-action" @click=${openPrivacyRequest}>${__('Accedi al form')}</button>`;
    this.renderTemplate(content);
  }

  /** The way back from the privacy notice leads here. */
  protected close() {
    // With the privacy notice on top, a call to close() does nothing, so this page is still there
    // to return to.
    if (this.viewstack.getView() === this) super.close();
  }
}
