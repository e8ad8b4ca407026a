export * from './ButtonCartView';
export * from './ButtonWishlistView';
