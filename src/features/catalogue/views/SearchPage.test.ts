/*
 * Uses the search page as a shopper would, with real typing and taps in a browser. Time is real
 * here, so the tests wait for what they expect instead of moving a clock. Requests pile up in
 * `requests` until a test answers them, which lets it choose order and moment; errors published on
 * `pubsub` gather in `errors`. Before each test both are emptied and a new page is put on a new
 * stack.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { page as tester, userEvent } from 'vitest/browser';
import { type Context, context, NavigationView, pubsub, State, ViewStack } from '#framework';
import { type Collections, loadConfiguration } from '#shell';
import { holdRequests } from '../../../framework/requestsFixture';
import { AdServer } from '../models/AdServer';
import { Algolia } from '../models/Algolia';
import { Categories } from '../models/Category';
import { ComparedProducts } from '../models/ComparedProducts';
import { RecentSearches } from '../models/RecentSearches';
import type { ProductsPage } from './ProductsPage';
import { SearchPage } from './SearchPage';

const requests = holdRequests();
vi.spyOn(AdServer.prototype, 'requestAds').mockResolvedValue([]);
let viewstack: ViewStack;
let page: SearchPage;
let field: HTMLInputElement;
let errors: unknown[];

beforeEach(async () => {
  loadConfiguration();
  localStorage.clear();
  // Emptied in place, since this is the very array that the fixture fills.
  requests.length = 0;
  errors = [];
  pubsub.on('error', error => errors.push(error));
  const categories = new Categories([{ id: 'C', name: 'Catalogo', subcategories: [] }] as never, {
    parse: true,
  });
  viewstack = new ViewStack();
  viewstack.el.className = 'viewstack';
  document.body.replaceChildren(new NavigationView({ viewstack }).el, viewstack.el);
  Object.assign(context, {
    algolia: new Algolia({ appId: 'app', apiKey: 'key' }),
    categoriesIndex: new Map(),
    categoriesIndexByUrl: new Map(),
    collections: {
      categories,
      comparedProducts: new ComparedProducts(),
      recentSearchesCollection: new RecentSearches(),
    } as Collections,
    loadingScreen: { show() {}, hide() {} },
    settings: { get: () => '' },
  } as object as Context);
  page = new SearchPage({ state: new State({ viewstack }), animated: false });
  viewstack.pushView(page);
  await vi.waitFor(() => expect(document.querySelector('input')).not.toBeNull());
  field = document.querySelector('input')!;
});

afterEach(() => {
  pubsub.off();
});

/**
 * Takes the oldest request that has no answer yet, and waits for one if need be.
 */
async function nextRequest() {
  await vi.waitFor(() => expect(requests).not.toEqual([]));
  return requests.shift()!;
}

/**
 * Each highlight carries two kinds of tags and an escaped "&", to show what becomes of markup in
 * an answer.
 */
const suggest = (...texts: string[]) => ({
  results: [{ hits: texts.map(query => ({ query, highlight: `<b>${query}</b> <em>&amp;</em>` })) }],
});

/**
 * The panels share the page, so rows of a hidden one are left out. The first child of a row holds
 * its text.
 */
const readRows = () =>
  [...page.el.querySelectorAll('.ui-list-item > :first-child')]
    .filter(row => row.checkVisibility())
    .map(row => row.textContent);

test('a letter costs one request, and its answer counts while the field holds the same text', async () => {
  await userEvent.click(field);
  await vi.waitFor(() => expect(page.status).toBe('recent_searches'));
  await userEvent.keyboard('tv');
  const [first, second] = [await nextRequest(), await nextRequest()];
  // Answered in reverse: the suggestions for "t" come last and must not replace those for "tv".
  second.answer(suggest('tv led', 'tv oled'));
  first.answer(suggest('tablet'));
  await vi.waitFor(() => expect(readRows()).toEqual(['tv led &', 'tv oled &']));
  // The answer had a `b` and an `em` in both rows, four in all; one per row is left.
  expect(page.el.querySelectorAll('em, b').length).toBe(2);

  await userEvent.keyboard('x');
  const late = await nextRequest();
  await userEvent.clear(field);
  expect(page.status).toBe('recent_searches');
  late.answer(suggest('tvx'));
  // Nothing is meant to happen, so there is no change to wait for; one frame gives a wrong redraw
  // the time to show.
  await new Promise(requestAnimationFrame);
  expect([page.status, requests]).toEqual(['recent_searches', []]);
});

test('whoever has left the field can still leave the search, or begin it anew', async () => {
  const tap = (name: string) => userEvent.click(tester.getByRole('button', { name }));
  const type = async () => {
    // `fill` sets the whole text at once, so one request follows, unlike the two for typed
    // letters.
    await userEvent.fill(field, 'tv');
    (await nextRequest()).answer(suggest('tv led'));
    await vi.waitFor(() => expect(readRows()).toEqual(['tv led &']));
  };
  await userEvent.click(field);
  await vi.waitFor(() => expect(page.status).toBe('recent_searches'));
  await type();
  await tap('Cancella il testo');
  await vi.waitFor(() => expect(page.status).toBe('recent_searches'));
  await type();
  field.blur();
  await new Promise(requestAnimationFrame);
  // Cancel must still be within reach although the field has lost the focus.
  await tap('Annulla');
  await vi.waitFor(() => expect(page.status).toBe('categories'));
});

test('what is searched for opens as a list, and is found again among the recent searches', async () => {
  for (const text of ['Radio', 'TV', 'tv']) {
    await userEvent.fill(field, text);
    await userEvent.keyboard('{Enter}');
    expect((viewstack.getView() as ProductsPage).options.title).toBe(text.toLowerCase());
    // Takes the list off again, so that the search page is back on top for the next text.
    viewstack.clearStack(1);
    await vi.waitFor(() => expect(field.checkVisibility()).toBe(true));
  }

  page.changeStatus('recent_searches');
  // The latest search stands first, and "TV" and "tv" share one row.
  await vi.waitFor(() => expect(readRows()).toEqual(['tv', 'radio']));
  await userEvent.click(page.el.querySelector('.js-remove')!);
  await vi.waitFor(() => expect(readRows()).toEqual(['radio']));
  // Removing a row must not open its search as well: the search page is still alone on the stack.
  expect(viewstack.size()).toBe(1);
});

test('a status without a panel leaves the categories in sight', () => {
  page.changeStatus('list');
  expect(page.getSubView('categories')!.el.hidden).toBe(false);
});

test('a scanned product that the shop lacks, and a failed search, are told', async () => {
  page.searchBarcode('8001234567897');
  // The answer does hold a product, but its `ean` differs from the scanned code, so it counts as
  // not found.
  (await nextRequest()).answer({ results: [{ hits: [{ code: 'A', ean: '8000000000000' }] }] });
  await vi.waitFor(() => expect(errors).toEqual(['Prodotto non trovato']));
  page.searchBarcode('8001234567897');
  (await nextRequest()).answer({}, 500);
  // A failed request is told as the error itself, with its status, and not as the text for a
  // missing product.
  await vi.waitFor(() => expect(errors[1]).toMatchObject({ status: 500 }));
});
