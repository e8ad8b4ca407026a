export { fetchHomeBannersMiddleware } from './controllers/loadHomeBanners';
export { openLastPromoMiddleware } from './controllers/offers';
export { HomePage } from './views/HomePage';
