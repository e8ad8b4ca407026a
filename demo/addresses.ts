/** Where all addresses of the commerce server begin. */
export const commerce = '/b2ccommercews/v2/zel';

/**
 * These are pieces of regular expressions: `[^/]+` stands for exactly one segment, so
 * `users/anna/carts/1` fits `cart`, whoever the shopper is.
 */
const user = 'users/[^/]+';
const cart = `${user}/carts/[^/]+`;
const appContent = 'catalogs/mobileAppContentCatalog/Staged';

/**
 * Which folder answers what, also where nothing is built yet. A longer match wins over a shorter
 * one. Addresses without a slash in front belong to the commerce server.
 */
const folders: Record<string, string[]> = {
  shell: [
    'pages',
    'textDataBlock',
    'leadtime',
    'profileEnums',
    '/online',
    '/online/_ui/pages',
    '/services/instalments',
  ],
  account: [
    '/b2ccommercews/oauth',
    'socialregistration',
    'users',
    '/services/(facebook|google|apple|wallet)',
    '/online/social',
    '/online/_ui/shoppers',
  ],
  profile: [
    `${user}/(shippingaddress|billingaddress|addresses|removeAddress|update-privacy)`,
    'privacymessage',
    'egon',
    '/online/richieste-privacy',
  ],
  catalogue: [
    'products',
    'catalogs',
    'algolia',
    'adServer',
    'prudsys/recomm',
    `${user}/savedsearches`,
    '/services/(search|reviews|flixmedia)',
    '/online/_ui',
  ],
  loyalty: [
    `${user}/(zelvaro-card|request-zelvaro-card|velmoraCardAssociation|wishlist|games)`,
    `${appContent}/zelvaroclub`,
    '/online/_ui/stickers',
    '/online/(my-account/)?zelvaro-club',
  ],
  stores: [
    'stores',
    'districts',
    'products/[^/]+/neareststores',
    'clickanddrive',
    '/services/(maps|social)',
    '/online/_ui/stores',
  ],
  cart: [`${user}/carts`, '/online/_ui/cart'],
  checkout: [
    `${cart}/checkout`,
    `${user}/(checkout|checknewtermsaccepted|payment-info)`,
    `${user}/orders/[^/]+/(ingenico|orderConfirmation)`,
    '/services/payments',
    '/ingenico/hosted',
  ],
  orders: [
    `${user}/(orders|tracking)`,
    'returns',
    '/online/_ui/returns',
    '/online/ritiro',
    '/services/carrier',
    '/demo/orders',
  ],
  home: [`${appContent}/homepage`, '/services/videos', '/online/_ui/home', '/demo/home'],
  engagement: [
    'onBoarding',
    `${user}/games/(shake|promoscanner)`,
    '/services/support',
    '/online/_ui/models',
  ],
  analytics: [
    'prudsys',
    `${user}/trackusertosession`,
    `${cart}/trackaddtocart`,
    '/services/analytics',
    '/demo/push',
  ],
};

/** The folder of the feature that answers an address, or should. */
export function findFolder(path: string) {
  // One more than the prefix, to drop the slash behind it: `/b2ccommercews/v2/zel/products/12`
  // becomes `products/12`. Other addresses keep their slash in front and so can't match the
  // beginnings meant for the commerce server.
  const address = path.startsWith(commerce) ? path.slice(commerce.length + 1) : path;
  const matches = Object.entries(folders).flatMap(([folder, beginnings]) =>
    beginnings.map(beginning => {
      // The lookahead wants a slash or the end behind the match, so `pages` fits `pages/home` but
      // not `pagesize`.
      const match = address.match(new RegExp(`^${beginning}(?![^/])`));
      // Counts the characters matched in the address, not those of the pattern. In
      // `users/anna/carts/1/checkout`, `users` matches 5, the carts of a user 16 and the checkout
      // of a cart 27, so the checkout folder wins.
      return { folder, length: match?.[0].length ?? 0 };
    }),
  );
  // The sort keeps the order of equals, so of two matches with the same length the one listed
  // first wins.
  const [best] = matches.sort((one, other) => other.length - one.length);
  // Beginnings that don't match take part with length 0. If the best has that length, nothing has
  // matched and there is no folder.
  return best?.length ? best.folder : undefined;
}
