const screenNames: Record<string, string> = {
  home: 'Homepage New',
  profile: 'My Zelvaro - Profile Page',
  orders: 'My Zelvaro - Ordini',
  wishlist: 'My Zelvaro - Lista dei desideri',
  zelclub: 'My Zelvaro - Zelvaro Card',
  'shipping-addresses': 'My Zelvaro - Indirizzi',
  searchResult: 'Search results',
  'sign in': 'Login',
  'sign up': 'Registration',
  'storepage/list': 'Cerca Negozio',
  'cart empty': 'Cart',
  'cart page': 'Cart',
  'checkout page': 'Checkout',
  'tab-volantino': 'Volantino New',
  thankyoupage: 'Thank You Page',
};

/** What the analysts call a screen. Deep inside the app it is the last part of its own name. */
export function findScreenName(name: string): string | undefined {
  const screen = name.split('?q=')[0]!; // the words of a search are no place
  const parts = screen.split('/');
  return parts.length > 2 ? parts.at(-1) : screenNames[screen];
}

const listNames: Record<string, string> = {
  productsSearch: 'Search Results',
  cart: 'Cart',
  home: 'Homepage Carousel',
  offersList: 'Homepage Carousel',
  searchResult: 'Search Result',
  categoryList: 'Product List',
  productDetail: 'Product Detail',
  'home-banner-time-line': 'Homepage Carousel | last-minute-click',
};

/** The list in which a product was seen, by the screen that showed it: "/tv/led" is "tv | led". */
export function getItemListName(screenName?: string, isSearch?: boolean) {
  if (isSearch === true) return listNames.productsSearch;
  if (!screenName?.includes('/')) return listNames[screenName ?? ''];
  return screenName.slice(1).split('/').join(' | ');
}
