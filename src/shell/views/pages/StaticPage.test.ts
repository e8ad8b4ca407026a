/*
 * Checks pages of the CMS in a browser: their drawing, links, failures and use in a dialog. Most
 * page tests go through show(), which puts the text into the collection beforehand, so that no
 * request needs an answer. The tests of failures and of the collection start with an empty
 * collection instead and answer the held requests one by one, in the order in which they were
 * made.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { page as screen } from 'vitest/browser';
import { type Context, context, Events, env, ViewStack } from '#framework';
import { mount } from '../../../examples/Example';
import { staticPageExample } from '../../../examples/StaticPageExample';
import { holdRequests } from '../../../framework/requestsFixture';
import { loadConfiguration } from '../../configuration';
import { StaticPages } from '../../models/StaticPages';
import { screens } from '../../screens';
import { StaticModal } from './StaticModal';
import { StaticPage, type StaticPageOptions } from './StaticPage';

/**
 * Shared by all tests and emptied before each, so the indexes below count from the start of a
 * test.
 */
const requests = holdRequests();
const openUrl = vi.fn();
const loadingScreen = { show: vi.fn(), hide: vi.fn() };

beforeEach(() => {
  vi.clearAllMocks();
  requests.length = 0;
  loadConfiguration();
  env.STATIC_URLS = ['https://static1.zelvaro.example'];
  env.WEB_SITE_URL = 'https://www.zelvaro.example/online';
  Object.assign(context, { page: { openUrl } as object as Context['page'], loadingScreen });
});

/** Shows a page with this text. */
async function show(text: string, options: Partial<StaticPageOptions> = {}) {
  // The key matches that of the page below; this is how the page finds its text without the
  // server.
  const staticPages = new StaticPages([{ key: 'privacy', title: 'Privacy', text }]);
  Object.assign(context, { collections: { staticPages } });
  const page = new StaticPage({ key: 'privacy', animated: false, ...options });
  document.body.replaceChildren(page.el);
  page.render();
  await vi.waitFor(() => expect(page.rendered).toBe(true));
  return page;
}

test('a page of the CMS has its title in the bar and its pictures from the static hosts', async () => {
  mount(staticPageExample);
  await expect.element(screen.getByText('Reso e recesso')).toBeVisible();
  expect(document.querySelector('img')!.src).toBe(
    'https://static1.zelvaro.example/online/_ui/pages/return.svg',
  );
  // The link has become another element: of its own classes only "button" is carried over.
  expect(screen.getByText('Vai ai tuoi ordini').element().className).toBe(
    'eve-link js-eve-link button',
  );
});

// "online/" names no page, so the key "privacy" of the page at hand completes it. "/online/faq"
// merely loses its slash, "/faq" gains "online/", and data-navigate wins over the href "#". Full
// addresses stay as they are, also for an area of an image map.
test.each([
  ['<a href="online/">', 'online/privacy'],
  ['<a href="/online/faq">', 'online/faq'],
  ['<a href="/faq">', 'online/faq'],
  ['<a href="#" data-navigate="pages/cookies">', 'online/pages/cookies'],
  ['<a href="https://www.other.example/?q=tv">', 'https://www.other.example/?q=tv'],
  ['<a href="https://shop.zelvaro.example/tv">', 'https://shop.zelvaro.example/tv'],
  ['<map><area href="https://www.other.example/">', 'https://www.other.example/'],
])('a tap on %s opens %s', async (link, address) => {
  // In the row with the map the closing tag matches nothing, and the HTML parser drops it.
  await show(`${link}Apri</a>`);
  // A click through the DOM also reaches the area, which has no picture here and so nothing on the
  // screen to tap.
  document.querySelector<HTMLElement>('.eve-link')!.click();
  // Demands exactly one call, with the address as its only argument.
  expect(openUrl.mock.calls).toEqual([[address]]);
});

test('without links a tap opens nothing', async () => {
  await show('<a href="/faq">Apri</a>', { disableLink: true });
  document.querySelector<HTMLElement>('.eve-link')!.click();
  expect(openUrl).not.toHaveBeenCalled();
});

// Blanks are a text for the model, so no retry appears, yet nothing is drawn. The title "Privacy"
// of the model is not taken over either.
test('a text of blanks draws nothing and keeps the title of the caller', async () => {
  const page = await show(' \n ', { title: 'Informazioni' });
  expect(page.el.childNodes).toHaveLength(0);
  expect(page.getNavigationBar()!.options).toHaveProperty('center.textContent', 'Informazioni');
});

// The first round passes the banner and the second does not. Over both rounds each of the two ways
// must be taken once.
test('the cookie button leads back to the consent banner, or asks about cookies', async () => {
  const cookieButton = '<button class="manage-cookie-cta">Cookie</button>';
  const oneTrustBannerPageRef = { onMoreInfo: vi.fn() };
  screens.askAboutCookies = vi.fn();
  for (const options of [{ oneTrustBannerPageRef }, {}]) {
    await show(cookieButton, options);
    document.querySelector<HTMLElement>('.manage-cookie-cta')!.click();
  }
  expect(oneTrustBannerPageRef.onMoreInfo).toHaveBeenCalledOnce();
  expect(screens.askAboutCookies).toHaveBeenCalledOnce();
});

test('a page that fails says so, and comes by itself with the connection', async () => {
  // Events gives this object trigger(), with which the test plays the return of the connection.
  const network = Object.assign({}, Events);
  const collections = { staticPages: new StaticPages() };
  Object.assign(context, { collections, network } as unknown as Context);
  const page = new StaticPage({ key: 'privacy', animated: false });
  document.body.replaceChildren(page.el);
  // The page has asked for its text on creation; the test never calls render() itself.
  requests[0]!.answer({}, 500);
  await screen.getByRole('button', { name: 'Riprova' }).click();
  // An answer without a text counts as a failure too, even with status 200.
  requests[1]!.answer({}, 200);
  await expect.element(screen.getByText('Non siamo riusciti a caricare la pagina.')).toBeVisible();

  network.trigger('online');
  requests[2]!.answer({ title: 'Privacy', text: 'I tuoi dati' });
  await expect.element(screen.getByText('I tuoi dati')).toBeVisible();
  // Once the text is there, a new connection must not ask again: the count stays at three.
  network.trigger('online');
  expect(requests).toHaveLength(3);
  expect(screen.getByRole('button', { name: 'Riprova' }).elements()).toEqual([]);
});

test('a page is asked for once, and again after a failure', () => {
  const pages = new StaticPages();
  const done = vi.fn();
  const page = pages.getPage('/summer', done);
  // The slash of the key is not doubled in the address.
  expect(requests[0]!.url).toMatch(/zel\/pages\/summer$/);
  requests[0]!.answer({}, 500);
  expect(done).toHaveBeenCalledTimes(1);

  pages.getPage('/summer', done);
  requests[1]!.answer({ title: 'Estate', text: 'Saldi' });
  // This is the model from the first call: the second request has filled it instead of making a
  // new one.
  expect(page.get('title')).toBe('Estate');

  pages.getPage('/summer', done);
  // One call for the failure, one for the answer and one for the page already loaded, which needs
  // no third request.
  expect(done).toHaveBeenCalledTimes(3);
  expect(requests).toHaveLength(2);

  // Every plain object inherits a property of this name. The key must still count as a page not
  // yet loaded.
  pages.getPage('constructor', done);
  expect(requests).toHaveLength(3);
});

test('a page in a dialog closes the dialog, which calls back then', async () => {
  const staticPages = new StaticPages([{ key: 'privacy', title: 'Privacy', text: 'I tuoi dati' }]);
  const viewstack = new ViewStack();
  document.body.replaceChildren(viewstack.el);
  Object.assign(context, { collections: { staticPages }, viewstack });
  const callback = vi.fn();
  StaticModal.showModal({ key: 'privacy' }, callback);
  await expect.element(screen.getByText('I tuoi dati')).toBeVisible();
  // Opening the dialog alone must not call back.
  expect(callback).not.toHaveBeenCalled();

  await screen.getByRole('button', { name: 'Chiudi' }).click();
  // The dialog was pushed with an animation, so the test waits for the callback instead of
  // expecting it right after the tap.
  await vi.waitFor(() => expect(callback.mock.calls).toEqual([[false]]));
  expect(viewstack.size()).toBe(0);
});
