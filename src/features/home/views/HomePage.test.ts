/*
 * Runs the home page in a real document with its navigation and view stack, while requests are
 * held until a test answers them. The tests tap buttons by their text and wait for what the page
 * then shows. They cover failures and retries, the single loading of the flyer, and the scroll
 * place of each panel.
 */
import { afterEach, beforeEach, expect, type Mock, test, vi } from 'vitest';
import { Cache, type Context, context, NavigationView, pubsub, State, ViewStack } from '#framework';
import { type Collections, loadConfiguration } from '#shell';
import { holdRequests } from '../../../framework/requestsFixture';
import { Algolia } from '../../catalogue/models/Algolia';
import { ComparedProducts } from '../../catalogue/models/ComparedProducts';
import { HomePage } from './HomePage';

const requests = holdRequests();
let page: HomePage;
let events: unknown[];

beforeEach(() => {
  loadConfiguration();
  // The array is shared by the tests, so requests left over from the last one would be answered by
  // mistake.
  requests.length = 0;
  events = [];
  const viewstack = new ViewStack();
  const state = new State({ viewstack });
  const navigation = new NavigationView({ state });
  // The navigation needs the state to be built, and the state needs the navigation, so it is set
  // afterwards.
  state.set({ navigation });
  document.body.replaceChildren(navigation.el, viewstack.el);
  // Has to be complete before the page is created: the bar asks `auth` in its constructor.
  Object.assign(context, {
    algolia: new Algolia({ appId: 'app', apiKey: 'key' }),
    auth: { isLoggedIn: () => Boolean(context.user) },
    cache: new Cache(),
    categoriesIndex: new Map(),
    collections: { comparedProducts: new ComparedProducts() } as Collections,
    configuration: { get: () => 0 },
    loadingScreen: { show() {}, hide() {} },
    settings: { get: () => '' },
    user: undefined,
  } as object as Context);
  pubsub.on('analytics', (_payload, name) => events.push(name));
  page = new HomePage({ state, animated: false });
  viewstack.pushView(page);
});

afterEach(() => {
  // The page goes first, then any listener left on `pubsub`, among them the one that collects the
  // events.
  page.destroy();
  pubsub.off();
});

/**
 * Waits until a request for the path has been made and takes it out of the list, so that a second
 * call answers the next one and not the same again.
 */
async function answer(path: string, body: object, status?: number) {
  const find = () => requests.findIndex(({ url }) => url.includes(path));
  await vi.waitFor(() => expect(find()).toBeGreaterThan(-1));
  requests.splice(find(), 1)[0]!.answer(body, status);
}

const list = 'fullcomponentlist';
const withFlyer = {
  zelAppComponents: [{ uid: 'F', compType: 'FLYER', canvasCode: 'volantino_1' }],
};

const tap = async (text: string) => {
  // Both panels stay in the document with one of them hidden, so a button counts only if it can be
  // seen.
  const find = () =>
    [...document.querySelectorAll('button')].find(
      button => button.textContent?.trim() === text && button.checkVisibility(),
    );
  await vi.waitFor(() => expect(find()).toBeDefined());
  find()!.click();
};
const shows = (text: string) => vi.waitFor(() => expect(page.el.textContent).toContain(text));

test('a list that could not be loaded says so, and is asked for again', async () => {
  await answer(list, {}, 500);
  await shows('Non siamo riusciti a caricare la pagina');
  await tap('Riprova');
  await answer(list, withFlyer);
  await vi.waitFor(() => expect(page.el.textContent).not.toContain('Non siamo riusciti'));
});

test('the flyer is loaded once its list is there, again after a failure, and then kept', async () => {
  // The search itself is replaced, so no request for products is held. The first call fails, the
  // second fills the collection as a real answer would.
  const search = vi.spyOn(page.offers, 'fetch') as Mock;
  search.mockImplementationOnce(({ error }) => error());
  search.mockImplementationOnce(({ success }) => {
    page.offers.add([{ code: 'A1', title: 'TV' }]);
    success();
  });
  await tap('Volantino');
  // The panel is open, but which flyer to load is not known before the list has come.
  expect(search).not.toHaveBeenCalled();
  await answer(list, withFlyer);
  await shows('Non siamo riusciti a caricare il volantino');
  await tap('Riprova');
  await shows('TV');

  // Leaving the panel and coming back must not search again: the two calls are the failure and the
  // retry.
  await tap('My Zelvaro');
  await tap('Volantino');
  expect(search).toHaveBeenCalledTimes(2);
  const data = { fixedFilters: { 'canvas.code': ['volantino_1'] } };
  expect(search).toHaveBeenLastCalledWith(expect.objectContaining({ data }));
  expect(events.filter(name => String(name).startsWith('tab-'))).toEqual([
    'tab-volantino',
    'tab-myzelvaro',
    'tab-volantino',
  ]);
});

test('each panel keeps its place', async () => {
  const style = document.createElement('style');
  // Gives the panels more height than the scroller, as without it there would be nothing to
  // scroll.
  style.textContent = '.scroller > div { height: 9000px } .scroller { max-height: 500px }';
  page.el.before(style);
  const scrollTo = (top: number) => page.el.querySelector('.scroller')!.scrollTo(0, top);
  const getPlace = () => page.el.querySelector('.scroller')!.scrollTop;
  await answer(list, {});
  await tap('My Zelvaro');
  scrollTo(3000);
  await tap('Volantino');
  // A panel that was not scrolled yet starts at the top, although both share one scroller.
  expect(getPlace()).toBe(0);
  scrollTo(500);
  await tap('My Zelvaro');
  expect(getPlace()).toBe(3000);
  await tap('Volantino');
  expect(getPlace()).toBe(500);
});

test('a shop without a flyer says so', async () => {
  // The answer holds no flyer component, so the panel has no code to search with.
  await answer(list, {});
  await tap('Volantino');
  await shows('Al momento non c’è un volantino');
});
