/*
 * Shows the hero items as a carousel that turns by itself, or a single film if one of the items is
 * a video. The first render picks one of the two. In the carousel, the animation of the progress
 * line is also the timer: when it finishes, the next slide is asked for and the animation starts
 * again. Sight, touch and slide changes pause, resume or rewind that one animation, so the line
 * and the turns keep the same time. Taps that lead to a link are reported before the link is
 * opened.
 */
import { html, nothing } from 'lit-html';
import { styleMap } from 'lit-html/directives/style-map.js';
import {
  AccessibilityAriaLabelsValuesEnum,
  getStaticAddress,
  openUrlOrAppActionUrl,
  report,
  richText,
} from '#shell';
import type { HeroComponentAttributes, TabHeroItem } from '../models/BannerAttributes';
import { HeroComponent } from '../models/HomeBanners';
import type { BannerViewOptions } from './BannerView';
import { addFetchedPicture, namePicture } from './bannerPicture';
import { CarouselBannerView } from './CarouselBannerView';
import { createFilm, playFilms } from './film';
import './BannerTabHeroView.css';
import './homeIcons.css';

interface Hero {
  item: TabHeroItem;
  picture: HTMLElement;
  onButtonTap(event: Event): void;
}

interface Heroes {
  heroes: Hero[];
  onSlideTap(): void;
  onTouch(): void;
  onRelease(): void;
}

/**
 * The progress line is there only for more than one slide, the same condition under which
 * renderCarousel starts the clock that needs it. Leaving with the pointer counts as a release,
 * because a pointerup outside the carousel may not arrive here.
 */
const carousel = ({ heroes, onSlideTap, onTouch, onRelease }: Heroes) => html`
  <div
    class="swiper"
    @pointerdown=${onTouch}
    @pointerup=${onRelease}
    @pointerleave=${onRelease}
  >
    <div class="swiper-wrapper">${heroes.map(hero => slide(hero, onSlideTap))}</div>
  </div>
  <div class="progress">${heroes.length > 1 ? html`<div class="fill"></div>` : nothing}</div>`;

const slide = ({ item, picture, onButtonTap }: Hero, onSlideTap: () => void) => {
  const { title, subtitle, description, buttonLink, zelBannerComponent } = item;
  const { colorText = '' } = zelBannerComponent ?? {};
  // Only a text that is a colour as a whole passes. If a valid colour is followed by a semicolon
  // and another declaration, the browser says no and nothing of it is used, not even the colour.
  const color = CSS.supports('color', colorText) ? colorText : '';
  return html`
    <div class="swiper-slide js-image-slide-wrapper" @click=${onSlideTap}>
      ${picture}
      <div class="product-info" style=${styleMap({ color })}>
        <h2>${richText(title)}</h2>
        <p class="subtitle">${richText(subtitle)}</p>
        <p>${richText(description)}</p>
        <button
          class="main-action prod-info-button js-banner-tabhero-prod-info-button"
          ?hidden=${!buttonLink?.visible}
          @click=${onButtonTap}
        >
          ${buttonLink?.linkName}
        </button>
      </div>
    </div>`;
};

const film = (video: HTMLElement, title: string | undefined, onTap: () => void) => html`
  ${video}
  ${
    title
      ? html`
          <button class="hero-video-text" @click=${onTap}>
            <i class="nvt-icon-explore"></i> <span>${richText(title)}</span>
          </button>`
      : nothing
  }`;

/** How long a slide stays, in ms. */
const PAUSE = 6000;

/** The big carousel on top of the home page, or a film in its place. */
export class BannerTabHeroView extends CarouselBannerView {
  /** Fills the line below the slides; then the next one comes. */
  private clock?: Animation;

  constructor(options: BannerViewOptions) {
    super(options);
    this.el.classList.toggle('tabhero-tablet', this.isTablet);
    this.debounce('onSlideTap');
    this.debounce('onButtonTap');
    this.debounce('onFilmTap');
  }

  addClass() {
    return 'banner-tabhero';
  }

  onRender(rendered: boolean) {
    if (rendered) return;
    // One video among the items is enough, wherever it stands: the other items are then not shown.
    const video = this.items.find(({ zelBannerComponent }) => zelBannerComponent?.view === 'VIDEO');
    if (video) this.renderFilm(video.zelBannerComponent!);
    else if (this.items.length > 0) this.renderCarousel();
  }

  forceVideosPlay() {
    playFilms(this.el, this.isInSight);
  }

  onSightChange(isInSight: boolean) {
    super.onSightChange(isInSight);
    playFilms(this.el, isInSight);
    this.runClock();
  }

  /** The first item stands for all. */
  describePromotion() {
    const [item] = this.items;
    if (!item) return undefined;
    // The id is that of the component, not of the item: tab title "TV" and component "b1" give
    // "TV_b1", even if the item is "item1".
    const { uid = '', backgroundImage, backgroundFullImageMobile } = item.zelBannerComponent ?? {};
    const picture = this.isTablet ? backgroundImage : backgroundFullImageMobile;
    return {
      creativeName: picture?.code ?? '',
      promotionId: uid,
      promotionName: `${item.tabTitle ?? ''}_${uid}`,
    };
  }

  onDestroy() {
    super.onDestroy();
    // Cancelling fires no finish event, so the clock asks for no further slide after the end.
    this.clock?.cancel();
  }

  private get items() {
    return this.model.get('tabHeroItems') ?? [];
  }

  private getCurrentItem() {
    return this.items[this.getCurrentIndex()];
  }

  private openLink(link: string) {
    report('bannerClick', { action: 'sliderhero-click', label: link });
    openUrlOrAppActionUrl(link, { state: this.state });
  }

  private renderFilm(banner: HeroComponentAttributes) {
    this.el.classList.add('fullpage');
    const video = createFilm(
      getStaticAddress(banner.backgroundImage?.url ?? ''),
      'lazy hero-video',
    );
    this.renderTemplate(film(video, banner.title, () => this.onFilmTap(banner)));
    playFilms(this.el, this.isInSight);
  }

  private renderCarousel() {
    const heroes = this.items.map(item => ({
      item,
      picture: this.createPicture(item),
      onButtonTap: (event: Event) => {
        // Has to happen while the event is still on its way: the slide around the button listens
        // for clicks as well and would open its own link.
        event.stopPropagation();
        this.onButtonTap(item);
      },
    }));
    const content = carousel({
      heroes,
      onSlideTap: () => this.onSlideTap(),
      onTouch: () => this.clock?.pause(),
      onRelease: () => this.runClock(),
    });
    this.renderTemplate(content);

    const hasMany = this.items.length > 1;
    // Comes after the template, since the clock animates an element of it. A single slide has no
    // clock, hence the checks for one.
    if (hasMany) this.startClock();
    this.buildCarousel({
      loop: hasMany,
      speed: 400,
      on: {
        realIndexChange: () => {
          // A swipe also gives the new slide its full time: at 4000 of 6000 ms the clock goes back
          // to 0. A paused clock stays paused.
          if (this.clock) this.clock.currentTime = 0;
        },
        transitionEnd: ({ realIndex }) => this.onTransitionEnd(realIndex),
      },
    });
  }

  onSlideTap() {
    const link = this.getCurrentItem()?.zelBannerComponent?.replacingLink;
    if (!link) return;
    report('bannerClick', { action: 'sliderhero-click', label: link });
    this.toAnalyticsOfPromotion('click', this.bannerSlotIndex);
    openUrlOrAppActionUrl(link, { state: this.state });
  }

  onButtonTap({ buttonLink, zelBannerComponent }: TabHeroItem) {
    const code = zelBannerComponent?.product1?.code;
    // An external link wins over the product. Marked external but without an address, the button
    // falls back to the product code; with neither, a tap does nothing.
    if (buttonLink?.external && buttonLink.url) this.openLink(buttonLink.url);
    else if (code) this.openProduct(code);
  }

  onFilmTap({ buttonLink }: HeroComponentAttributes) {
    if (buttonLink?.url) this.openLink(buttonLink.url);
  }

  /** Not in the style sheet: whoever wants less motion has as much time to read. */
  private startClock() {
    // animate() starts at once, so the runClock at the end is what holds the line still while the
    // banner is out of sight.
    this.clock = this.find('.fill')!.animate({ scale: ['0 1', '1 1'] }, PAUSE);
    // The clock restarts whether or not the slide has changed, so a slide that did not come is
    // asked for again a turn later.
    this.clock.onfinish = () => {
      this.carousel?.showNext();
      this.runClock();
    };
    this.runClock();
  }

  /** Only while the slides are seen. */
  private runClock() {
    // play() resumes a paused clock where it stood, and begins again from 0 after a finished turn.
    if (this.isInSight) this.clock?.play();
    else this.clock?.pause();
  }

  private createPicture({ zelBannerComponent }: TabHeroItem) {
    const address = new HeroComponent(zelBannerComponent).getBackgroundUrl();
    const picture = addFetchedPicture(this, address, 'cover');
    return namePicture(picture, AccessibilityAriaLabelsValuesEnum.BANNER_TAB_HERO_VIEW);
  }

  private onTransitionEnd(index: number) {
    if (!this.carousel?.wasSwiped) return;
    report('slider-swipe', { data: { index, id: this.items[index]?.uid ?? '' } });
  }
}
