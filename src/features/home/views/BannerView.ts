import { AppView, type BaseViewOptions } from '#framework';
import { report } from '#shell';
import type { ProductAnalytics, PromotionBanner } from '../../../shell/analytics';
import { type OpenProductOptions, openProductPage } from '../../catalogue';
import type { BaseProduct } from '../../catalogue/models/BaseProduct';
import { Banner } from '../models/Banner';
import './BannerView.css';

export interface BannerViewOptions extends BaseViewOptions<Banner> {
  model: Banner;
  /** Whether it tells the trackers of swipes, as on the home page. */
  track?: boolean;
}

type Promotion = Omit<PromotionBanner, 'creativeSlot'>;

/** Whether a banner was seen or tapped. */
export type PromotionEvent = 'view' | 'click';

/** The base of everything that stands in the column of the home page, but for the titles. */
export class BannerView extends AppView<Banner> {
  declare options: BannerViewOptions;

  /** Where it stands on the page, from "1". Empty until the shopper has seen all of it. */
  bannerSlotIndex = '';
  /** Whether the shopper can see some of it. */
  isInSight = false;
  private gridClasses: string[] = [];

  constructor(options: BannerViewOptions) {
    super(options);
    this.el.classList.add('banner');
    this.placeInGrid();
    this.listenTo(this.model, 'change', this.onModelChange);
  }

  onModelChange() {
    this.el.classList.remove(...this.gridClasses);
    this.placeInGrid();
  }

  /** Hook: the home page is shown again, or the screen was turned. */
  refresh?(): void;

  /** Hook: a new list says the same of this banner: what it has read itself may be old by now. */
  renew?(): void;

  /** Hook: the page or the app is shown again: what the device has stopped plays on. */
  forceVideosPlay?(): void;

  /** Hook: comes into sight, or leaves it. What moves, counts or plays rests while nobody sees it. */
  onSightChange?(isInSight: boolean): void;

  setInSight(isInSight: boolean) {
    if (isInSight === this.isInSight || this.destroyed) return;
    this.isInSight = isInSight;
    this.onSightChange?.(isInSight);
  }

  /** Hook: what the trackers hear of a banner that counts as a promotion. */
  describePromotion?(): Promotion | undefined;

  /** The page tells that it was seen, the banner itself that it was tapped: with its `bannerSlotIndex`. */
  toAnalyticsOfPromotion(event: PromotionEvent, slot: string) {
    this.bannerSlotIndex = slot;
    const promotion = this.describePromotion?.();
    if (!promotion) return;
    this.sendAnalyticsOfPromotions(event, {
      ...promotion,
      creativeSlot: Number(slot) || undefined,
    });
  }

  sendAnalyticsOfPromotions(event: PromotionEvent, promotion?: PromotionBanner) {
    if (!promotion || Object.keys(promotion).length === 0) return;
    if (event === 'view') report('viewPromotionBanner', promotion);
    if (event === 'click') report('promotionBannerClick', promotion);
  }

  /** Tells the trackers which products the shopper has seen, with their places from 1. */
  sendAnalyticsForBanners(items: ProductAnalytics | ProductAnalytics[] = []) {
    const impressions = [items].flat().map(item => ({
      ...item,
      position: typeof item.position === 'number' ? item.position + 1 : 0,
    }));
    if (impressions.length > 0) report('productImpression', { ecommerce: { impressions } });
  }

  protected openProduct(product: BaseProduct | string, options?: OpenProductOptions) {
    openProductPage(product, { analyticsScreenName: 'home', analyticsList: 'banner', ...options });
  }

  private placeInGrid() {
    const { column, row, size } = this.model.attributes;
    const { isSmartphone } = this;
    this.gridClasses = [
      `col-${isSmartphone ? 'a' : (column || 'A').toLowerCase()}`,
      `row-${(row ?? Number.NaN) - 1}`,
      `size-${isSmartphone ? Banner.BANNER_SMARTPHONE : size}`,
    ];
    this.el.classList.add(...this.gridClasses);
  }
}
