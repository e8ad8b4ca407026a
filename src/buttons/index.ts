export * from './ButtonCartView';
export * from './ButtonNotifyStockView';
export * from './ButtonPurchaseInCombinationView';
export * from './ButtonShareView';
export * from './ButtonWishlistView';
export * from './ImageContainerView';
export * from './NvtCompareButtonView';
export * from './pictures';
