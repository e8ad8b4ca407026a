import { $, device, env } from '#framework';
import { type AppleAccount, type AppleFailure, platform } from '#platform';
import { createUuid } from '../createUuid';
import { openSignInPage } from './openSignInPage';
import type { SocialIdentity, SocialNetwork } from './SocialNetwork';

export const apple: SocialNetwork = {
  loginType: 'APPLE',
  type: 'apple',
  failure: 'Apple Signin failed',

  async signIn() {
    if (device.isAndroid() || !platform.appleSignIn) return signInOnTheWeb();
    let account: AppleAccount;
    try {
      account = await platform.appleSignIn.signIn(['fullName', 'email']);
    } catch (failure) {
      if (isMissingOnDevice(failure as AppleFailure)) return signInOnTheWeb();
      throw failure;
    }
    const { user, authorizationCode, fullName } = account;
    if (!authorizationCode) throw new Error('Apple Sign in failed');
    return {
      userId: user,
      token: authorizationCode,
      names: { firstName: fullName?.givenName ?? '', lastName: fullName?.familyName ?? '' },
    };
  },
};

/** Only newer devices have it built in. */
function isMissingOnDevice({ error }: AppleFailure) {
  const { name, version } = device.getOS();
  return error !== 'ASAUTHORIZATION_ERROR' && name === 'iOS' && version[0]! < 13;
}

function signInOnTheWeb() {
  const state = createUuid();
  const query = $.param({
    response_type: 'code',
    v: '1.1.6',
    response_mode: 'form_post',
    client_id: env.APPLE_SIGNIN_CLIENT_ID,
    scope: 'name email',
    state,
    redirect_uri: env.APPLE_SIGNIN_REDIRECT_URI_FALLBACK,
  });
  // The retailer's server receives the answer and hands it on in an address of the app.
  const page = `${env.APPLE_SIGNIN_URL}?${query}`;
  return openSignInPage<SocialIdentity>(page, 'location=no,footer=yes', address => {
    const answer = Object.fromEntries(address.searchParams);
    if (address.protocol !== 'zelvaro:') return undefined;
    if (answer.state !== state) return undefined;
    if (answer.success !== 'true' || !answer.code) return null;
    const { first_name: firstName = '', last_name: lastName = '' } = answer;
    return { token: answer.code, names: { firstName, lastName } };
  });
}
