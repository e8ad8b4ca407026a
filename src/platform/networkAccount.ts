import { credentialStore } from './credentialStore';
import { openWithInAppBrowser } from './inAppBrowser';

interface NetworkAccount {
  userId: string;
  /** Proves to the retailer who the shopper is. */
  token: string;
}

/**
 * Plays the library of a social network, which no browser has: a page of the demo shop asks for the
 * shopper's consent. Like the library it remembers who has agreed.
 */
export function createNetworkAccount(network: 'facebook' | 'google') {
  const key = `${network}_account`;
  return {
    /** Answers nothing when the shopper gives up. */
    ask() {
      return new Promise<NetworkAccount | undefined>(resolve => {
        const options = 'closebuttoncaption=Annulla';
        const page = openWithInAppBrowser(`/services/${network}/signin`, '_blank', options);
        page.addEventListener('message', ({ data }) => {
          if (data) credentialStore.set({ [key]: JSON.stringify(data) });
          resolve(data as NetworkAccount | undefined);
          page.close();
        });
        page.addEventListener('exit', () => resolve(undefined));
      });
    },

    read(): NetworkAccount | undefined {
      const account = credentialStore.get(key);
      return account && JSON.parse(account);
    },

    forget() {
      credentialStore.set({ [key]: undefined });
    },
  };
}
