/*
 * Lets a shopper choose between delivery to the home and collection in a store, and pick the
 * store. The handlers change the cart that requireCart has put into the context, so they work only
 * behind that middleware. Refusals come before any change, which leaves the cart as it was. A
 * switch between home and store ends with settle, because services and bundles have to follow the
 * new state.
 */
import { Hono } from 'hono';
import { fail } from '../errors.ts';
import { say } from '../messages.ts';
import { findStore } from '../stores/chain/stores.ts';
import { listStoresFor } from '../stores/nearestStores.ts';
import { createPickupRecord } from '../stores/storeRecord.ts';
import { settle } from './changes.ts';
import {
  canBeCollected,
  createModeRecords,
  findDeliveryMode,
  hasOnlyHomeDelivery,
  hasPreOrders,
  inStore,
  standard,
} from './deliveryModes.ts';

/** How a cart reaches the shopper. */
export const delivery = new Hono()
  .get('/deliverymodes', context =>
    context.json({ deliveryModes: createModeRecords(context.var.cart) }),
  )
  .post('/changeDeliveryMode', async context => {
    const { type }: { type: string } = await context.req.json();
    const { cart } = context.var;
    // Any type other than 'store' means delivery to the home.
    if (type === 'store') {
      if (hasOnlyHomeDelivery(cart)) {
        const message = 'Il carrello contiene prodotti che consegniamo solo a casa';
        return fail(context, 400, 'DeliveryModeError', message);
      }
      cart.deliveryMode = inStore;
      settle(cart);
      return context.json({});
    }
    // Has to be asked before the mode is overwritten below: these products leave the cart only
    // when it was to be collected until now.
    if (cart.deliveryMode === inStore) {
      cart.lines = cart.lines.filter(({ product }) => !product.record?.storeService);
    }
    cart.deliveryMode = standard;
    cart.store = undefined;
    settle(cart);
    if (!hasPreOrders(cart)) return context.json({});
    const message = "L'ordine parte quando è uscito anche il prodotto in preordine.";
    return context.json(say(message, 'ATTENTION'));
  })
  .post('/changeHomeDeliveryType', async context => {
    const { deliveryModeCode }: { deliveryModeCode: string } = await context.req.json();
    const { cart } = context.var;
    const mode = findDeliveryMode(deliveryModeCode);
    // An unknown code finds no mode and fails here too, just as collection in a store does. The
    // express delivery, for example, is refused for a cart with a preorder.
    if (mode?.group !== 'HOME' || mode.findObstacle?.(cart)) {
      return fail(context, 400, 'DeliveryModeError', 'Questa consegna non è disponibile');
    }
    cart.deliveryMode = deliveryModeCode;
    return context.json({});
  })
  .get('/:list{stores|neareststores}', context => {
    // Stores that lack something stay in the list, marked by whether the whole cart can be
    // collected there.
    const pos = listStoresFor(context.req.query()).map(store =>
      createPickupRecord(store, canBeCollected(context.var.cart, store)),
    );
    return context.json({ pos });
  })
  .post('/setstore', async context => {
    const { store: code }: { store: string } = await context.req.json();
    const store = findStore(code);
    if (!store) return fail(context, 404, 'UnknownIdentifierError', 'Il negozio non esiste');
    // Only the place changes here, while the mode is set by its own request.
    context.var.cart.store = store;
    return context.json({});
  });
