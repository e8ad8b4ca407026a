import { type Context, context, State } from '../../framework';
import { loadConfiguration } from '../../shell';
import type { BannerRecord } from '../models/BannerAttributes';
import { Banner } from '../models/HomeBanners';
import type { BannerView, BannerViewOptions } from './BannerView';

/** For tests: puts a banner on the page. `openUrl` hears of the links that it follows. */
export function showBanner<View extends BannerView>(
  Widget: new (options: BannerViewOptions) => View,
  record: BannerRecord,
  openUrl: (address: string) => void = () => {},
) {
  loadConfiguration();
  Object.assign(context, { page: { openUrl } } as object as Context);
  const model = new Banner(record as object, { parse: true });
  const banner = new Widget({ state: new State(), model, track: true });
  document.body.replaceChildren(banner.el);
  banner.renderNow();
  return banner;
}
