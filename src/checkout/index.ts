export { openPaymentMethods } from './controllers/openPaymentMethods';
export { CheckoutPage } from './views/CheckoutPage';
