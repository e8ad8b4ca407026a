export { openCardPage } from './controllers/openCardPage';
export { openPromotionModal } from './controllers/openPromotionModal';
export * from './controllers/promotions';
export { openWishList } from './controllers/wishList';
export { ZelvaroCardModalView } from './views/ZelvaroCardModalView';
