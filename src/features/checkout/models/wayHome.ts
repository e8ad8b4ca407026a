import { __, pubsub } from '#framework';
import { addDetails, onceStarted } from '#shell';

const cameHome =
  'Con la Cassa veloce PayPal i prodotti arrivano a casa, e il tuo carrello è rimasto così. Alla cassa puoi scegliere di nuovo il negozio.';

/** Tells whoever wanted to collect their cart that PayPal has brought it home. */
export function tellWayHome() {
  const options = { view: 'NotificationAttentionView', autohide: false } as const;
  onceStarted(() => pubsub.trigger('notify', __(cameHome), options));
}

/** The same beside what went wrong. */
export const addWayHome = (failure: unknown) => addDetails(failure, __(cameHome));
