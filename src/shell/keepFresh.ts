import type { PageView } from '#framework';

/**
 * Reads again what a page shows when the shopper comes back to its tab: it may have changed
 * elsewhere. A page that lies below others then waits until it comes up.
 */
export function keepFresh(page: PageView, read: () => void) {
  let isOld = false;
  const refresh = () => {
    if (!isOld || !page.isActive) return;
    isOld = false;
    read();
  };
  page.listenTo(page.state!, 'activated', refresh);
  page.listenTo(page.state!, 'reopened', () => {
    isOld = true;
    refresh();
  });
}
