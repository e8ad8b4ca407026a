import { $, device, env } from '#framework';
import { createUuid } from '../createUuid';
import { openSignInPage } from './openSignInPage';
import type { SocialIdentity, SocialNetwork } from './SocialNetwork';

export const paypal: SocialNetwork = {
  loginType: 'PAYPAL',
  type: 'paypal',
  failure: 'PayPal Signin failed',

  signIn() {
    const returnAddress = env.PAYPAL_SIGNIN_REDIRECT_URI_FALLBACK;
    const sentState = createUuid();
    const query = $.param({
      client_id: env.PAYPAL_SIGNIN_CLIENT_ID,
      response_type: 'code',
      fullPage: 'true',
      scope: 'openid profile email',
      redirect_uri: returnAddress,
      state: sentState,
    });
    const bar = device.isIos() ? 'location=no,toolbarposition=top' : 'location=yes,hideurlbar=yes';
    const windowOptions = `${bar},hidenavigationbuttons=yes`;
    // The address of a test server holds a password, which the browser may leave out.
    const { origin, pathname } = new URL(returnAddress);
    const page = `${env.PAYPAL_SIGNIN_URL}&${query}`;
    return openSignInPage<SocialIdentity>(page, windowOptions, address => {
      if (address.origin !== origin || address.pathname !== pathname) return undefined;
      const { code, profile, error_uri, state } = Object.fromEntries(address.searchParams);
      if (error_uri === returnAddress) return null;
      if (state && state !== sentState) return undefined; // not every answer repeats it
      return code ? { token: code, names: { fullName: profile ?? '' } } : undefined;
    });
  },
};
