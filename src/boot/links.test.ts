import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { Cache, type Context, context, device, env, pubsub } from '#framework';
import { recordOpenedPages } from '#platform';
import { handleOpenURL } from './links';

const navigate = vi.fn();
let activeTab: string;

beforeEach(() => {
  vi.useFakeTimers();
  Object.assign(env, {
    WEB_SITE_URL: 'https://www.zelvaro.example/online',
    DYNAMIC_LINK_DOMAIN: 'link.zelvaro.example',
    ADYEN_3D_SECURE_URL_CALLBACK: '3dsecureok.html',
  });
  activeTab = 'home';
  Object.assign(context, {
    cache: new Cache(),
    pubsub,
    tabs: { getActiveTabName: () => activeTab },
    page: { navigate, hasRoute: (address: string) => address !== 'nowhere' },
  } as unknown as Context);
  // With this mark links navigate; without it they are parked under forceRedirect.
  context.cache.set('initialized', true);
});

afterEach(() => {
  pubsub.off();
  vi.useRealTimers();
  vi.restoreAllMocks();
  navigate.mockReset();
});

// A search replaces the path and keeps the query: "black%26decker" is read as "black&decker" and
// encoded again for the path, and the plus in "tv+led" becomes a space, then %20. An empty q
// changes nothing. "%E0%A4%A" breaks off inside a character, so decoding throws and the link is
// dropped.
test.each([
  ['zelvaro://deeplink/promo/A1/Met%C3%A0', 'deeplink/promo/A1/Met%C3%A0'],
  [
    ' zelvaro://home?q=black%26decker&nR=1 ',
    'app/online/search/black%26decker?q=black%26decker&nR=1',
  ],
  ['zelvaro://home?q=', 'home?q='],
  ['https://www.zelvaro.example/online/tv/?page=2', 'online/tv?page=2'],
  ['https://www.zelvaro.example/online/tv?q=tv+led', 'online/search/tv%20led?q=tv+led'],
  ['https://link.zelvaro.example/online/product/1', 'online/product/1'],
  ['zelvaro://3dsecureok.html?data=1', undefined],
  ['zelvaro://nowhere', undefined],
  ['zelvaro://product/%E0%A4%A', undefined],
  ['javascript:alert(1)', undefined],
  ['https://', undefined],
  ['https://[', undefined],
])('%s leads to the route %s', (link, route) => {
  const pages = recordOpenedPages();
  handleOpenURL(link);
  vi.runAllTimers();
  expect(navigate.mock.calls).toEqual(route ? [[route, { trigger: true }]] : []);
  expect(pages).toEqual([]);
});

// The host must match as a whole, so one that merely begins with the shop's name counts as
// foreign. The shop's own browser pages open inside the app on Android and in the system's browser
// elsewhere.
test.each([
  ['https://www.zelvaro.example/online/login/pw/change?token=1', true, ['_blank', 'location=yes']],
  ['https://www.zelvaro.example/checkin?q=1', false, ['_system']],
  ['https://www.zelvaro.example.evil.example/online/login/pw', true, ['_system']],
  ['https://www.example.com/online/product/1', false, ['_system']],
])('%s stays in a browser (Android: %s)', (link, isAndroid, target) => {
  vi.spyOn(device, 'isAndroid').mockReturnValue(isAndroid);
  const pages = recordOpenedPages();
  handleOpenURL(link);
  vi.runAllTimers();
  // The browser gets the link unchanged, with its slashes and query.
  expect(pages).toEqual([[link, ...target]]);
  expect(navigate).not.toHaveBeenCalled();
});

test('while the app starts, the latest link waits', () => {
  const { cache } = context;
  cache.remove('initialized');
  // Without a cache openRoute can neither navigate nor park the link. Its first try comes at 0 ms
  // and the next at 500, by which time the cache, put back at 400, is there.
  Reflect.deleteProperty(context, 'cache');
  handleOpenURL('zelvaro://product/1');
  vi.advanceTimersByTime(400);
  context.cache = cache;
  vi.advanceTimersByTime(100);
  expect(cache.get('forceRedirect')).toBe('product/1');

  // There is room for one parked link, so the second overwrites the first.
  handleOpenURL('zelvaro://product/2');
  vi.runAllTimers();
  expect(cache.get('forceRedirect')).toBe('product/2');
  expect(navigate).not.toHaveBeenCalled();
});

test('a link opens after the first tab, which would cover its screen', () => {
  // The start is through but no tab is open yet, so the first try fails. The tab that opens at 499
  // ms goes unnoticed until the next try at 500.
  activeTab = '';
  handleOpenURL('zelvaro://product/1');
  vi.advanceTimersByTime(499);
  activeTab = 'home';
  expect(navigate).not.toHaveBeenCalled();
  vi.advanceTimersByTime(1);
  expect(navigate).toHaveBeenCalledOnce();
});
