/** Somebody as a social network knows them. */
export interface Identity {
  /** In small letters. */
  email: string;
  firstName: string;
  lastName: string;
  /** "1990-05-31", from the networks that tell it. */
  birthDate?: string;
}

/**
 * What the page of a network hands to the app once the shopper has agreed. It holds the identity
 * itself, so that it can be renewed without a page and outlives a restart of the shop.
 */
export function createIdentityToken(identity: Identity) {
  return btoa(encodeURIComponent(JSON.stringify(identity)));
}

export function findIdentity(token = ''): Identity | undefined {
  try {
    return JSON.parse(decodeURIComponent(atob(token)));
  } catch {
    return undefined;
  }
}
