/*
 * Holds the Italian texts of the consent banner and of the page of preferences, in the shape that
 * the consent service hands out. That service imports them only when one of the two is asked for.
 * They are texts and initial marks alone: what the shopper chose is kept in the service's storage.
 */
import type { BannerData, ConsentGroup, PreferenceCenterData } from './consentService';

/**
 * The notice breaks off at "Leggi la nostra" because the link's text, "Cookie Policy", ends the
 * sentence.
 */
export const bannerData: BannerData = {
  AlertNoticeText:
    "Con il tuo consenso usiamo cookie e strumenti simili per capire come usi l'app e per mostrarti offerte che ti interessano. Se chiudi questo avviso non cambia nulla: oltre a quelli necessari restano attivi solo quelli che hai già accettato. Leggi la nostra",
  BannerLinkText: 'Cookie Policy',
  AlertMoreInfoText: 'Personalizza',
  AlertAllowCookiesText: 'Accetta tutti',
  OptanonLogo: 'assets/img/onboarding/logo.svg',
};

/**
 * Only the first group is neither "active" nor "inactive", which leaves the shopper no choice; it
 * matches C0001, which the service grants by default.
 */
export const preferenceCenterData: PreferenceCenterData = {
  MainText: 'Le tue preferenze',
  MainInfoText:
    'Scegli quali informazioni possiamo raccogliere mentre usi l’app. Puoi cambiare idea quando vuoi, dal tuo profilo.',
  AboutText: 'Come usiamo i cookie',
  AlwaysActiveText: 'Sempre attivi',
  PreferenceCenterConfirmText: 'Conferma le mie scelte',
  ConfirmText: 'Accetta tutti',
  Groups: [
    describeGroup(
      1,
      'always',
      'Cookie necessari',
      'Fanno funzionare l’app: l’accesso, il carrello e il pagamento.',
    ),
    describeGroup(
      2,
      'inactive',
      'Cookie di prestazione',
      'Ci dicono quali pagine sono più visitate e dove qualcosa non va.',
    ),
    describeGroup(
      3,
      'inactive',
      'Cookie funzionali',
      'Ricordano le tue scelte, come il negozio preferito.',
    ),
    describeGroup(
      4,
      'inactive',
      'Cookie pubblicitari',
      'Permettono di mostrarti pubblicità e messaggi adatti a te, qui e altrove.',
    ),
    describeGroup(
      5,
      'inactive',
      'Cookie dei social network',
      'Ti permettono di condividere i prodotti con i tuoi amici.',
    ),
  ],
};

function describeGroup(
  number: number,
  Status: string,
  GroupName: string,
  GroupDescription: string,
): ConsentGroup {
  // The zeros are fixed, so 4 gives "C0004", but a number of two digits would give an id that is
  // too long.
  return {
    CustomGroupId: `C000${number}`,
    GroupId: String(number),
    Status,
    GroupName,
    GroupDescription,
  };
}
