/*
 * Sets up what loyalty views need in a browser test: a shared `context` filled with a shopper,
 * lists and stacks, and a page whose body holds only these. A test creates the fixture, shows a
 * view, then alternates `press` for taps with `answer` for the requests they cause. The array of
 * held requests is shared with the caller, and both the fixture and `answer` change it in place.
 */
import { vi } from 'vitest';
import { page } from 'vitest/browser';
import { Cache, type Context, context, Network, type PageView, State, ViewStack } from '#framework';
import { AppNavigationView, Configuration, Enums, loadConfiguration, screens } from '#shell';
import type { HeldRequest } from '../../../framework/requestsFixture';
import { User } from '../../account/models/User';
import type { UserAttributes } from '../../account/models/UserRecord';
import { PrivacyLabels } from '../../profile/models/PrivacyLabels';
import { Districts } from '../../stores/models/Districts';

export const profile: Partial<UserAttributes> = {
  uid: 'eva@example.com',
  email: 'eva@example.com',
  firstName: 'Eva',
  lastName: 'Neri',
  gender: 'FEMALE',
  birthDate: '1985-12-10',
  phone: '3331234567',
  town: 'Milano',
  districtName: 'Milano',
  streetName: 'Via Torino',
  streetNumber: '1',
  postalCode: '20123',
};

/** A signed-in shopper, a stack below a bar and one for dialogs. The clock stands: `press` moves it. */
export function createLoyaltyFixture(requests: HeldRequest[]) {
  // Only `Date` is faked. Real timers go on, so whatever waits or polls still gets its turn.
  vi.useFakeTimers({ toFake: ['Date'] });
  loadConfiguration();
  const viewstack = new ViewStack({ className: 'viewstack' });
  const state = new State({ viewstack });
  const navigation = new AppNavigationView({ state });
  state.set({ navigation });
  const user = new User(profile);
  const interests = new Enums([
    { key: 'PHONE', value: 'Telefonia' },
    { key: 'MUSIC', value: 'Musica' },
  ]);
  // The context is one object for all modules, so it is filled rather than replaced. A network
  // that is already there is kept.
  Object.assign(context, {
    auth: { isLoggedIn: () => true, shouldRefreshToken: () => false },
    cache: new Cache(),
    collections: {
      districts: new Districts([{ code: 'MI', description: 'Milano' }] as object[]),
      genders: new Enums([{ key: 'FEMALE', value: 'Femmina' }]),
      professions: new Enums(),
      interests,
    },
    configuration: new Configuration(),
    loadingScreen: { show() {}, hide() {} },
    network: context.network ?? new Network(context),
    privacyLabels: new PrivacyLabels({ registrationPrivacy: 'Vorrei <b>offerte</b>' }),
    tabs: { getActiveState: () => state },
    viewstack: new ViewStack(),
    user,
  } as object as Context);
  // The sign-in answers at once: signed in, and already so before. Code that reads the card only
  // after a fresh sign-in therefore skips that step.
  screens.requestSignIn = (_options, callback) => {
    callback(true, true);
    return undefined;
  };
  viewstack.el.style.height = '800px';
  // Replaces what an earlier test has left in the body. The dialogs come last, which `press`
  // relies on.
  document.body.replaceChildren(navigation.render().el, viewstack.el, context.viewstack.el);
  requests.length = 0;
  return { user, state, show: (view: PageView) => viewstack.pushView(view) };
}

export function press(name: string) {
  // With the clock standing still, two taps would otherwise happen at the same moment.
  vi.advanceTimersByTime(500); // a quicker tap would be a nervous one
  return page.getByRole('button', { name, exact: true }).last().click();
}

/** Answers the next request whose address ends like this. */
export async function answer(requests: HeldRequest[], path: string, body: object, status = 200) {
  // The query is cut off first, so that "/cards" matches an address ending in
  // "/cards?fields=FULL".
  const isWanted = ({ url }: HeldRequest) => url.split('?')[0]!.endsWith(path);
  await vi.waitUntil(() => requests.some(isWanted));
  // Taken out of the list, so that a second call with the same path gets the next request and not
  // this one again.
  const [request] = requests.splice(requests.findIndex(isWanted), 1);
  request!.answer(body, status);
  return request!;
}
