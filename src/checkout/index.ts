export { openPaymentMethods } from './controllers/openPaymentMethods';
export { payWithWallet } from './controllers/payWithWallet';
export { showOrder } from './controllers/showOrder';
export { CheckoutPage } from './views/CheckoutPage';
