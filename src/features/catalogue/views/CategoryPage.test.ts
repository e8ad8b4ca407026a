/*
 * Opens category pages on a real view stack and taps through them as a shopper would, checking the
 * visible buttons, the reported screens and the search that results. The tree is built in the
 * setup, and the product search is stubbed. Time is faked, so the helpers that read buttons first
 * let delays and animations run out.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import {
  type Context,
  context,
  pubsub,
  State,
  setLocale,
  setTranslations,
  ViewStack,
} from '#framework';
import { loadConfiguration } from '#shell';
import texts from '../../../../locales/it_IT/default.json';
import { openCategoryPage } from '../controllers/categories';
import { Categories } from '../models/Category';
import { SearchProducts } from '../models/SearchProducts';

/**
 * Stubbed on the prototype, so that lists created later by the pages send no request either.
 */
const fetch = vi.spyOn(SearchProducts.prototype, 'fetch').mockReturnValue(undefined as never);
let viewstack: ViewStack;
let screens: string[];

const category = (id: string, name: string, subcategories: object[] = []) => ({
  id,
  name,
  pk: `pk-${id}`,
  subcategories,
});

beforeEach(() => {
  vi.useFakeTimers();
  // Forgets the recorded calls but keeps the stubbed return value.
  vi.clearAllMocks();
  loadConfiguration();
  setTranslations({ default: { it_IT: texts } });
  setLocale('it_IT');
  viewstack = new ViewStack();
  document.body.replaceChildren(viewstack.el);
  const state = new State({ viewstack });
  // The index maps must be in the context before the tree is built, as its categories enter
  // themselves there.
  Object.assign(context, {
    categoriesIndex: new Map(),
    categoriesIndexByUrl: new Map(),
    loadingScreen: { show() {}, hide() {} },
    settings: { get: () => '' },
    tabs: { getActiveState: () => state },
  } as object as Context);
  const tree = category('C', 'Catalogo', [
    category('C2', 'TV', [
      category('C21', 'Televisori', [category('C2101', 'TV LED'), category('C2102', 'TV OLED')]),
      category('C22', 'Decoder', [category('C2201', 'Digitale terrestre')]),
    ]),
  ]);
  const categories = new Categories([tree as never], { parse: true });
  Object.assign(context, { collections: { categories } });

  screens = [];
  // Collects the names of the screens in the order they are reported; other analytics events are
  // passed over.
  pubsub.on('analytics', (payload, name) => {
    if (name === 'screenView') screens.push((payload as { screenName: string }).screenName);
  });
});

afterEach(() => {
  // Without this, the listener of an earlier test would add every screen a second time.
  pubsub.off();
  vi.useRealTimers();
});

/** The buttons that can be tapped once everything stands still. */
function readButtons() {
  // Runs the timers of the last tap, then finishes the animations, so hidden rows no longer count
  // as visible.
  vi.advanceTimersByTime(1000);
  for (const animation of document.getAnimations()) animation.finish();
  // The option also rules out buttons hidden by the CSS visibility property, which the plain check
  // lets through.
  return [...viewstack.el.querySelectorAll('button')].filter(button =>
    button.checkVisibility({ visibilityProperty: true }),
  );
}

const findButton = (name: string) =>
  readButtons().find(button => button.textContent!.trim() === name)!;

const readNames = () => readButtons().map(button => button.textContent!.trim());

test('an open row takes the place of the others', async () => {
  await openCategoryPage('C2');
  expect(readNames()).toEqual(['Televisori', 'Decoder']);
  findButton('Televisori').click();
  expect(readNames()).toEqual(['Televisori', 'Tutto in Televisori', 'TV LED', 'TV OLED']);
  findButton('Televisori').click();
  expect(readNames()).toEqual(['Televisori', 'Decoder']);
  // Opening the row reports a screen of its own; closing it reports none.
  expect(screens).toEqual(['/tv', '/tv/televisori']);
});

test('a second-level category opens as a row of the first level', async () => {
  await openCategoryPage('C22');
  expect(readNames()).toEqual(['Decoder', 'Tutto in Decoder', 'Digitale terrestre']);
  // The first level is reported before the row, although the second-level id was asked for.
  expect(screens).toEqual(['/tv', '/tv/decoder']);
});

test('a nervous double tap on an entry opens one list', async () => {
  await openCategoryPage('C21');
  // Looked up once and kept: a second lookup would move the clock by a second, and the taps would
  // no longer be a double tap.
  const entry = findButton('TV OLED');
  entry.click();
  entry.click();
  // The category page and one product list.
  expect(viewstack.size()).toBe(2);
  expect(fetch.mock.calls.map(([options]) => options!.data)).toEqual([
    { fixedFilters: { 'categories.lvl3': ['C2102'] }, ruleContexts: ['pk-C2102'] },
  ]);
});
