import { device, type PageView } from '../../framework';
import { createPageBar } from '../../shell';

/** The menu that stands beside the page on a tablet. */
const MENU_WIDTH = 320;

/** A bar with the quick search, which opens over the page. */
export function createClubBar(page: PageView, title: string) {
  const viewport = device.getViewport();
  const taken = device.isTablet() ? MENU_WIDTH : 0;
  return createPageBar(page, {
    center: title,
    hasSearch: true,
    viewport: { ...viewport, width: viewport.width - taken, height: viewport.height - taken },
  });
}
