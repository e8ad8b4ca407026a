import { AppModel } from '#framework';
import { findErrors } from '#shell';
import { type OwnedOptions, requireUser } from '../../account/models/requireUser';
import type { User } from '../../account/models/User';

export type Consent = 'true' | 'false';

/** What shoppers decide one by one. */
export const choices = [
  'flagComunicationEmailFlag',
  'flagComunicationAutoOperatorFlag',
  'flagComunicationHumanOperatorFlag',
  'flagComunicationFaxFlag',
  'flagComunicationTraditionalMailFlag',
  'flagComunicationSmsMmsFlag',
  'flagProfilationFlag',
  'flagCessionThirdPartFlag',
] as const;

export type Choice = (typeof choices)[number];

/** Null where the shopper has never decided. */
export type PrivacyAttributes = Record<Choice, Consent | null> & {
  flagComunicationFlag: Consent;
  /** The consent to letters by its other name: the server may know either. */
  flagTraditionalMailFlag: Consent | null;
};

const messages = {
  flagComunicationFlag: 'Il flag per le comunicazioni deve essere settato',
  flagProfilationFlag: 'Il flag per la profilazione deve essere settato',
  flagCessionThirdPartFlag: 'Il flag per la cessazione a terze parti deve essere settato',
};

/** How a shopper wants to hear from the retailer, and what may be done with the shopper's data. */
export class Privacy extends AppModel<PrivacyAttributes> {
  declare parent: User;

  preinitialize(_consents?: object, { parent }: OwnedOptions = {}) {
    this.parent = requireUser(parent, 'Privacy');
  }

  defaults() {
    const undecided = Object.fromEntries(choices.map(name => [name, null]));
    return {
      ...(undecided as Record<Choice, null>),
      flagComunicationFlag: 'false' as const,
      flagTraditionalMailFlag: null,
    };
  }

  url() {
    return this.parent.getResourceUrl('update-privacy');
  }

  params() {
    return { fields: 'FULL' };
  }

  /** The server may write a consent as a text or as a boolean. */
  parse(answer: Record<string, unknown> | null) {
    const { messages: _, ...record } = answer ?? {};
    const defaults: Record<string, unknown> = this.defaults();
    const entries = Object.entries(record).map(([name, value]) => {
      return [name, value === null ? defaults[name] : String(value)];
    });
    const consents: Partial<PrivacyAttributes> = Object.fromEntries(entries);
    const letters =
      consents.flagComunicationTraditionalMailFlag ?? consents.flagTraditionalMailFlag;
    return letters ? { ...consents, ...nameLetters(letters) } : consents;
  }

  toJSON() {
    const { flagComunicationTraditionalMailFlag: letters } = this.attributes;
    return { ...this.attributes, ...nameLetters(letters) };
  }

  /** Nothing is sent before the shopper has decided everything. */
  validate(consents: PrivacyAttributes) {
    const names = new Set([...(Object.keys(messages) as (keyof typeof messages)[]), ...choices]);
    return findErrors(
      [...names].map(name => [
        name,
        !consents[name] &&
          (messages[name as keyof typeof messages] ?? messages.flagComunicationFlag),
      ]),
    );
  }
}

function nameLetters(consent: Consent | null = null) {
  return { flagComunicationTraditionalMailFlag: consent, flagTraditionalMailFlag: consent };
}
