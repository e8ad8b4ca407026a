import type { Context, Next } from '#framework';
import { fetchHomeBanners, getHomeBanners } from '../models/loadHomeBanners';

/** Opens the newest flyer, as soon as the list of the home page has told which it is. */
export function openLastPromoMiddleware({ cache, page, params }: Context, next: Next) {
  const banners = getHomeBanners();
  const openFlyer = () => {
    const code = banners.getFlyerCanvasCode();
    if (!code) return;
    page.navigate(`deeplink/promo/${encodeURIComponent(code)}/Volantino`, { trigger: true });
  };
  const onAnswer = () => {
    if (banners.fetching) return; // a newer request has taken the place of this one
    banners.off('sync error', onAnswer);
    if (page.isLatest(params)) openFlyer();
  };

  if (banners.getFlyerCanvasCode()) {
    openFlyer();
  } else if (!cache.get('fetch:home')) {
    banners.on('sync error', onAnswer);
    fetchHomeBanners();
  }
  next();
}
