/*
 * Loads the reviews of a product and shows the overall score, the score by aspect and a card per
 * review. Loading starts in the constructor and ends in a render whether it worked or not; a flag
 * then decides between the screen and a retry button. The templates at the top hold no state and
 * get elements and callbacks from the page. Stars and cards are subviews whose elements are placed
 * into them.
 */
import { html, type TemplateResult } from 'lit-html';
import { when } from 'lit-html/directives/when.js';
import { __, ask, type BaseView, context } from '#framework';
import {
  AccessibilityAriaLabelsValuesEnum,
  AppRateView,
  coverApp,
  createRetry,
  openPage,
} from '#shell';
import { type RevooFacet, RevooReviews } from '../../catalogue/models/RevooReviews';
import { ProductDetailPage, type ProductDetailPageOptions } from './ProductDetailPage';
import { ReviewsPolicyInfoModalPage } from './ReviewsPolicyInfoModalPage';
import { SingleReviewView, spokenScore } from './SingleReviewView';
import './ReviewsPage.css';

interface ReviewsScreen {
  title: string;
  /** Missing when nobody has rated the product. */
  summary?: RevooFacet;
  stars: HTMLElement;
  cards: HTMLElement[];
  onExplain(): void;
  onMore(): void;
}

/**
 * Cards are listed with or without a summary, since single reviews may exist where no overall
 * rating does.
 */
const reviewsScreen = (screen: ReviewsScreen) => html`
  ${when(screen.summary, () => html`<h2>${__('Recensioni')} ${screen.title}</h2>`)}
  ${screen.summary ? ratingSummary(screen, screen.summary) : noReviews()} ${screen.cards}
  ${when(
    screen.summary,
    () => html`<button class="more" @click=${screen.onMore}>${__('Altre recensioni qui')}</button>`,
  )}`;

const noReviews = () => html`
  <p class="empty">
    ${__('Siamo spiacenti. Per questo prodotto non sono presenti recensioni.')}
  </p>`;

const ratingSummary = ({ stars, onExplain }: ReviewsScreen, summary: RevooFacet) => {
  const { rating, product } = summary.get('rating');
  // Whole ratings get one decimal and others two: 4 gives "4.0", 4.333 gives "4.33".
  return html`
    <div class="summary">
      <b>${spokenScore(rating.toFixed(Number.isInteger(rating) ? 1 : 2))}</b>
      <p>${stars} ${product.count} ${__('recensioni')}</p>
      <button class="tool-button" aria-label=${AccessibilityAriaLabelsValuesEnum.REVIEW_POLICY} @click=${onExplain}>
        <i class="icon-info"></i>
      </button>
    </div>
    <dl>
      ${product.attributes?.map(aspect => aspectRow(aspect.name, aspect.rating))}
    </dl>`;
};

/**
 * One point is a fifth of the scale: 0.5 fills 10% of the bar, and 5 fills it.
 */
const aspectRow = (name: string, rating: number) => html`
  <div>
    <dt>${name}</dt>
    <dd>${rating}</dd>
    <span class="scale"><span style="width: ${20 * rating}%"></span></span>
  </div>`;

/** What buyers say about the product. */
export class ReviewsPage extends ProductDetailPage {
  /**
   * Field initialisers run right after super returns, so the model is set here and the collection
   * exists before the constructor starts the fetch.
   */
  private reviews = new RevooReviews([], { productId: this.model.get('code') });
  private stars = new AppRateView();
  private cards: SingleReviewView[] = [];
  private isLoaded = false;

  constructor(options: ProductDetailPageOptions) {
    super(options, __('Recensioni'));
    this.addSubView('rateView', this.stars);
    this.stars.el.ariaHidden = 'true';
    this.debounce('onClickReviewsPolicy');
    this.debounce('onClickOtherReviews');
    this.fetchRevooReviews();
  }

  addClass() {
    return 'reviews-page';
  }

  /**
   * Also serves as the action of the retry button. Anything thrown in the try block, be it the
   * request or the building of a card, leads to that button.
   */
  async fetchRevooReviews() {
    const { reviews, stars } = this;
    try {
      await coverApp(ask(options => reviews.fetch({ network: 'revooReviews', ...options })));
      // Without facets the stars are updated with undefined.
      stars.update(reviews.facets?.get('rating').rating.toFixed(1));
      this.cards = reviews.map(model => new SingleReviewView({ model }));
      for (const card of this.cards) this.addSubView(card.cid, card.render());
      this.removeSubView('retry');
      // Set last, so a failure halfway leaves the page on the retry button.
      this.isLoaded = true;
    } catch {
      // Replaced rather than added, because a second failure finds the previous button still
      // there.
      this.replaceSubView('retry', createRetry(() => this.fetchRevooReviews()).render());
    }
    this.render();
  }

  onClickReviewsPolicy() {
    const { reviews, state, isTablet } = this;
    const options = { reviews, swipeBack: !isTablet, animated: true };
    openPage(place => new ReviewsPolicyInfoModalPage({ ...place, ...options }), { state });
  }

  onClickOtherReviews() {
    context.page.openUrl(this.reviews.redirectReviewsUrl);
  }

  protected getContent(): TemplateResult {
    // Until the first answer there is no retry view either, and the content is empty.
    if (!this.isLoaded) return html`${this.getSubView<BaseView>('retry')?.el}`;
    return reviewsScreen({
      title: this.model.get('title'),
      summary: this.reviews.facets,
      stars: this.stars.el,
      cards: this.cards.map(({ el }) => el),
      // The arrow looks the method up at the tap, so it finds whatever the page holds under that
      // name by then.
      onExplain: () => this.onClickReviewsPolicy(),
      onMore: () => this.onClickOtherReviews(),
    });
  }
}
