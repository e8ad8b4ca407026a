import { ShopperMap } from '../ShopperMap.ts';

interface Account {
  password: string;
  /** Why the server doesn't let this shopper in, though the password is right. */
  obstacle?: { type: string; message: string; [detail: string]: unknown };
}

const password = 'Prova-1234';

const firstAccounts = new Map<string, Account>([
  // Has been buying here for years: every folder gives her some of all it has.
  ['giulia@example.com', { password }],
  // Signed up today, and has nothing yet.
  ['luca@example.com', { password }],
  // Works for the retailer.
  ['sara@zelvaro.example', { password }],
  [
    'marco@example.com',
    {
      password,
      obstacle: {
        type: 'MinorsSocialLoginErrorData',
        message: 'Data di nascita mancante',
        successfulLogin: false,
        email: 'marco@example.com',
        name: 'Marco',
        birthday: '',
        newUser: false,
      },
    },
  ],
  [
    'anna@example.com',
    {
      password,
      obstacle: {
        type: 'PswForcedRedirectError',
        message: 'Per la tua sicurezza, reimposta la password',
      },
    },
  ],
]);

/** Who can sign in: by password, or because a social network vouches for the address. */
export const accounts = new ShopperMap(username => structuredClone(firstAccounts.get(username)));
