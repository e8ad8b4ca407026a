/**
 * Every feature that has screens. Its code is a chunk of its own, loaded when the first of its
 * screens is opened.
 */
export const features = {
  account: () => import('../account'),
  profile: () => import('../profile'),
  catalogue: () => import('../catalogue'),
  loyalty: () => import('../loyalty'),
  stores: () => import('../stores'),
  cart: () => import('../cart'),
  product: () => import('../product'),
  checkout: () => import('../checkout'),
  orders: () => import('../orders'),
  home: () => import('../home'),
};
