import type { PageView, State } from '#framework';
import { openPage, type Place } from '#shell';
import { CartDetailModalView } from '../../cart';

/** Opens a page for one detail of the checkout: above it on a phone, in a dialog on a tablet. */
export function openDetailPage(state: State, createPage: (place: Place) => PageView) {
  openPage(createPage, { state, tabletDialog: CartDetailModalView });
}
