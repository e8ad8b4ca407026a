/*
 * Opens each page over a plain one, closes it again and checks that nothing more listens or waits
 * than before. Every test builds its own view stack, state and models in beforeEach, and the
 * functions in the table build the page only when the test calls them. Requests are held back
 * until the page has gone, so their late answers are part of what is tested. The counts come from
 * what outlives a page: the event emitters and the fake clock.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import {
  Cache,
  Collection,
  type Context,
  context,
  LookupPage,
  NavigationView,
  PageView,
  pubsub,
  State,
  ViewStack,
  WithEvents,
} from '#framework';
import {
  DeliveryInfoModalPage,
  Enums,
  InfoAboutPriceCalculationModalPage,
  loadConfiguration,
  StaticLandingPage,
  StaticPage,
} from '#shell';
import {
  BirthDateCheckModalPage,
  ChangePasswordPage,
  PassForgottenPage,
} from '../features/account';
import { Signup } from '../features/account/models/Signup';
import { User } from '../features/account/models/User';
import { SignInPage } from '../features/account/views/SignInPage';
import { SignUpPage } from '../features/account/views/SignUpPage';
import { ProductsPage } from '../features/catalogue';
import { Categories } from '../features/catalogue/models/Category';
import { SearchProduct } from '../features/catalogue/models/SearchProduct';
import { SearchProducts } from '../features/catalogue/models/SearchProducts';
import { CategoryPage } from '../features/catalogue/views/CategoryPage';
import { ComparePage } from '../features/catalogue/views/ComparePage';
import { SearchPage } from '../features/catalogue/views/SearchPage';
import { HomePage } from '../features/home';
import { MenuZelvaroCardView } from '../features/loyalty/views/MenuZelvaroCardView';
import { PromotionsPage } from '../features/loyalty/views/PromotionsPage';
import { PersonalInfoPage, UserMenuPage } from '../features/profile';
import { DeleteAccountPage } from '../features/profile/views/DeleteAccountPage';
import { PrivacySettingsPage } from '../features/profile/views/PrivacySettingsPage';
import { holdRequests } from '../framework/requestsFixture';
import { createModels } from './models';

/**
 * Shared by all tests of the file. Requests gather in this array, and the test answers them by
 * hand after it has closed the page.
 */
const requests = holdRequests();
let state: State;
let viewstack: ViewStack;

/**
 * Animated, so a page may still be coming in until the fake clock has moved on.
 */
const push = (page: PageView) => viewstack.pushView(page, { animated: true });

/**
 * The keys become the titles of the tests. The values must be functions: while this table is
 * built, state and viewstack are still undefined. Each function runs twice in its test, so it must
 * be able to run again on the same context.
 */
const pages: Record<string, () => void> = {
  'the profile tab': () => push(new UserMenuPage({ state })),
  'the deletion of the account': () => push(new DeleteAccountPage({ state })),
  'the personal data': () => {
    // The page gets a copy as its model beside the untouched user, so the two can differ. The
    // consents below pass one object for both.
    const originalModel = new User({ uid: 'eva@example.com' });
    push(new PersonalInfoPage({ state, model: originalModel.clone(), originalModel }));
  },
  'the consents': () => {
    const { privacy } = new User({ uid: 'eva@example.com' });
    push(new PrivacySettingsPage({ state, model: privacy, originalModel: privacy }));
  },
  'the loyalty card': () => push(new MenuZelvaroCardView({ state })),
  'the promotions': () => {
    const { promotions: collection } = new User({ uid: 'eva@example.com' });
    push(new PromotionsPage({ state, collection }));
  },
  'the sign-in': () => push(new SignInPage({ state })),
  'the sign-up': () => push(new SignUpPage({ state, model: new Signup() })),
  'the comparison': () => {
    const categories = [{ code: 'C2101', name: 'TV LED' }];
    // The products go into the shared collection, not to the page, so they must be there before
    // the page is built. Both carry the category C2101.
    for (const code of ['A', 'B']) {
      context.collections.comparedProducts.add(new SearchProduct({ code, categories }));
    }
    push(new ComparePage({ state }));
  },
  'a forgotten password': () => push(new PassForgottenPage({ state })),
  'a missing date of birth': () => {
    const resp = { successfulLogin: false, email: 'marco@example.com' } as const;
    push(new BirthDateCheckModalPage({ state, resp, type: 'google' }));
  },
  'a change of the password': () => {
    const originalModel = new User({ uid: 'eva@example.com' });
    const model = originalModel.makeNewPassword();
    push(new ChangePasswordPage({ state, originalModel, model }));
  },
  'a category': () => {
    // Takes the first subcategory from the tree that beforeEach puts in: under "C" that is "C2",
    // the TV category. Without a subcategory in that tree the model would be undefined, whatever
    // the exclamation mark says.
    const [model] = context.collections.categories.at(0).subCategories.models;
    push(new CategoryPage({ state, model: model! }));
  },
  'the choices of a field': () => push(new LookupPage({ state, collection: new Collection() })),
  'the delivery date': () => push(new DeliveryInfoModalPage({ state, origin: 'CHECKOUT' })),
  'a landing page': () => push(new StaticLandingPage({ state, key: 'offerte' })),
  'the home page': () => push(new HomePage({ state })),
  'the price calculation': () =>
    push(new InfoAboutPriceCalculationModalPage({ state, origin: 'PDP' })),
  products: () => push(new ProductsPage({ state, title: 'TV', collection: new SearchProducts() })),
  'the search': () => push(new SearchPage({ state })),
  'a static page': () => push(new StaticPage({ state, key: 'privacy' })),
};

beforeEach(() => {
  // Comes first, so that timers set while the rest is built are fake as well. The count of waiting
  // timers works with the fake clock only.
  vi.useFakeTimers();
  loadConfiguration();
  viewstack = new ViewStack();
  state = new State({ viewstack });
  // In a second step, because the navigation needs the state that it becomes a part of.
  state.set({ navigation: new NavigationView({ state }) });
  document.body.replaceChildren(viewstack.el);

  // The context is one object for the whole program, so it is filled in place instead of being
  // replaced. Nobody is signed in, and the loading screen only passes events on.
  Object.assign(context, {
    auth: { isLoggedIn: () => false, shouldRefreshToken: () => false },
    cache: new Cache(),
    loadingScreen: Object.assign(new WithEvents(), { show() {}, hide() {} }),
    settings: { get: () => '' },
  } as object as Context);
  // Called like a step of a route, with a next that does nothing. The categories, genders and
  // professions below go into the collections, so they have to follow it.
  createModels(context, () => {});
  const tree = { id: 'C', name: 'Catalogo', subcategories: [{ id: 'C2', name: 'TV' }] };
  context.collections.categories = new Categories([tree as never], { parse: true });
  Object.assign(context.collections, { genders: new Enums(), professions: new Enums() });
});

afterEach(() => void vi.useRealTimers());

/** Whoever still listens to what outlives a page, and the timers and frames that still wait. */
function countLeftovers() {
  const outliving = { pubsub, state, viewstack, categories: context.collections.categories };
  const listeners = Object.entries(outliving).map(([name, emitter]) => {
    // Reads the emitter's own table, which maps each event to a list of its listeners: { a: [f,
    // g], b: [h] } counts as 3. An emitter that nobody has listened to yet may have no table and
    // counts as 0.
    const { _events = {} } = emitter as { _events?: Record<string, unknown[]> };
    return [name, Object.values(_events).flat().length];
  });
  // One number for each emitter and one for the timers, so a failing comparison names the place
  // where something stayed behind.
  return { ...Object.fromEntries(listeners), timers: vi.getTimerCount() };
}

test.each(Object.entries(pages))('nothing stays behind after %s', (_name, open) => {
  // This page stays below throughout. The second gives its entry time to end, so the count that
  // follows is a steady one.
  push(new PageView({ state }));
  vi.advanceTimersByTime(1000);
  const before = countLeftovers();

  // One stay is short and closes without animation, the other is long and closes with it. Both are
  // compared with the same first count, so what the first round leaves can't hide in the second.
  for (const [stay, animated] of [
    [100, false],
    [1000, true],
  ] as const) {
    open();
    vi.advanceTimersByTime(stay);
    // The plain page and the one just opened. Without this check a page that never opened would
    // leave nothing behind and pass.
    expect(viewstack.size()).toBe(2);
    viewstack.popView({ animated });
    // Only after the page has been closed, so that an answer which starts listening or sets a
    // timer again shows in the count. The splice empties the shared array, and no request is
    // answered twice.
    for (const { answer } of requests.splice(0)) answer({ text: 'Too late' });
    vi.advanceTimersByTime(1000);
    expect(countLeftovers()).toEqual(before);
  }
});
