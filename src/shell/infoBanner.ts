import { context } from '#framework';
import { floatView } from './floatView';
import { loadCode } from './loadCode';
import type { BannerRequest } from './views/InfoBannerView';

/** Shows a short text over the screen: `showInfoBanner({ text: __('Perché?'), type: 'info' })`. */
export async function showInfoBanner(request: BannerRequest) {
  const code = await loadCode(() => import('./views/InfoBannerView'));
  if (!code) return;
  context.InfoBanner ??= floatView(new code.InfoBannerView());
  context.InfoBanner.show(request);
}

export function hideInfoBanner() {
  context.InfoBanner?.hide();
}
