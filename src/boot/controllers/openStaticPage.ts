/*
 * Shows the static page whose key is the first route parameter, as a modal or as a full page, and
 * goes on with the route even without a key.
 */
import type { Context, Next } from '#framework';
import { openPage, StaticModal, StaticPage } from '#shell';

/** Opens the page of the CMS that the address names. */
export function openStaticPage({ params, tabs, viewstack }: Context, next: Next) {
  const key = params[0];
  // A stack of 4 views over a base of 3 counts as an open dialog.
  const isDialogOpen = viewstack.size() > viewstack.baseSize!;
  if (key && isDialogOpen) {
    StaticModal.showModal({ key });
  } else if (key) {
    const primaryColor = tabs.getActiveState()!.get('categoryId')?.toUpperCase();
    openPage(place => new StaticPage({ ...place, key, primaryColor }));
  }
  next();
}
