import type { State } from '#framework';
import { openBesideMenu } from '../../profile';
import { MenuZelvaroCardView } from '../views/MenuZelvaroCardView';

/** Shows the shopper's loyalty card, or the ways to one. */
export function openCardPage(state: State) {
  openBesideMenu(place => new MenuZelvaroCardView(place), state);
}
