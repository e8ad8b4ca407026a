import { device, type PageView } from '#framework';
import { createPageBar, type PageBarOptions } from './createPageBar';

/** The menu that stands beside the page on a tablet. */
const MENU_SPACE = 320;

/** The bar of a page that belongs to the shopper: its search opens beside the menu. */
export function createAreaBar(page: PageView, options: PageBarOptions) {
  const { width, height, ...viewport } = device.getViewport();
  const taken = page.isTablet ? MENU_SPACE : 0;
  return createPageBar(page, {
    hasSearch: true,
    viewport: { ...viewport, width: width - taken, height: height - taken },
    ...options,
  });
}
