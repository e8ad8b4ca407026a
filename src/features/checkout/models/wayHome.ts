import { __, pubsub } from '#framework';
import { explainFailure, type Failure, onceStarted } from '#shell';

const cameHome =
  'Con la Cassa veloce PayPal i prodotti arrivano a casa, e il tuo carrello è rimasto così. Alla cassa puoi scegliere di nuovo il negozio.';

/** Tells whoever wanted to collect their cart that PayPal has brought it home. */
export function tellWayHome() {
  const options = { view: 'NotificationAttentionView', autohide: false } as const;
  onceStarted(() => pubsub.trigger('notify', __(cameHome), options));
}

/** The next notice would take the place of that one: so a failure tells both. */
export function addWayHome(failure: unknown) {
  const details = `${explainFailure(failure as Failure)}\n${__(cameHome)}`;
  return Object.assign(failure as Failure, { details });
}
