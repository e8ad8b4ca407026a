import { type Cache, type Context, context, device, env, type Next, type Page } from '#framework';
import { openWithInAppBrowser, platform } from '#platform';
import { getParameterByName, readUrl, report } from '#shell';
import { tabRoots } from './controllers/pages';

const scheme = 'zelvaro://';

/** These pages of the web site stay in a browser. */
const browserPages = /^\/(online\/login\/pw|checkin)/;

/** No page of the shop has a longer one, and looking at it could take long. */
const MAX_LENGTH = 8000;

/** Takes a link from outside: from the system, a push message or a button that carries one. */
export function handleOpenURL(address: string) {
  setTimeout(() => {
    const link = address.trim();
    if (link.length > MAX_LENGTH) return;
    if (link.includes(scheme + env.ADYEN_3D_SECURE_URL_CALLBACK)) return; // The payment waits for it.
    if (link.startsWith(scheme)) {
      openRoute(findSearch(link.slice(scheme.length), 'app/online/search'));
    } else if (/^https?:/i.test(link)) {
      openWebLink(link);
    }
  });
}

/**
 * The app may start at any address, for instance after a reload. That of a tab opens the tab; every
 * other one needs an open tab, and waits like a link from outside.
 */
export function parkStartAddress({ cache }: Context, next: Next) {
  const address = location.hash.slice(1);
  if (address && !Object.hasOwn(tabRoots, address)) {
    cache.set('forceRedirect', address);
    history.replaceState(null, '', '#');
  }
  next();
}

/** Short links and those to the retailer's site come by services of their own, where there are any. */
export async function takeLinks(context: Context, next: Next) {
  next();
  if (!platform.dynamicLinks && !platform.universalLinks) return;
  const { DynamicLinks } = await import('../features/analytics/models/DynamicLinks');
  DynamicLinks.middleware({ debug: env.APP_ENV === 'development' })(context, () => {});
}

/** A second try starts the app anew, with the link that waits now. */
export function keepParkedLink(cache?: Cache) {
  const link = cache?.get<string>('forceRedirect');
  if (link) history.replaceState(null, '', `#${link}`);
}

/** Whether an address leads anywhere. The router fails at a path that can't be decoded. */
export function isRoute(page: Page, address: string) {
  try {
    decodeURIComponent(address.split('?')[0]!);
  } catch {
    return false;
  }
  return page.hasRoute(address);
}

export function trimSlashes(path: string) {
  return path.replace(/^\/+|\/+$/g, '');
}

function openWebLink(link: string) {
  const url = readUrl(link);
  if (!url) return;
  const { host, pathname, search } = url;
  const isOwn = [new URL(env.WEB_SITE_URL).host, env.DYNAMIC_LINK_DOMAIN].includes(host);
  if (isOwn && !browserPages.test(pathname)) {
    openRoute(findSearch(trimSlashes(pathname) + search, 'online/search'));
  } else if (isOwn && device.isAndroid()) {
    openWithInAppBrowser(link, '_blank', 'location=yes');
  } else {
    openWithInAppBrowser(link, '_system');
  }
}

/** A link with a search opens its results, whatever the path. */
function findSearch(link: string, searchPath: string) {
  const words = getParameterByName('q', link);
  return words ? link.replace(/^[^?]*/, `${searchPath}/${encodeURIComponent(words)}`) : link;
}

function openRoute(address: string) {
  const { cache, page, pubsub, tabs } = context;
  // Once the start is through, the first tab still needs a moment: it would cover the link's screen.
  if (!cache || !pubsub || (cache.get('initialized') && !tabs.getActiveTabName())) {
    setTimeout(openRoute, 500, address);
    return;
  }
  report('openUrl', { url: address });
  if (!cache.get('initialized')) cache.set('forceRedirect', address);
  else if (isRoute(page, address)) page.navigate(address, { trigger: true });
}
