export { showOrder } from './controllers/showOrder';
export { CheckoutPage } from './views/CheckoutPage';
