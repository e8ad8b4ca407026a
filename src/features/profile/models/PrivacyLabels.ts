import { AppModel } from '#framework';

declare module '../../../framework/context' {
  interface Context {
    privacyLabels: PrivacyLabels;
  }
}

/** What the shopper consents to, as the retailer words it on each screen. */
export class PrivacyLabels extends AppModel<Record<string, string>> {
  url() {
    return `${this.composeBaseURL()}/privacymessage`;
  }

  params() {
    return { fields: 'FULL' };
  }

  parse(texts: object) {
    const entries = Object.entries(texts).map(([key, text]) => [key, String(text)]);
    return Object.fromEntries(entries);
  }

  /** The text beside the field of a consent, on the screen "registration" or "myaccount". */
  getLabelByField(field: string, screen: string) {
    return this.get(screen.toLowerCase() + field.replace(/flag/gi, ''));
  }
}
