/*
 * Shows the policy text that came along with the reviews, followed by a link to their landing
 * page. It makes no request itself: the text is handed over at once from the collection that the
 * opener passes in.
 */
import { __, type PageViewOptions } from '#framework';
import { InformationPage } from '#shell';
import type { RevooReviews } from '../../catalogue/models/RevooReviews';

interface ReviewsPolicyOptions extends PageViewOptions {
  reviews: RevooReviews;
}

/** Says where the reviews come from. */
export class ReviewsPolicyInfoModalPage extends InformationPage {
  private reviews: RevooReviews;

  constructor({ reviews, ...options }: ReviewsPolicyOptions) {
    super({ ...options, origin: 'PDP' }, 'Reviews Policy');
    this.reviews = reviews;
  }

  addClass() {
    return 'reviews-policy-info-modal-page';
  }

  protected loadText(callback: (text?: string) => void) {
    callback(this.reviews.reviewsTooltipMessage);
  }

  protected async readText(text: string) {
    // The inherited reading of the text comes first, and the link is appended to its result, so it
    // stands at the end.
    const content = await super.readText(text);
    const link = document.createElement('a');
    link.href = this.reviews.reviewsLandingPageUrl;
    link.textContent = __('Scopri di più');
    content.append(link);
    return content;
  }
}
