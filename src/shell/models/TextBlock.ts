import { AppModel } from '#framework';

/** A text that the retailer keeps on the commerce server. */
export class TextBlock extends AppModel<{ text?: string }> {
  url() {
    return `${this.composeBaseURL()}/textDataBlock/`;
  }

  /** Reads the text of an endpoint, such as "priorPriceCalculation": markup, or nothing. */
  getPopUpPageContent({ endpoint }: { endpoint: string }, callback: (text?: string) => void) {
    const answer = () => callback(this.get('text'));
    this.fetch({ url: this.url() + endpoint, success: answer, error: answer });
  }
}
