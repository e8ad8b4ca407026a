/*
 * Answers each request with the same JSON object of Italian consent texts, which is put together
 * once, when the module loads. The texts contain `<b>` and `<br>` markup, so whoever shows them
 * has to render them as HTML.
 */
import { Hono } from 'hono';

/**
 * Continues a sentence that begins with `Vorrei`, so it starts with an infinitive and has neither
 * markup nor a full stop: the texts put it in bold or add the channel, as in `per fax`, and close
 * the sentence themselves.
 */
const offers = 'ricevere offerte, sconti e inviti di Zelvaro';

/** The texts beside the consents, by screen and consent. */
const texts = {
  registrationPrivacy:
    `Vorrei <b>${offers}</b> per e-mail, telefono e posta, e partecipare a ricerche di mercato. ` +
    'Posso cambiare idea in ogni momento.',
  registrationProfilation:
    'Vorrei <b>proposte scelte per me</b>: Zelvaro può tenere conto dei miei acquisti e di ciò che ' +
    'guardo.',
  registrationCessionThirdPart:
    'Zelvaro può comunicare i miei dati ai suoi <b>partner</b>, che mi scriveranno delle loro offerte.',

  myAccountPrivacy:
    'Scegli come possiamo contattarti e quali dati possiamo usare.<br>Le comunicazioni sui tuoi ' +
    'ordini arrivano sempre.',
  myaccountComunicationEmail: `Vorrei ${offers} <b>per e-mail</b>.`,
  myaccountComunicationAutoOperator: `Vorrei ${offers} con <b>chiamate automatiche</b>.`,
  myaccountComunicationHumanOperator: `Vorrei ${offers} <b>al telefono</b>, da un operatore.`,
  myaccountComunicationFax: `Vorrei ${offers} <b>per fax</b>.`,
  myaccountTraditionalMail: `Vorrei ${offers} <b>per posta</b>.`,
  myaccountComunicationSmsMms: `Vorrei ${offers} <b>per SMS e MMS</b>.`,
  myaccountProfilation: 'Zelvaro può usare i miei acquisti per <b>proposte scelte per me</b>.',
  myaccountCessionThirdPart: 'Zelvaro può comunicare i miei dati ai suoi <b>partner</b>.',
};

/**
 * The keys go out exactly as they are spelt above, capitals included, so renaming one changes what
 * clients receive.
 */
export const privacyMessage = new Hono().get('/', context => context.json(texts));
