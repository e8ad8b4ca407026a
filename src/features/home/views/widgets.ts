import type { BaseView } from '#framework';
import type { Banner } from '../models/Banner';
import type { BannerType } from '../models/bannerKinds';
import { BannerTabHeroView } from './BannerTabHeroView';
import { BannerTitleText } from './BannerTitleText';
import { BannerView, type BannerViewOptions } from './BannerView';

/** All but the titles are a `BannerView`. */
type Widget = new (options: BannerViewOptions) => BaseView<Banner>;

/**
 * What the home page builds for each kind of banner. A widget that needs much code comes by
 * `import()`: the banners above it are shown meanwhile.
 */
const widgets: Record<BannerType, () => Widget | Promise<Widget>> = {
  tabhero: () => BannerTabHeroView,
  title: () => BannerTitleText,
  timeline: async () => (await import('./BannerTimelinePromoView')).BannerTimelinePromoView,
  nvt: async () => (await import('./BannerNvtView')).BannerNvtView,
  mosaic: async () => (await import('./BannerMosaicView')).BannerMosaicView,
  image: async () => (await import('./BannerImageView')).BannerImageView,
  hero: async () => (await import('./BannerHeroView')).BannerHeroView,
  slider: async () => (await import('./BannerSliderView')).BannerSliderView,
  product: async () => (await import('./BannerProductView')).BannerProductView,
  favourite_store: async () =>
    (await import('./BannerFavouriteStoreView')).BannerFavouriteStoreView,
  global_top_sellers: async () =>
    (await import('./BannerGlobalTopSellersView')).BannerGlobalTopSellersView,
  promotion: async () => (await import('./BannerPromotionView')).BannerPromotionView,
  extra_discount: async () =>
    (await import('./BannerExtraDiscountedView')).BannerExtraDiscountedView,
  products_slider: async () =>
    (await import('./BannerProductsSliderView')).BannerProductsSliderView,
  video: async () => (await import('./BannerVideoView')).BannerVideoView,
  flyer: () => BannerView, // never stands there: only its code is read
};

/** A kind that the app doesn't know leaves its place empty. */
export async function loadWidget(type?: BannerType): Promise<Widget> {
  return type ? widgets[type]() : BannerView;
}
