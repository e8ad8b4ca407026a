/*
 * Shows promotional entries as slides with a price, a picture and, if there is a period, a
 * countdown. Entries without a product are dropped once in the constructor; slides, reports and
 * impressions then share that list, so the index of a slide is also the index of its entry. The
 * first render creates the offers and with them the countdowns, then the template and the
 * carousel, and sets the clocks going last. Countdowns are told to run only while the banner is in
 * sight.
 */
import { html, nothing } from 'lit-html';
import { money } from '#framework';
import {
  AccessibilityAriaLabelsValuesEnum,
  openPriceInformation,
  report,
  richText,
  slugify,
} from '#shell';
import type { Product } from '../../catalogue/models/Product';
import type { TimelineEntry } from '../models/BannerAttributes';
import type { BannerViewOptions } from './BannerView';
import { addPicture, namePicture } from './bannerPicture';
import { CarouselBannerView } from './CarouselBannerView';
import { Countdown } from './Countdown';
import { energyLabel } from './energyLabel';
import { priceExplanation } from './priceExplanation';
import { referencePrices } from './referencePrices';
import './BannerTimelinePromoView.css';
import './offerTexts.css';

/** An entry with something to sell. */
type Entry = TimelineEntry & { product: Product };

interface Offer {
  entry: Entry;
  picture: HTMLElement;
  energyIcon?: HTMLElement;
  /** Missing once the offer is over. */
  countdown?: HTMLElement;
  onOpen(): void;
  onOpenEnergyLabel(): void;
}

interface Timeline {
  title?: string;
  /** How the crossed-out prices are calculated. */
  priceLabel?: string;
  offers: Offer[];
  onExplain(): void;
}

const timeline = ({ title, priceLabel, offers, onExplain }: Timeline) => html`
  <h1>${richText(title)}</h1>
  ${title && priceLabel ? priceExplanation(priceLabel, onExplain) : nothing}
  <div class="swiper">
    <div class="swiper-wrapper">${offers.map(slide)}</div>
    <div class="swiper-pagination"></div>
  </div>`;

const slide = ({ entry, picture, energyIcon, countdown, onOpen, onOpenEnergyLabel }: Offer) => {
  const { title, chipLabel } = entry.product.attributes;
  // Counts on a comma before the decimals: "€ 1.234,50" gives "€ 1.234" and "50", which is printed
  // small with the comma put back.
  const [whole, decimals] = money(getPrice(entry)).split(',');
  return html`
    <div class="swiper-slide">
      ${countdown}
      ${picture}
      <div class="texts">
        <button class="title" @click=${onOpen}>${title}</button>
        ${chipLabel ? html`<p class="chip">${chipLabel} <i class="icon-heart"></i></p>` : nothing}
        <p class="price">${whole}<small>,${decimals}</small></p>
        ${referencePrices(entry.product)}
      </div>
      ${energyIcon ? energyLabel(energyIcon, onOpenEnergyLabel) : nothing}
    </div>`;
};

const screenName = 'home-banner-time-line';

/** Offers that end soon, each with a clock. */
export class BannerTimelinePromoView extends CarouselBannerView {
  private entries: Entry[];
  private countdowns: Countdown[] = [];

  constructor(options: BannerViewOptions) {
    super(options);
    this.entries = (this.model.get('timeLineEntries') ?? []).filter(hasProduct);
    this.el.classList.toggle('timelinepromo-tablet', this.isTablet);
    this.debounce('onSlideTap');
    this.debounce('onEnergyLabelTap');
    this.debounce('onExplain');
  }

  addClass() {
    return 'banner-timeline-promo';
  }

  onRender(rendered: boolean) {
    if (rendered || this.entries.length === 0) return;
    // The explanation is given once for the whole banner: the first product that has a label
    // provides it.
    const labels = this.entries.map(({ product }) => product.get('priceCalculationLabel'));
    const content = timeline({
      title: this.model.get('title'),
      priceLabel: labels.find(Boolean),
      offers: this.entries.map(entry => this.createOffer(entry)),
      onExplain: () => this.onExplain(),
    });
    this.renderTemplate(content);
    this.buildCarousel({
      speed: 400,
      spaceBetween: 8,
      slidesPerView: this.isTablet ? 2 : 1,
      pagination: { el: this.find('.swiper-pagination') },
      on: {
        touchStart: () => this.reportFirstTouch(),
        transitionEnd: ({ realIndex }) => this.onTransitionEnd(realIndex),
      },
    });
    // The banner may have come into sight before there were countdowns; this call catches up with
    // the present state.
    this.runCountdowns();
  }

  onSightChange(isInSight: boolean) {
    super.onSightChange(isInSight);
    this.runCountdowns();
  }

  describePromotion() {
    const { uid = '', title = '' } = this.model.attributes;
    // Only the text before the first line break counts: a title whose first line is "Offerte
    // lampo" and the uid "tl1" give "Offerte lampo_tl1".
    const [firstLine] = title.split('<br>');
    return { creativeName: '', promotionId: uid, promotionName: `${firstLine}_${uid}` };
  }

  onSlideTap({ uid = '', product }: Entry) {
    this.openProduct(product, { analyticsScreenName: screenName });
    report('timeline-tap', {
      event: `timeline-tap-${slugify(this.model.get('title'))}`,
      data: { index: this.getCurrentIndex(), id: uid },
    });
    this.toAnalyticsOfPromotion('click', this.bannerSlotIndex);
  }

  onEnergyLabelTap({ product }: Entry) {
    this.openProduct(product, { openEnergyEfficiencyPage: true });
  }

  onExplain() {
    openPriceInformation(this.state!, 'HOME-TIMELINE');
  }

  private createOffer(entry: Entry): Offer {
    const { product, alternativeProductImage } = entry;
    const path = alternativeProductImage || product.get('highPicture')?.url;
    const energyIcon = product.energyIconImages.getZoom()[0]?.get('_url');
    return {
      entry,
      picture: namePicture(
        addPicture(this, path),
        AccessibilityAriaLabelsValuesEnum.BANNER_TIME_LINE_PROMO_VIEW,
      ),
      energyIcon: energyIcon ? addPicture(this, energyIcon, 'contain') : undefined,
      countdown: this.createCountdown(entry),
      onOpen: () => this.onSlideTap(entry),
      onOpenEnergyLabel: () => this.onEnergyLabelTap(entry),
    };
  }

  /** The offer itself has an end or, without one, the price of the product. */
  private createCountdown({ startDate, endDate, promoExpired, product }: Entry) {
    const { priceStartDate, priceEndDate } = product.attributes;
    // Both dates come from the same source. An expired offer, or one lacking either date, uses the
    // price period of the product; if that is incomplete too, there is no clock.
    const [start, end] =
      startDate && endDate && !promoExpired ? [startDate, endDate] : [priceStartDate, priceEndDate];
    if (!start || !end) return undefined;
    const countdown = new Countdown({ start, end });
    this.countdowns.push(countdown);
    this.addSubView(countdown.cid, countdown);
    countdown.renderNow(); // with the card around it, whose parts would move otherwise
    return countdown.el;
  }

  private runCountdowns() {
    for (const countdown of this.countdowns) countdown.setRunning(this.isInSight);
  }

  private onTransitionEnd(index: number) {
    // The swipe report needs a real swipe, while the impression is sent for whichever slide a
    // transition ends on.
    if (this.carousel?.wasSwiped) {
      report('timeline-swipe', {
        event: `timeline-swipe-${slugify(this.model.get('title'))}`,
        data: { index, id: this.entries[index]?.uid ?? '' },
      });
    }
    this.reportImpression(index);
  }

  private reportFirstTouch() {
    // The instance gets an empty method over its own, so slide 0 is reported at the first touch
    // and not at later ones. This works because the touch listener looks the method up each time;
    // a stored reference would keep calling the old one.
    this.reportFirstTouch = () => {};
    this.reportImpression(0);
  }

  private reportImpression(index: number) {
    const entry = this.entries[index];
    if (!entry) return;
    const item = entry.product.toAnalytics({ screenName });
    // The index counts from 0 and sendAnalyticsForBanners adds 1, so the first slide goes out as
    // position 1. Adding 1 here would count it twice.
    this.sendAnalyticsForBanners({ ...item, position: index });
  }
}

/**
 * Asks for the code, not just for a product. After this check the other methods use the product of
 * an entry without testing for it.
 */
function hasProduct(entry: TimelineEntry): entry is Entry {
  return Boolean(entry.product?.get('code'));
}

/** Once the offer is over, the product has its own price again. */
function getPrice({ canvasPrice, promoExpired, product }: Entry) {
  // A running offer at 199 stays at 199; with promoExpired, or with a price that is null or 0, the
  // selling price of the product is used.
  return (!promoExpired && canvasPrice) || product.price.getSellingPrice();
}
