export { CartDetailModalView } from './views/CartDetailModalView';
export { CartPage } from './views/CartPage';
export { CartSummaryView } from './views/CartSummaryView';
export { HomeDeliveriesMethodPage } from './views/HomeDeliveriesMethodPage';
export { StickyCartButtonView } from './views/StickyCartButtonView';
export { StoreChooserPage, type StoreChooserPageOptions } from './views/StoreChooserPage';
export { StoreDeliveryPage } from './views/StoreDeliveryPage';
