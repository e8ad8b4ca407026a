import { env, type Step } from '#framework';
import { type IncomingLink, platform } from '#platform';

declare module '../../../framework/context' {
  interface Context {
    dynamicLinks?: DynamicLinks;
  }
}

/** Takes in the links that open the app from outside, but for those of its own scheme. */
export class DynamicLinks {
  static middleware(options?: { debug?: boolean }): Step {
    return (context, next) => {
      context.dynamicLinks = new DynamicLinks(options);
      next();
    };
  }

  constructor(readonly options: { debug?: boolean } = {}) {
    this.init();
    this.initUniversalLinks();
  }

  /** Agreed name. */
  isEnabled() {
    return Boolean(platform.dynamicLinks);
  }

  /** Agreed name. */
  isUniversalLinkEnabled() {
    return Boolean(platform.universalLinks);
  }

  handlePayload(payload?: IncomingLink) {
    const link = payload?.deepLink || payload?.$link?.url;
    if (link) window.handleOpenURL(link);
  }

  init() {
    const { dynamicLinks } = platform;
    dynamicLinks?.onDynamicLink?.(payload => this.handlePayload(payload));
    dynamicLinks?.getDynamicLink?.().then(
      payload => this.handlePayload(payload?.deepLink ? markFirstLink(payload) : payload),
      () => {}, // the app opens as without a link
    );
  }

  initUniversalLinks() {
    const handle = (payload?: IncomingLink) => this.handlePayload(payload);
    const patterns = { '*': { target: 'universal', parent: 'universal' } };
    platform.universalLinks?.route(patterns, handle, handle);
  }
}

/** The link that starts the app has routes of its own, which choose the tab. */
function markFirstLink({ deepLink = '' }: IncomingLink): IncomingLink {
  if (deepLink.includes('/dynamiclink/')) return { deepLink };
  const hosts = [env.DYNAMIC_LINK_DOMAIN, new URL(env.WEB_SITE_URL).host];
  const mark = (link: string, host: string) => link.replace(`${host}/`, `${host}/dynamiclink/`);
  return { deepLink: hosts.reduce(mark, deepLink) };
}
