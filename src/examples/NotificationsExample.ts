/*
 * Offers the kinds of notification as buttons that publish 'notify' or 'error' on the shared
 * pubsub. The message is either a text or an object such as the television, which supplies its own
 * notification. Errors come in several shapes: a list of messages, a failed request's status, or a
 * type with a message.
 */
import { pubsub } from '#framework';
import type { Example } from './Example';
import { RootStackView } from './RootStackView';

/**
 * Has just the product methods needed here. Its get ignores the attribute asked for and answers
 * with the title.
 */
const television = {
  get: () => 'Smart TV OLED 55" 4K con telecomando vocale, quattro porte HDMI e base girevole',
  getProductImage: () =>
    `data:image/svg+xml,${encodeURIComponent(`
      <svg xmlns="http://www.w3.org/2000/svg" width="160" height="100">
        <rect width="160" height="90" rx="4" fill="steelblue"/>
        <rect x="50" y="94" width="60" height="6"/>
      </svg>`)}`,
  // Refers to television from inside a function, which is fine because it runs after the constant
  // is set. The const assertion keeps the view's name a literal type instead of a plain string.
  toNotification: () => ({
    view: 'NotificationAddToCartView' as const,
    externalModel: television,
  }),
};

/**
 * The line breaks are part of the text, so the continuation lines must stay unindented.
 */
const pickUpSteps = `1. Scegli il servizio Ritira in negozio
2. Trova il negozio più vicino a te
3. Attendi la mail della disponibilità al ritiro prima di recarti in negozio`;

/**
 * The keys become the labels of the buttons, so renaming one changes what is shown.
 */
const notices: Record<string, () => void> = {
  Conferma: () => pubsub.trigger('notify', 'I tuoi dati sono stati salvati!'),
  'Suggerimento breve': () =>
    pubsub.trigger('notify', 'Premi di nuovo per uscire', { timeout: 3500, showIcon: false }),
  'Sfondo scuro': () => pubsub.trigger('notify', 'desc_pre_order', { type: 'info' }),
  'Colore di categoria': () =>
    pubsub.trigger('notify', 'Ritira oggi e paghi <b>50 €</b> in meno', {
      allowedTags: '<b>',
      autohide: false,
      categoryId: 'C3',
    }),
  // The message sits in an errors array, unlike the timeout below, which carries a status and a
  // status text.
  Errore: () => pubsub.trigger('error', { errors: [{ message: 'Bad credentials' }] }),
  'Errore che resta': () =>
    pubsub.trigger('error', { status: 0, statusText: 'timeout' }, { autohide: false }),
  'Nuovo totale': () =>
    pubsub.trigger('error', {
      type: 'DIFFERENT_TOTAL_PRICE',
      message: 'Il totale del carrello è cambiato: controllalo prima di pagare',
    }),
  Attenzione: () =>
    pubsub.trigger(
      'notify',
      'Attenzione! Se scegli di ritirare in negozio, i servizi aggiunti verranno rimossi.',
      { view: 'NotificationAttentionView', autohide: false },
    ),
  Spiegazione: () =>
    pubsub.trigger('notify', pickUpSteps, {
      view: 'NotificationInformationView',
      autohide: false,
    }),
  Confronto: () => pubsub.trigger('notify', '', { view: 'NotificationStartNewCompareView' }),
  // The model itself is published in place of a text.
  Carrello: () => pubsub.trigger('notify', television, { clickable: true }),
  'Lista desideri': () =>
    pubsub.trigger('notify', television, { view: 'NotificationAddToWishlistView' }),
};

export const notificationsExample: Example = {
  title: 'NotificationCenterView',
  create: () => new RootStackView(notices),
};
