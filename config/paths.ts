/** Where the servers keep what the app and the demo shop must look for in one place. */
export const paths = {
  /** Followed by "/" and the key of a page. */
  pages: '/pages',
  profileEnums: '/profileEnums',
  /** Below the address of a shopper. */
  /** Followed by "/" and the kind of the addresses. */
  addresses: 'addresses',
  oneTimeCoupons: 'onetimecoupons',
  savedSearches: 'savedsearches',
  /** Below the address of the hosted search. */
  searchQueries: '/indexes/*/queries',
};
