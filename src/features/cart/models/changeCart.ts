import { pubsub } from '#framework';
import { whileBusy } from '#shell';
import type { ServerAnswer } from '../../../shell/views/notifications/messages';

/**
 * Covers the app while the cart is changed, and shows the message that the server may have for the
 * shopper, about the stock for instance. Gives whether it could be done.
 */
export async function changeCart(
  change: Promise<unknown>,
  { isQuiet = false, allowsTaps = false } = {},
) {
  const done = await whileBusy(
    change.then(answer => ({ answer })),
    { allowsTaps },
  );
  if (done && !isQuiet) pubsub.trigger('notify', done.answer as ServerAnswer);
  return done !== undefined;
}
