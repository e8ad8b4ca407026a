export { openLastPromoMiddleware } from './controllers/offers';
export { Banner } from './models/HomeBanners';
export { fetchHomeBannersMiddleware } from './models/loadHomeBanners';
export { HomePage } from './views/HomePage';

/** The pages of the stores have such carousels, too. */
export const loadBannerNvtView = async () => (await import('./views/BannerNvtView')).BannerNvtView;
