import { context, device, env, type State } from '#framework';
import { openWithInAppBrowser } from '#platform';
import { loadCode } from './loadCode';
import { openPage } from './openPage';
import { readUrl } from './utils/readUrl';

export interface LinkOptions {
  /** Where a page of the app opens: on the tab at hand, unless given. */
  state?: State;
  /** A class for the bar of that page. */
  classNameByCategory?: string;
  /** The code of the category that colours it. */
  primaryColor?: string;
}

/** Whatever else an address may begin with, such as "javascript:", gets no window. */
const allowedProtocols = ['http:', 'https:', 'mailto:', 'tel:'];

/** Follows a link of a banner or of a text from the server, wherever it leads. */
export function openUrlOrAppActionUrl(link?: string, options: LinkOptions = {}) {
  if (!link) return;
  if (/^\/?in-app/.test(link)) return openLandingPage(link.replace(/^\/?in-app/, ''), options);

  const address = completeLink(link);
  const isFile = /\.pdf/i.test(address) && !device.isIos(); // an iPhone shows it inside the app
  const search = findProductSearch(address);
  if (search) context.page.openUrl(`algolia/search${search}`);
  else if (isFile || /^(mailto|tel):/i.test(address)) openOutside(address);
  else context.page.openUrl(address.replace(/^zelvaro:\/\//, ''));
}

/** Opens a link in the program that the device has for it. */
export function openOutside(link: string) {
  const url = readUrl(completeLink(link), env.WEB_SITE_URL);
  if (url && allowedProtocols.includes(url.protocol)) openWithInAppBrowser(url.href, '_system');
}

/** The value in the query of an address: empty when it is only named, null when it is missing. */
export function getParameterByName(name: string, address = '') {
  const [query] = address.match(/\?[^#]*/) ?? [];
  return new URLSearchParams(query).get(name);
}

async function openLandingPage(key: string, { state, ...options }: LinkOptions) {
  const code = await loadCode(() => import('./views/pages/StaticLandingPage'));
  if (!code) return;
  openPage(place => new code.StaticLandingPage({ ...place, ...options, key }), { state });
}

/** The query of a search on the retailer's web site, by words or by filters. */
function findProductSearch(address: string) {
  const url = readUrl(address);
  const isOwn = url && findDomain(url) === findDomain(new URL(env.WEB_SITE_URL));
  return isOwn && /[?&](q=[^&]|dFR|nR)/i.test(url.search) ? url.search : undefined;
}

/** The web site has several sub-domains. */
function findDomain({ hostname }: URL) {
  return hostname.split('.').slice(-2).join('.');
}

/** A link without a host becomes a path of the web site, which the app has a route for. */
function completeLink(link: string) {
  if (/^www/i.test(link)) return `https://${link}`;
  if (/^[a-z]+:/i.test(link) || link.includes('online/')) return link;
  return `online/${link.replace(/^\//, '')}`;
}
