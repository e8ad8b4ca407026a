export { CheckoutPage } from './views/CheckoutPage';
