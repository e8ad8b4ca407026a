import { beforeEach, expect, test, vi } from 'vitest';
import { type Context, context, device, env, State, ViewStack } from '#framework';
import { recordPlatform } from '#platform';
import { loadConfiguration } from './configuration';
import { getParameterByName, openUrlOrAppActionUrl } from './links';
import { StaticPages } from './models/StaticPages';
import { StaticLandingPage } from './views/pages/StaticLandingPage';

const calls: unknown[][] = [];

beforeEach(() => {
  loadConfiguration();
  // This must follow `loadConfiguration()`, which writes the build's values over `env`. Relative
  // files are resolved against this address, and its last two host labels decide which searches
  // count as the retailer's own.
  env.WEB_SITE_URL = 'https://www.zelvaro.example/online';
  calls.length = 0;
  const page = { openUrl: (url: string) => void calls.push(['route or page', url]) };
  const loadingScreen = { show() {}, hide() {} };
  Object.assign(context, { page, loadingScreen } as object as Context);
  const open = (url: string, target: string) => void calls.push([target, url]);
  recordPlatform({ inAppBrowser: { open: open as never } });
});

// "/medias/RAEE.PDF" first becomes "online/medias/RAEE.PDF"; resolved against the web site, that
// replaces the last path segment, so "online" appears once. A search keeps its query but loses
// "#top", and on another domain "?q=tv" stays an ordinary address.
test.each([
  ['faq', 'route or page', 'online/faq'],
  ['/faq', 'route or page', 'online/faq'],
  ['online/faq', 'route or page', 'online/faq'],
  [
    'https://www.zelvaro.example/volantino?utm_source=app',
    'route or page',
    'https://www.zelvaro.example/volantino?utm_source=app',
  ],
  ['www.zelvaro.example', 'route or page', 'https://www.zelvaro.example'],
  ['https://www.zelvaro.example/tv?a=1&q=oled#top', 'route or page', 'algolia/search?a=1&q=oled'],
  ['https://www.other.example/?q=tv', 'route or page', 'https://www.other.example/?q=tv'],
  ['https://[?q=tv', 'route or page', 'https://[?q=tv'],
  ['zelvaro://gamification/shake', 'route or page', 'gamification/shake'],
  ['mailto:aiuto@zelvaro.example', '_system', 'mailto:aiuto@zelvaro.example'],
  ['tel:8005550100', '_system', 'tel:8005550100'],
  ['/medias/RAEE.PDF', '_system', 'https://www.zelvaro.example/online/medias/RAEE.PDF'],
  ['https://files.example/guida.pdf', '_system', 'https://files.example/guida.pdf'],
])('the link %s leads to a %s', (link, place, address) => {
  openUrlOrAppActionUrl(link);
  expect(calls).toEqual([[place, address]]);
});

// "online/" keeps these links from getting a prefix and ".pdf" sends them on to `openOutside`,
// where the protocol list stops them. The leading space hides the scheme from the pattern, but URL
// parsing strips it.
test.each([
  '',
  'javascript:alert("online/.pdf")',
  ' javascript:alert("online/.pdf")',
  'data:text/html,online/.pdf',
])('the link "%s" opens nothing', link => {
  openUrlOrAppActionUrl(link);
  expect(calls).toEqual([]);
});

test('an iPhone shows a PDF inside the app', () => {
  // The answer holds for one call, which is the single time that following this link asks for the
  // device.
  vi.spyOn(device, 'isIos').mockReturnValueOnce(true);
  openUrlOrAppActionUrl('https://files.example/guida.pdf');
  expect(calls).toEqual([['route or page', 'https://files.example/guida.pdf']]);
});

// Only "in-app" and a slash before it are cut off, so both forms leave "/summer", the key of the
// static page.
test.each(['/in-app/summer', 'in-app/summer'])(
  'the link %s opens a page on the tab',
  async link => {
    const staticPages = new StaticPages([{ key: '/summer', text: 'Saldi' }]);
    Object.assign(context, { collections: { staticPages } });
    const state = new State({ viewstack: new ViewStack() });
    context.tabs = { getActiveState: () => state } as Context['tabs'];
    openUrlOrAppActionUrl(link);
    // The page's code is loaded on demand and the link function isn't awaited, so the stack fills
    // later.
    await vi.waitFor(() => expect(state.get('viewstack')!.size()).toBe(1));
    const page = state.get('viewstack')!.getView() as StaticLandingPage;
    expect(page).toBeInstanceOf(StaticLandingPage);
    expect(page.model.get('text')).toBe('Saldi');
    expect(calls).toEqual([]);
  },
);

// A plus sign decodes to a space and "%21" to "!". A name without a value gives an empty text, and
// "database" must not pass for "data".
test.each([
  ['zelvaro://3dsecureok.html?data=a+b%21&x=1', 'a b!'],
  ['https://www.zelvaro.example/?x=1&data#top', ''],
  ['https://www.zelvaro.example/?database=1', null],
])('the data in %s', (address, value) => {
  expect(getParameterByName('data', address)).toBe(value);
});
