import * as catalogue from '../features/catalogue';

/**
 * Every feature that has screens. Its code is a chunk of its own, loaded when the first of its
 * screens is opened. The catalogue alone comes with the start: nearly every bar holds its search, and
 * as chunks of its own it would weigh 14 kB more and come later.
 */
export const features = {
  account: () => import('../features/account'),
  profile: () => import('../features/profile'),
  catalogue: async () => catalogue,
  loyalty: () => import('../features/loyalty'),
  stores: () => import('../features/stores'),
  cart: () => import('../features/cart'),
  product: () => import('../features/product'),
  checkout: () => import('../features/checkout'),
  orders: () => import('../features/orders'),
  home: () => import('../features/home'),
  analytics: () => import('../features/analytics'),
  engagement: () => import('../features/engagement'),
};
