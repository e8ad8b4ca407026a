import { __, context, pubsub } from '#framework';
import { askFirst } from '#shell';
import type { Cart } from './Cart';

const warning =
  'Attenzione! Se scegli di ritirare in negozio, i servizi aggiunti verranno rimossi.';

/** Before the shopper chooses a store, they read what that would take from the cart. */
export function warnOfServices(cart?: Cart) {
  if (!cart || !mustWarn(cart)) return;
  const options = { autohide: false, showIcon: true, view: 'NotificationAttentionView' } as const;
  pubsub.trigger('notify', __(warning), options);
  context.servicesOverallChecked = true;
  const notice = context.notificationCenter?.currentNotificationView;
  pubsub.once('cart:reload', () => notice?.hide()); // the choice is made
}

/** The same where a tap chooses the store at once. Gives whether the shopper goes on. */
export async function askAboutServices(cart: Cart) {
  if (!mustWarn(cart)) return true;
  const question = { title: __('Ritira in negozio'), message: __(warning) };
  context.servicesOverallChecked = await askFirst({ ...question, confirm: __('Ok, continua!') });
  return context.servicesOverallChecked;
}

/** Whoever has chosen a store has been warned. */
function mustWarn(cart: Cart) {
  const wasWarned = context.servicesOverallChecked && cart.isDeliveryModePickUpStoreSync();
  return !wasWarned && cart.entries.hasActiveServicesOverall();
}
