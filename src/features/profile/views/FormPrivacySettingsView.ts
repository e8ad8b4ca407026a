/*
 * Shows the privacy consents with their texts, and links to the notice, the terms of sale and the
 * request for deletion. The answers come from the record, and the texts from the shared privacy
 * labels, which may load later. For that reason the texts are drawn into elements of their own,
 * apart from the buttons. When the form is read, it gives back just the answers that differ from
 * the record.
 */
import { html } from 'lit-html';
import { context, type FormViewOptions } from '#framework';
import { menuRow, openPrivacyNotice, openPrivacyRequest, openTermsOfSale, richText } from '#shell';
import { createConsent } from '../../account';
import { type Choice, choices, type Privacy } from '../models/Privacy';
import { ProfileFormView } from './ProfileFormView';
import './FormPrivacySettingsView.css';

interface PrivacyForm {
  introduction: HTMLElement;
  consents: { text: HTMLElement; choice: HTMLElement }[];
  onNotice(): void;
  onTerms(): void;
}

/**
 * The headings and links are fixed here, while the introduction and the consents come in as
 * elements that can be filled again later without drawing this template anew.
 */
const privacyForm = ({ introduction, consents, onNotice, onTerms }: PrivacyForm) => html`
  ${introduction}
  ${consents.map(({ text, choice }) => html`<div class="consent">${text} ${choice}</div>`)}
  <h2>Dati <b>Personali</b></h2>
  <p>
    Per cancellare il tuo account puoi presentare la tua richiesta attraverso l’apposito form,
    <button type="button" class="link" @click=${openPrivacyRequest}>disponibile qui</button>,
    riceverai un primo riscontro da Ufficio Privacy entro 30 giorni. Ti informiamo che a seguito
    della cancellazione di questo account, non potrai più visualizzare la vecchia cronologia ordini
    anche a seguito di nuova registrazione.
  </p>
  <p>
    Per maggiori informazioni su come esercitare i tuoi diritti consulta la sezione “8 - Diritti
    dell’interessato” della Privacy Policy,
    <button type="button" class="link" @click=${onNotice}>disponibile qui</button>.
  </p>
  <h2>Condizioni generali <b>di vendita</b></h2>
  <p>Se desideri consultare le Condizioni Generali di Vendita clicca il link qui sotto.</p>
  <ul class="menu-rows">${menuRow({ name: 'Condizioni generali di vendita', onTap: onTerms })}</ul>`;

/** Asks for each consent by itself. Triggers "form-edit" at every choice. */
export class FormPrivacySettingsView extends ProfileFormView<Privacy> {
  declare model: Privacy;

  /**
   * Exists from the start, so showTexts can write into it whether or not the form has been drawn.
   */
  private introduction = document.createElement('div');
  /**
   * The answers are the strings "true" and "false", not booleans. Both are truthy, which the tests
   * below rely on to tell a refusal from no answer.
   */
  private consents = choices.map(name => createConsent(name, 'true', 'false'));

  constructor(options: FormViewOptions<Privacy>) {
    super(options);
    for (const { name, view } of this.consents) {
      this.addSubView(name, view);
      this.listenTo(view, 'select', () => this.trigger('form-edit'));
    }
    // Draws just the texts again when the labels arrive, so choices already made stay as they are.
    this.listenTo(context.privacyLabels, 'sync', this.showTexts);
  }

  addClass() {
    return `${super.addClass()} privacy-form`;
  }

  onRender(rendered: boolean) {
    if (rendered) return;
    for (const { name, view } of this.consents) {
      const consent = this.model.get(name);
      // Silent, so that showing a saved answer doesn't count as an edit and trigger "form-edit".
      // Without a saved answer no button is selected here.
      if (consent) view.selectButton(consent, { silent: true });
    }
    const content = privacyForm({
      introduction: this.introduction,
      consents: this.consents.map(({ text, view }) => ({ text, choice: view.render().el })),
      // The state is read at the tap, not when the form is drawn.
      onNotice: () => openPrivacyNotice(this.state),
      onTerms: () => openTermsOfSale(this.state),
    });
    this.renderTemplate(content);
    this.showTexts();
  }

  /** What the shopper has decided otherwise than the server knows. */
  onAfterGetFieldsValue() {
    const decided = this.consents.map(({ name, view }) => [name, view.getValue()]);
    // An untouched consent has no value and is left out, as is one equal to the record. With
    // "true" saved and "false" chosen, the result holds that one name with "false"; with nothing
    // changed it is an empty object.
    return Object.fromEntries(
      decided.filter(([name, value]) => value && value !== this.model.get(name as Choice)),
    );
  }

  /** In the retailer's words, which may still be on their way. */
  private showTexts() {
    const { privacyLabels } = context;
    this.renderTemplate(richText(privacyLabels.get('myAccountPrivacy')), this.introduction);
    for (const { name, text } of this.consents) {
      // The labels know this one consent by another name than the record does. The spelling is
      // that of the data and must stay.
      const field =
        name === 'flagComunicationTraditionalMailFlag' ? 'flagTraditionalMailFlag' : name;
      this.renderTemplate(richText(privacyLabels.getLabelByField(field, 'myaccount')), text);
    }
  }
}
