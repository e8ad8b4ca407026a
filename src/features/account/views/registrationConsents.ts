import { html, render } from 'lit-html';
import { __, context } from '#framework';
import { richText } from '#shell';
import { createConsent } from './createConsent';
import './registrationConsents.css';

type Consent = ReturnType<typeof createRegistrationConsent>;

/** One of the consents of a new customer, for which a form may have a name of its own. */
export function createRegistrationConsent<Name extends string>(
  wording: 'flagPrivacy' | 'flagProfilation' | 'flagCessionThirdPart',
  name: Name,
) {
  return { ...createConsent(name, 'enabled', 'disabled'), wording };
}

/** What a new customer may allow, below the way to what the retailer does with personal data. */
export const registrationConsents = (consents: Consent[], onPrivacy: () => void) => html`
  <p>
    ${__('Letta e compresa')} ${__("l'")}<button type="button" class="link" @click=${onPrivacy}
      >${__('informativa')}</button>
  </p>
  ${consents.map(
    ({ text, view }) => html`
      <div class="registration-consent">${text} ${view.render().el}</div>`,
  )}`;

/** Shows them in the retailer's current words, or in those that came with the app. */
export function writeConsents(consents: Consent[]) {
  for (const { text, wording } of consents) {
    const words = context.privacyLabels?.getLabelByField(wording, 'registration');
    render(richText(words || __(wording)), text);
  }
}
