/*
 * Drives the whole store page in a browser, with a recorded platform in place of map, files and
 * position. The fake map writes the title and tap handler of its markers into one shared Map, so a
 * test reads the map through its titles and taps by calling a handler. Position, view stack and
 * heard screen names are shared too, and are set anew before each test. Most tests begin with
 * open(), which returns once three stores have arrived, and then poll, because map and list follow
 * later.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { page } from 'vitest/browser';
import { Cache, type Context, context, pubsub, Settings, State, ViewStack } from '#framework';
import { type GeoPoint, type Platform, recordPlatform } from '#platform';
import { AppNavigationView, type Collections, loadConfiguration } from '#shell';
import { holdRequests } from '../../../framework/requestsFixture';
import { openStoreDetailPage } from '../controllers/stores';
import { Geolocation } from '../models/Geolocation';
import { Store } from '../models/Store';
import { StoresPage } from './StoresPage';

const requests = holdRequests();
/**
 * All lie on longitude 12, so latitude alone makes the distance: 45.46 against the shopper's 45.4
 * is 0.06 degrees, about 6.7 km, which the list shows as "6km". Two stores share the town Roma,
 * but only one has it in its name.
 */
const stores = [
  { code: '1', name: 'MI1', nameForWeb: 'Milano Centro', town: 'Milano', latitude: 45.46 },
  { code: '2', name: 'RM1', nameForWeb: 'Roma EUR', town: 'Roma', latitude: 41.83 },
  { code: '3', name: 'RM2', nameForWeb: 'Fiumicino', town: 'Roma', latitude: 41.77 },
].map(({ town, latitude, ...store }) => ({
  ...store,
  geoPoint: { latitude, longitude: 12 },
  address: { line1: 'Via Verdi', line2: '1', town },
}));
const file = JSON.stringify({ options: { created: '2026-01-01', ttl: null }, models: { stores } });

/** What stands on the map, and what a tap on it does. */
const markers = new Map<string, () => void>();
/**
 * Kept outside the fake map so that tests can read where a flight went, or let one fail.
 */
const flyTo = vi.fn<(place: GeoPoint) => Promise<void>>();
const maps = {
  create: async () => ({
    addMarker({ title }) {
      // The shopper's own mark counts among the titles too, but a tap on it does nothing.
      markers.set(title, () => {});
      return { moveTo() {}, setPicture() {} };
    },
    addCluster: () => ({
      // The view pairs markers with stores by index, so the answer must keep the order of what was
      // added. The title goes along because remove() needs it to find the entry again.
      add: added =>
        added.map(({ title, onTap }) => {
          markers.set(title, onTap!);
          return { title, moveTo() {}, setPicture() {} };
        }),
      remove(removed) {
        for (const marker of removed)
          markers.delete((marker as unknown as { title: string }).title);
      },
    }),
    show() {},
    goBack() {},
    flyTo,
    remove() {},
  }),
} satisfies Platform['maps'];

let position: Partial<GeolocationPosition> | undefined;
let viewstack: ViewStack;
let heard: unknown[];

beforeEach(async () => {
  await page.viewport(390, 700);
  loadConfiguration();
  localStorage.clear();
  markers.clear();
  // Emptied in place, since the fixture and the tests hold the same array.
  requests.length = 0;
  // Drops the calls and any queued rejection of the test before; from here each flight arrives at
  // once.
  flyTo.mockReset().mockResolvedValue();
  position = { coords: { latitude: 45.4, longitude: 12 } as GeolocationCoordinates };
  recordPlatform({
    maps,
    files: { read: async () => file, write: async () => {} },
    position: {
      // No position stands for a refusal: code 1 is PERMISSION_DENIED in the Geolocation API.
      getCurrentPosition: (success, error) =>
        position
          ? success(position as GeolocationPosition)
          : error!({ code: 1 } as GeolocationPositionError),
      // Never calls back, so a new position is only seen when the page asks for it again.
      watchPosition: () => 1,
      clearWatch() {},
    },
  });
  viewstack = new ViewStack({ className: 'viewstack' });
  const state = new State({ viewstack });
  document.body.replaceChildren(new AppNavigationView({ state }).el, viewstack.el);
  // The views import this same context object, so it is filled in place rather than replaced.
  Object.assign(context, {
    auth: { isLoggedIn: () => false },
    cache: new Cache(),
    collections: {} as Collections,
    geolocation: new Geolocation(),
    loadingScreen: { show() {}, hide() {} },
    settings: new Settings(),
    tabs: { getActiveState: () => state },
  } as object as Context);
  heard = [];
  pubsub.on('analytics', (payload, _name) => {
    if ('screenName' in payload) heard.push(payload.screenName);
  });
});

afterEach(() => {
  pubsub.off();
  viewstack.destroy();
});

/** Opens the tab and waits until all stores are there. */
async function open(options = {}) {
  const state = context.tabs.getActiveState()!;
  const stores = new StoresPage({ state, animated: false, ...options });
  viewstack.pushView(stores);
  // Until the page has made the collection this is undefined; the expectation then throws and
  // waitFor tries again.
  await vi.waitFor(() => expect(context.collections.storesFiltered).toHaveLength(3));
  return stores;
}

const listed = () =>
  [...document.querySelectorAll<HTMLElement>('.stores-list-item')]
    .filter(cell => cell.checkVisibility({ visibilityProperty: true }))
    .map(cell => cell.querySelector('h2')?.textContent);
/**
 * A Map keeps the order of insertion: first the stores, then the shopper, who is added after them.
 */
const shown = () => [...markers.keys()];

/**
 * A closing card stays in the document for 700 ms with the class "leaving", and counts as closed
 * from the start.
 */
const isCardOpen = () => document.querySelector('.map-info-view:not(.leaving)') !== null;

test('shows the stores on a map or as a list, and the shopper on the way', async () => {
  await open();
  await expect.poll(shown).toEqual(['Milano Centro', 'Roma EUR', 'Fiumicino', 'La tua posizione']);
  expect(listed()).toEqual([]);
  await page.getByText('Elenco').click();
  await expect.poll(listed).toEqual(['Milano Centro', 'Roma EUR', 'Fiumicino']);
  await expect.element(page.getByText('6km')).toBeVisible();
  expect(heard).toEqual(['storepage/map', 'storepage/list']);
});

test('typing narrows list and map, and marks the words', async () => {
  await open();
  await expect.poll(shown).toHaveLength(4);
  const search = page.getByRole('searchbox');
  await search.fill('roma');
  await expect.poll(listed).toEqual(['Roma EUR', 'Fiumicino']);
  expect(shown()).toEqual(['Roma EUR', 'Fiumicino', 'La tua posizione']);
  const marked = [...document.querySelectorAll<HTMLElement>('.searched-words')];
  // One mark in the name "Roma EUR" and one in the address of each of the two stores.
  expect(marked.map(({ textContent }) => textContent)).toEqual(['Roma', 'Roma', 'Roma']);

  // The reset must not bring back what the search has left out. Nothing is polled here: filter and
  // markers have to follow within the same call.
  context.collections.stores.trigger('reset'); // the answer of the server
  expect(context.collections.storesFiltered).toHaveLength(2);
  expect(shown()).toHaveLength(3);
  await search.fill('atlantide');
  await expect.element(page.getByText('Non abbiamo trovato nessun negozio')).toBeVisible();
  await search.fill('');
  await expect.poll(listed).toHaveLength(3);
  // Only the number is compared, since the marker of Milano is added anew and now comes last.
  expect(shown()).toHaveLength(4);
});

test('a tab that begins anew has forgotten the search', async () => {
  await open();
  await expect.poll(shown).toHaveLength(4);
  await page.getByRole('searchbox').fill('roma');
  await expect.poll(shown).toHaveLength(3);
  viewstack.clearStack();
  // The check is within open(): with "roma" still in force it would wait for three stores and find
  // two.
  await open(); // with all stores
});

test('the answer of the server leaves the list where it was scrolled', async () => {
  await open({ changeStatus: 'list' });
  await expect.poll(listed).toHaveLength(3);
  // Three rows of 250 make 750, more than the viewport's 700, so there is something to scroll.
  const list = document.querySelector('.store-list')!;
  list.scrollTo(0, 100);
  const { stores } = context.collections;
  stores.reset([...stores.models, new Store({ code: '4', nameForWeb: 'Ostia' })]);
  await expect.poll(listed).toHaveLength(4);
  expect(list.scrollTop).toBe(100);
});

test('a map that can not be loaded is asked for again, and who insists hears why', async () => {
  const failures = [new Error('offline'), new Error('still')];
  const create = vi.spyOn(maps, 'create');
  for (const failure of failures) create.mockRejectedValueOnce(failure);
  const onError = vi.fn();
  pubsub.on('error', onError);
  // Without a connection, even a tap on the button would count as not insisting, and the error
  // would be swallowed.
  context.online = true;
  await open();
  await page.getByRole('button', { name: 'Riprova' }).click();
  // The first failure came from the map starting by itself and stays silent; only the one after
  // the tap is reported.
  await vi.waitFor(() => expect(onError.mock.calls).toEqual([[failures[1]]]));
  await page.getByRole('button', { name: 'Riprova', disabled: false }).click();
  await expect.poll(shown).toHaveLength(4);
  await expect.element(page.getByText('la mappa')).not.toBeInTheDocument();
  // Two failures and the attempt that succeeded.
  expect(create).toHaveBeenCalledTimes(3);
});

test('a refused position leaves everything else in use', async () => {
  position = undefined;
  await open({ changeStatus: 'list' });
  await expect.poll(() => context.cache.get('geo:enabled')).toBe(false);
  await expect.poll(listed).toEqual(['Milano Centro', 'Roma EUR', 'Fiumicino']);
  await page.getByText('Mappa').click();
  // Without a position there is no fourth marker.
  await expect.poll(shown).toEqual(['Milano Centro', 'Roma EUR', 'Fiumicino']);
  const locate = page.getByLabelText('La mia posizione');
  await expect.element(locate).not.toBeVisible();

  position = { coords: { latitude: 45, longitude: 12 } as GeolocationCoordinates };
  pubsub.trigger('resume'); // allowed in the settings meanwhile
  await expect.element(locate).toBeVisible();
  await locate.click();
  // No card is opened in this test, so the only flight is the one asked for by the button.
  await vi.waitFor(() => expect(flyTo).toHaveBeenCalledOnce());
  expect(flyTo.mock.lastCall![0]).toEqual({ latitude: 45, longitude: 12 });
});

test('a tap on a marker shows the card of the store, and a tap beside it closes it', async () => {
  await open();
  await expect.poll(shown).toHaveLength(4);
  markers.get('Roma EUR')!();
  await expect.poll(isCardOpen).toBe(true);
  // The overlay is clicked near its corner, because the card lies over its middle.
  await page.getByRole('button', { name: 'Chiudi' }).click({ position: { x: 10, y: 10 } });
  await expect.poll(isCardOpen).toBe(false);

  openStoreDetailPage(context.collections.stores.get('1')!); // a link
  // The card of Roma may still be leaving, so the text tells whether the new one has come.
  await expect
    .poll(() => document.querySelector('.map-info-view')?.textContent)
    .toContain('Milano');
  viewstack.popView();
  flyTo.mockRejectedValueOnce(new Error('The map has lost its place'));
  // Keeps the expected error from reaching the browser as an uncaught one.
  const report = vi.spyOn(window, 'reportError').mockReturnValue();
  await expect.poll(() => document.querySelector('.map-info-view')).toBeNull();
  markers.get('Roma EUR')!();
  await vi.waitFor(() => expect(report).toHaveBeenCalledOnce());
  // The failed flight must have reset the card's state; if it were still "opening" for this store,
  // a second tap would be ignored.
  markers.get('Roma EUR')!();
  await expect.poll(isCardOpen).toBe(true);
});

test('stores that can not be loaded are asked for again', async () => {
  recordPlatform({});
  const state = context.tabs.getActiveState()!;
  // Not through open(), which would wait for three stores that don't come at first.
  viewstack.pushView(new StoresPage({ state, animated: false }));
  // The pages of other tests may still ask for newer lists.
  const receive = (path: string) =>
    vi.waitUntil(() => requests.find(({ url }) => url.includes(path)));
  (await receive('stores.json')).answer('', 404); // the packaged list
  (await receive('/zel/stores')).answer('', 500);
  // Otherwise the next search for "stores.json" would find the request that was already answered.
  requests.length = 0;
  await page.getByRole('button', { name: 'Elenco' }).click();
  await page.getByRole('button', { name: 'Riprova' }).click();
  (await receive('stores.json')).answer(JSON.parse(file));
  await expect.poll(listed).toHaveLength(3);
});
