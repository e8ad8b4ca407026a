/*
 * Opens the page of a store in a browser and checks what it shows and where its buttons lead. The
 * page first appears from a short record, then the held request is answered with the details that
 * the test is about. Calls to the platform are recorded and openUrl is a spy, so no address is
 * really opened. The context is partly stubbed and set up anew before each test.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { page } from 'vitest/browser';
import { Cache, type Context, context, device, pubsub, State, ViewStack } from '#framework';
import { recordPlatform } from '#platform';
import { type Collections, loadConfiguration } from '#shell';
import { holdRequests } from '../../../framework/requestsFixture';
import { User } from '../../account/models/User';
import { openStoreDetailPage } from '../controllers/stores';
import { Geolocation } from '../models/Geolocation';
import type { StoreRecord } from '../models/Store';
import { Stores } from '../models/Stores';

const requests = holdRequests();
const openUrl = vi.fn();
/**
 * The blanks and the slash are there on purpose: the number has to reach the phone as 0832555010.
 */
const address = { formattedAddress: 'Via Roma 1, 73100 Lecce', phone: ' 0832 / 555 010' };
const record: StoreRecord = {
  code: '1',
  name: 'LE1',
  nameForWeb: 'Lecce',
  address,
  whatsappContact: '0039 333 555 0100',
};
/**
 * The stubbed auth reads this at each call, so a test can sign the shopper in halfway through.
 */
let isLoggedIn: boolean;
let calls: unknown[][];

beforeEach(() => {
  loadConfiguration();
  isLoggedIn = false;
  requests.length = 0;
  openUrl.mockReset();
  calls = recordPlatform({ inAppBrowser: { open: () => ({}) as never } });
  const viewstack = new ViewStack();
  document.body.replaceChildren(viewstack.el);
  const state = new State({ viewstack });
  Object.assign(context, {
    auth: { isLoggedIn: () => isLoggedIn },
    cache: new Cache(),
    collections: {} as Collections,
    geolocation: new Geolocation(),
    loadingScreen: { show() {}, hide() {} },
    page: { openUrl },
    tabs: { getActiveState: () => state },
    uikit: { PageView: { duration: 0, deltaPageRender: 0 } },
    viewstack,
  } as object as Context);
  // The context outlives a test, and the user of an earlier one would otherwise still be in it.
  delete context.user;
});

/** Opens the page of a store, and lets the server answer with the rest. */
async function open(details: Partial<StoreRecord> = {}) {
  const stores = new Stores([record], { parse: true });
  context.collections.stores = stores;
  openStoreDetailPage(stores.first()!);
  // The heading is awaited before the answer, so it must come from the record that was already
  // known.
  await expect.element(page.getByRole('heading', { name: 'Lecce' })).toBeVisible();
  requests.shift()!.answer({ ...record, ...details });
  return stores;
}

const tap = (name: string) => page.getByRole('button', { name }).click();

test('shows what the store offers, and when', async () => {
  await open({
    features: [{ key: 'StorePayment' }],
    openingTimes: 'Lun - Ven 9 - 20<hr/>Sab 9 - 21<br><br><script>alert(1)</script>Dom chiuso',
    specialOpeningsVisible: true,
    specialOpenings: '<b>25 aprile</b>',
    specialClosing: 'Natale',
  });
  // The payment feature alone is enough for this button. The club button stands beside it, but
  // disabled.
  await expect.element(page.getByRole('button', { name: 'Clicca e Ritira' })).toBeEnabled();
  await expect.element(page.getByRole('button', { name: 'Zelvaro Club' })).toBeDisabled();
  const times = [...document.querySelectorAll('.times')].map(section => section.innerHTML);
  // The rule between two days becomes a line break, the doubled break leaves no empty line, and
  // the script loses its tags but keeps its text. The closing at Christmas has a text but not its
  // flag, and so gets no section. The comments that lit leaves in the markup are removed before
  // comparing.
  expect(times.map(html => html.replace(/<!--.*?-->/g, ''))).toEqual([
    '<h2>Orari di apertura</h2><p>Lun - Ven 9 - 20<br>Sab 9 - 21<br>alert(1)Dom chiuso</p>',
    '<h2>Apertura straordinaria</h2><p><b>25 aprile</b></p>',
  ]);
});

// The prefix 0039 is dropped, or on Android replaced by +39, whose plus sign is written as %2B in
// a query.
test.each([
  [false, 'tel:0832555010', 'https://api.whatsapp.com/send?phone=3335550100'],
  [true, 'tel://0832555010', 'https://api.whatsapp.com/send?phone=%2B393335550100'],
])('calls and writes to the store (Android: %s)', async (isAndroid, phone, chat) => {
  vi.spyOn(device, 'isAndroid').mockReturnValue(isAndroid);
  await open();
  await tap('Chiama');
  await tap('WhatsApp');
  expect(calls.map(([, address]) => address)).toEqual([phone, chat]);
});

test('a banner is shown without what could do harm, and its links open in the app', async () => {
  await open({
    topHtmlBanner: `<a class="big" href="/online/booknow?store=1" onclick="alert(1)">
      <img src="/banner.jpg" alt="Prenota"><img src="//evil.example/x.jpg" alt="Altro"></a>
      <p class="mobile-hide">Solo sul sito</p>`,
  });
  const link = page.getByRole('link', { name: 'Prenota' });
  await link.click();
  expect(openUrl).toHaveBeenCalledExactlyOnceWith(
    expect.stringMatching(/\/online\/booknow\?store=1&tp=mobile-app$/),
  );
  const banner = document.querySelector('.free-banner')!;
  // The one match left is the picture from the own site. The picture of the other host, the hidden
  // paragraph, the click handler and the class are gone.
  expect(banner.querySelectorAll('img, .mobile-hide, [onclick], .big')).toHaveLength(1);
});

test('the favourite store changes at once, and back when the server refuses its shopper', async () => {
  const stores = await open();
  await expect.element(page.getByText('Imposta preferito')).not.toBeVisible();

  isLoggedIn = true;
  context.user = new User({ uid: 'giulia@example.com' });
  const save = vi.spyOn(context.user, 'saveFavouriteStoreId');
  // Calling back without an error stands for a save that worked.
  save.mockImplementation((_code, done) => done!());
  const other = stores.add({ code: '9', nameForWeb: 'Bari', favourite: true });
  // Signing in doesn't change the store, so it takes this event to make the page draw its button.
  pubsub.trigger('user:fetch', context.user);
  await tap('Imposta preferito');
  await expect.element(page.getByText('Rimuovi preferito')).toBeVisible();
  expect([save.mock.lastCall![0], other.isFavourite()]).toEqual(['1', false]);

  const onError = vi.fn();
  pubsub.on('error', onError);
  // This is the favourite the account has saved, and the one that comes back when the next save
  // fails.
  context.user.preference.parse({ info: '{"favouriteStoreId":"1"}' });
  const failure = { status: 500 } as JQuery.jqXHR;
  save.mockImplementation((_code, done) => done!(failure));
  await new Promise(resolve => setTimeout(resolve, 500)); // the guard against double taps
  await tap('Rimuovi preferito');
  expect(onError).toHaveBeenCalledWith(failure);
  expect(stores.getFavouriteStore()!.id).toBe('1');

  await new Promise(resolve => setTimeout(resolve, 500));
  // This save stays open until the test answers it by hand, after another shopper has signed in.
  // The failure then belongs to someone else: it is not shown, and the mark is not restored.
  save.mockImplementation(() => {});
  await tap('Rimuovi preferito');
  context.user = new User({ uid: 'luca@example.com' });
  save.mock.lastCall![1]!(failure);
  // One turn of the timers lets the pending promises finish before the test checks that nothing
  // has happened.
  await new Promise(resolve => setTimeout(resolve));
  expect(onError).toHaveBeenCalledOnce();
  expect(stores.getFavouriteStore()).toBeNull();
});

test('the strips of the store lead to their links', async () => {
  const nvtBanners = [{ uid: 'n1', mediaMobile: '/1.jpg', link: 'https://shop.example/1' }];
  const carousel = { uid: 'c1', title: 'Reparti', nvtBanners };
  // The list lies in a field of the same name within the field, which is how the page reads it.
  await open({ nvtBannerCarouselComponents: { nvtBannerCarouselComponents: [carousel] } });
  await tap('BannerNvtView');
  expect(openUrl).toHaveBeenCalledWith('https://shop.example/1');
  expect(document.body.textContent).not.toContain('Reparti');
});
