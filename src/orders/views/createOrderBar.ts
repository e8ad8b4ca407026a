import { device, type PageView } from '../../framework';
import { createPageBar, type PageBarOptions } from '../../shell';

/** What the menu beside the page leaves the search on a tablet, in pixels less. */
const MENU_SPACE = 320;

/** The bar of a page about orders. */
export function createOrderBar(page: PageView, options: PageBarOptions) {
  const { width, height, ...viewport } = device.getViewport();
  return createPageBar(page, {
    hasSearch: true,
    viewport: page.isTablet
      ? { ...viewport, width: width - MENU_SPACE, height: height - MENU_SPACE }
      : undefined,
    ...options,
  });
}
