/*
 * Opens the pages that choose a store or a home delivery method, after loading the cart and
 * calling its retrieve-or-create step. Both hand openChooser a page factory, the event that
 * announces a choice and the cart method that applies it.
 */
import { CartDetailModalView, HomeDeliveriesMethodPage, StoreDeliveryPage } from '../cart';
import { openCart } from '../cart/controllers/loadCart';
import type { Cart } from '../cart/models/Cart';
import type { CartCallback } from '../cart/models/ServerCart';
import { ask, call, type PageView } from '../framework';
import { openPage, type Place, whileBusy } from '../shell';
import type { ScreenExample } from './Example';

// Both open from the checkout, which applies the choice and goes on.

export const storeDeliveryExample: ScreenExample = {
  title: 'StoreDeliveryPage',
  async open() {
    const cart = await readCart();
    const { deliveryStores, deliveryStoresCloseToYou } = cart;
    // Emptied before the page is created, so that stores from an earlier search aren't carried
    // into it.
    deliveryStores.reset();
    openChooser(
      place => new StoreDeliveryPage({ ...place, deliveryStores, deliveryStoresCloseToYou }),
      'storeSelected',
      (store, done) => cart.changeStoreDeliveryMethod(store, done),
    );
  },
};

export const homeDeliveryExample: ScreenExample = {
  title: 'HomeDeliveriesMethodPage',
  async open() {
    const cart = await readCart();
    const collection = cart.deliveryMethods;
    const network = 'deliveryMethods';
    // A falsy outcome stops here, before the page is created with a collection that wasn't
    // fetched.
    if (!(await whileBusy(ask(handlers => collection.fetch({ ...handlers, network }))))) return;
    openChooser(
      place => new HomeDeliveriesMethodPage({ ...place, collection, cart }),
      'homeDeliverySelected',
      (mode, done) => cart.changeHomeDeliveryMethod(mode, done),
    );
  },
};

async function readCart() {
  const cart = await openCart();
  await whileBusy(call(done => cart.retrieveOrCreateRemoteCart(done)));
  return cart;
}

function openChooser(
  createPage: (place: Place) => PageView,
  event: string,
  change: (choice: unknown, done: CartCallback) => Cart,
) {
  const create = (place: Place) => {
    const page = createPage(place);
    page.on(event, async choice => {
      // Success is mapped to true, so the test below doesn't depend on what the cart answers with.
      // A falsy outcome leaves the page stack as it is.
      const changing = call(done => change(choice, done)).then(() => true);
      if (await whileBusy(changing)) page.viewstack.popViewToInstance(page, { animated: true });
    });
    return page;
  };
  openPage(create, { tabletDialog: CartDetailModalView });
}
