import { context, device, env, type State } from '../framework';
import { openWithInAppBrowser } from '../platform';
import { StaticLandingPage } from './views/pages/StaticLandingPage';

export interface LinkOptions {
  /** Where a page of the app opens: in the root of the app, unless given. */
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
  if (isProductSearch(address)) context.page.openUrl(`algolia/search${new URL(address).search}`);
  else if (isFile || /^(mailto|tel):/i.test(address)) openOutside(address);
  else context.page.openUrl(address);
}

/** Opens a link in the program that the device has for it. */
export function openOutside(link: string) {
  const { href, protocol } = new URL(completeLink(link), env.WEB_SITE_URL);
  if (allowedProtocols.includes(protocol)) openWithInAppBrowser(href, '_system');
}

/** The value in the query of an address: empty when it is only named, null when it is missing. */
export function getParameterByName(name: string, address = '') {
  const [query] = address.match(/\?[^#]*/) ?? [];
  return new URLSearchParams(query).get(name);
}

function openLandingPage(key: string, { state = context.state, ...options }: LinkOptions) {
  const page = new StaticLandingPage({ ...options, key, state });
  state.get('viewstack')!.pushView(page, { animated: true });
}

/** Whether an address is that of a search on the retailer's web site, by words or by filters. */
function isProductSearch(address: string) {
  const isSearch = /^https?:.*[?&](q=[^&#]|dFR|nR)/i.test(address);
  return isSearch && findDomain(address) === findDomain(env.WEB_SITE_URL);
}

/** The web site has several sub-domains. */
function findDomain(address: string) {
  return new URL(address).hostname.split('.').slice(-2).join('.');
}

/** A link without a host becomes a path of the web site, which the app has a route for. */
function completeLink(link: string) {
  if (/^www/i.test(link)) return `https://${link}`;
  if (/^[a-z]+:/i.test(link) || link.includes('online/')) return link;
  return `online/${link.replace(/^\//, '')}`;
}
