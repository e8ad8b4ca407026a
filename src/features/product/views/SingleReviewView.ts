/*
 * Turns one review into a card with stars, score, buyer, text and dates. The score is read once
 * when the view is built and feeds both the drawn stars and the number beside them; the other
 * facts are read at each render. Parts whose value is missing are left out of the card.
 */
import { isValid, parseISO } from 'date-fns';
import { html } from 'lit-html';
import { when } from 'lit-html/directives/when.js';
import { __, AppView } from '#framework';
import { AppRateView } from '#shell';
import type { RevooReview } from '../../catalogue/models/RevooReviews';
import './SingleReviewView.css';

interface ReviewCard {
  stars: HTMLElement;
  score: string;
  name?: string;
  place?: string;
  text?: string;
  purchaseDate?: string;
  publishDate?: string;
}

const reviewCard = (review: ReviewCard) => html`
  <p class="score">${review.stars} <b>${spokenScore(review.score)}</b></p>
  ${when(review.name, () => html`<b>${review.name}</b>`)} <span>${review.place}</span>
  ${when(review.text, () => html`<p class="text">${review.text}</p>`)}
  <p class="dates">
    ${when(
      review.purchaseDate,
      () => html`${__('Acquisto verificato il')} ${review.purchaseDate}<br>`,
    )}
    ${when(review.publishDate, () => html`${__('Pubblicata il')} ${review.publishDate}`)}
  </p>`;

/** A number of stars: screen readers pass over the drawn ones. */
export const spokenScore = (score: string) => html`
  <span class="visually-hidden">${__('Voto')}</span> ${score}`;

/** What a buyer thinks of a product. */
export class SingleReviewView extends AppView<RevooReview> {
  declare model: RevooReview;

  /**
   * The first product of the review is the one shown; without it the text is missing and the score
   * falls to 0, written "0.0".
   */
  private opinion = this.model.get('products')[0];
  private rate = this.opinion?.rating?.rating ?? 0;
  private stars = new AppRateView({ rate: this.rate });

  constructor(options: { model: RevooReview }) {
    super(options);
    // The drawn stars are hidden from screen readers, which get the score as text from
    // spokenScore.
    this.stars.el.ariaHidden = 'true';
    this.addSubView('rateView', this.stars.render());
  }

  addClass() {
    return 'single-review';
  }

  onRender() {
    const { customer, last_updated_date, aux } = this.model.attributes;
    const card = reviewCard({
      stars: this.stars.el,
      score: this.rate.toFixed(1),
      name: customer?.display_name,
      place: customer?.display_location,
      text: this.opinion?.review,
      purchaseDate: writeLongDate(aux?.find(({ key }) => key === 'purchasedate')?.value),
      publishDate: writeLongDate(last_updated_date),
    });
    this.renderTemplate(card);
  }
}

/**
 * Shared by all cards. The two-digit day is what gives "05" instead of "5".
 */
const longDate = new Intl.DateTimeFormat('it', { day: '2-digit', month: 'long', year: 'numeric' });

/** "2021-03-05" gives "05 marzo 2021", and what is no date gives nothing. */
function writeLongDate(text = '') {
  // parseISO reads a bare date as local midnight, so the day doesn't shift when it is formatted in
  // local time. The check has to come first, because format throws on an invalid date; a missing
  // text becomes an empty one and ends there too.
  const date = parseISO(text);
  return isValid(date) ? longDate.format(date) : undefined;
}
