/*
 * Signs the shopper in through PayPal's web page, which hands over a code by moving to the return
 * address; that code becomes the identity's token.
 */
import { $, env } from '../../../framework';
import { openSignInPage } from './openSignInPage';
import type { SocialIdentity, SocialNetwork } from './SocialNetwork';

export const paypal: SocialNetwork = {
  loginType: 'PAYPAL',
  type: 'paypal',
  code: 'p',
  failure: 'PayPal Signin failed',

  signIn() {
    const returnAddress = env.PAYPAL_SIGNIN_REDIRECT_URI_FALLBACK;
    const query = $.param({
      client_id: env.PAYPAL_SIGNIN_CLIENT_ID,
      response_type: 'code',
      fullPage: 'true',
      scope: 'openid profile email',
      redirect_uri: returnAddress,
    });
    // The address of a test server holds a password, which the browser may leave out.
    const { origin, pathname } = new URL(returnAddress);
    // The configured address must already have a query, as more is joined with an ampersand.
    return openSignInPage<SocialIdentity>(`${env.PAYPAL_SIGNIN_URL}&${query}`, address => {
      if (address.origin !== origin || address.pathname !== pathname) return undefined;
      const { code, profile, error_uri } = Object.fromEntries(address.searchParams);
      // Null ends the wait as a refusal, while undefined leaves the page open for the next
      // address.
      if (error_uri === returnAddress) return null;
      return code ? { token: code, names: { fullName: profile ?? '' } } : undefined;
    });
  },
};
