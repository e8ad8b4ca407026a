import { beforeEach } from 'vitest';
import { type Context, context, env, pubsub, State } from '#framework';
import { loadConfiguration } from '#shell';
import { Banner, type BannerRecord } from '../models/HomeBanners';
import type { BannerView, BannerViewOptions } from './BannerView';

/** What the banners have told the trackers, by the names of the events. */
export const reports: unknown[][] = [];

/** Gives each test of a file a shop without data. */
export function prepareShop() {
  beforeEach(() => {
    reports.length = 0;
    pubsub.off();
    pubsub.on('analytics', (payload, name) => void reports.push([name, payload]));
    loadConfiguration();
    Object.assign(env, { STATIC_IMAGES: false, API_URL: '' });
    Object.assign(context, {
      collections: {},
      loadingScreen: { show() {}, hide() {} },
    } as object as Context);
  });
}

/** Shows a banner as the server describes it. It is drawn at once: no test counts on a frame. */
export function showBanner<View extends BannerView>(
  BannerClass: new (options: BannerViewOptions) => View,
  record: BannerRecord,
) {
  const fields = { column: 'A', row: 1, ...record } as object;
  const model = new Banner(fields, { parse: true });
  const banner = new BannerClass({ state: new State(), model });
  document.body.replaceChildren(banner.el);
  banner.renderNow();
  return banner;
}
