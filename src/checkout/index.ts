export { openPaymentMethods } from './controllers/openPaymentMethods';
export { showOrder } from './controllers/showOrder';
export { CheckoutPage } from './views/CheckoutPage';
