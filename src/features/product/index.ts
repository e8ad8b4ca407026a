export { ProductPage } from './views/ProductPage';
