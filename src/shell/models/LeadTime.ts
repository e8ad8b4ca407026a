import { AppModel } from '#framework';

/** Explains the delivery dates. */
export class LeadTime extends AppModel<{ message?: string }> {
  url() {
    return `${this.composeBaseURL()}/leadtime/`;
  }

  /** Reads the text for a place of the app, "PDPCART" or "CHECKOUT": markup, or nothing. */
  getPopUpPageContent({ origin }: { origin: string }, callback: (message?: string) => void) {
    const answer = () => callback(this.get('message'));
    this.fetch({ url: this.url() + origin, success: answer, error: answer });
  }
}
