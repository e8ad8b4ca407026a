export { CartPage } from './views/CartPage';
