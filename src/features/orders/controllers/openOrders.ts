/*
 * Opens the page of orders beside the menu, with the user's own `orders` as its collection.
 */
import type { State } from '#framework';
import type { User } from '../../account/models/User';
import { openBesideMenu } from '../../profile';
import { OrdersPage } from '../views/OrdersPage';

/** Shows what the shopper has ordered. */
export function openOrders(state: State, { orders: collection }: User) {
  openBesideMenu(place => new OrdersPage({ ...place, collection }), state);
}
