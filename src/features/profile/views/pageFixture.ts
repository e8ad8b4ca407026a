import { expect, vi } from 'vitest';
import { page } from 'vitest/browser';
import { type Context, context, type PageView, State, ViewStack } from '#framework';
import { AppNavigationView, type Collections, Configuration, loadConfiguration } from '#shell';
import type { HeldRequest } from '../../../framework/requestsFixture';
import { User } from '../../account/models/User';
import type { UserAttributes } from '../../account/models/UserRecord';
import { Districts } from '../../stores/models/Districts';
import type { Address, AddressAttributes } from '../models/Address';

/** An address as forms and server have it. */
export const home = {
  firstName: 'Eva',
  lastName: 'Rossi',
  phone: '3331234567',
  postalCode: '40121',
  district: 'BO',
  districtName: 'Bologna',
  town: 'Bologna',
  streetName: 'Via Roma',
  streetNumber: '5',
} satisfies Partial<AddressAttributes>;

/** An empty stack below a bar, and a shopper. The clock stands: only `press` moves it. */
export function createPageFixture(requests: HeldRequest[], profile: Partial<UserAttributes> = {}) {
  vi.useFakeTimers({ toFake: ['Date'] });
  loadConfiguration();
  requests.length = 0;
  const viewstack = new ViewStack({ className: 'viewstack' });
  const state = new State({ viewstack });
  const navigation = new AppNavigationView({ state });
  state.set({ navigation });
  const districts = new Districts([
    { code: 'BO', description: 'Bologna' },
    { code: 'MI', description: 'Milano' },
  ]);
  const dialogs = new ViewStack();
  Object.assign(context, {
    viewstack: dialogs,
    loadingScreen: { show() {}, hide() {} },
    configuration: new Configuration(),
    collections: { districts } as Collections,
    suggestionComponent: undefined,
    InfoBanner: undefined,
  } as object as Context);
  viewstack.el.style.height = '800px';
  document.body.replaceChildren(navigation.render().el, viewstack.el, dialogs.el);
  const user = new User({ uid: 'eva@example.com', ...profile });
  return { user, state, viewstack, show: (view: PageView) => viewstack.pushView(view) };
}

/** What an editor gets: a copy and the address itself. */
export function edit(originalModel: Address, state: State) {
  return { state, animated: false, model: originalModel.clone(), originalModel };
}

export const field = (label: string) => page.getByLabelText(new RegExp(`^${label}`));

export function press(name: string) {
  vi.advanceTimersByTime(500); // a quicker tap would be a nervous one
  return page.getByRole('button', { name }).first().click();
}

/** Waits for the next request, which must be the expected one. */
export function createReceiver(requests: HeldRequest[]) {
  return async (path: string) => {
    await vi.waitFor(() => expect(requests[0]?.url).toContain(path));
    return requests.shift()!;
  };
}
