export { checkPayments } from './controllers/followPayments';
export { openPaymentMethods } from './controllers/openPaymentMethods';
export { payWithPayPalExpress } from './controllers/payWithPayPalExpress';
export { payWithWallet } from './controllers/payWithWallet';
export { showOrder } from './controllers/showOrder';
export { CheckoutPage } from './views/CheckoutPage';
