export { openWishList } from './controllers/wishList';
export { ZelvaroCardModalView } from './views/ZelvaroCardModalView';
