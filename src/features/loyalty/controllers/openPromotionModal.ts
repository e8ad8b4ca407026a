import { context, device, type ModalViewOptions } from '#framework';
import { AppNavigationView, statusbar } from '#shell';
import type { Promotion } from '../models/Promotions';
import { PromotionModalView } from '../views/PromotionModalView';

/** Shows a promotion as a coupon, over everything else and below a status bar that suits it. */
export function openPromotionModal(model: Promotion, options?: ModalViewOptions<Promotion>) {
  const bar = context.tabs.getActiveState()?.get('navigation') as AppNavigationView | undefined;
  if (device.isAndroid()) {
    const color = AppNavigationView.ANDROID_STATUS_BAR_BACKGROUND_COLOR_DEFAULT;
    statusbar.backgroundColorByHexString(color);
  } else {
    statusbar.styleDefault();
  }
  PromotionModalView.showModal({ model, ...options }, () => bar?.refreshStatusBar());
}
