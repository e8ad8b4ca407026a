export { CartDetailModalView } from './views/CartDetailModalView';
export { CartPage } from './views/CartPage';
export { CartSummaryView } from './views/CartSummaryView';
export { StickyCartButtonView } from './views/StickyCartButtonView';
