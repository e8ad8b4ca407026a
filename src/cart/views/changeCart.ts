import { call, pubsub } from '../../framework';
import { whileBusy } from '../../shell';
import type { ServerAnswer } from '../../shell/views/notifications/messages';
import type { CartCallback } from '../models/Operations';

/**
 * Covers the app while the cart is changed, and shows the message that the server may have for the
 * shopper, about the stock for instance. Gives whether it could be done.
 */
export async function changeCart(
  change: (done: CartCallback) => unknown,
  { isQuiet = false } = {},
) {
  const changing = call(change).then(answer => ({ answer }));
  const done = await whileBusy(changing);
  if (done && !isQuiet) pubsub.trigger('notify', done.answer as ServerAnswer);
  return done !== undefined;
}
