import * as catalogue from '../catalogue';

/**
 * Every feature that has screens. Its code is a chunk of its own, loaded when the first of its
 * screens is opened. The catalogue alone comes with the start: nearly every bar holds its search, and
 * as chunks of its own it would weigh 14 kB more and come later.
 */
export const features = {
  account: () => import('../account'),
  profile: () => import('../profile'),
  catalogue: async () => catalogue,
  loyalty: () => import('../loyalty'),
  stores: () => import('../stores'),
  cart: () => import('../cart'),
  product: () => import('../product'),
  checkout: () => import('../checkout'),
  orders: () => import('../orders'),
  home: () => import('../home'),
  analytics: () => import('../analytics'),
  engagement: () => import('../engagement'),
};
