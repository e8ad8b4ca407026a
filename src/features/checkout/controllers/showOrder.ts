import { __, context, pubsub } from '#framework';
import { report } from '#shell';
import type { PlaceOrder } from '../models/PlaceOrder';
import { CheckoutResumeModalView } from '../views/CheckoutResumeModalView';

declare module '../../../shell/screens' {
  interface Screens {
    /** Tells what has become of an order that an earlier run of the app has left open. */
    showOrder(order: PlaceOrder): void;
  }
}

const paid = 'Il tuo ordine %s è confermato. Trovi il riepilogo fra i tuoi ordini.';
const unclear =
  'Il tuo ordine %s è registrato e stiamo verificando il pagamento. Non serve ripeterlo: trovi lo stato fra i tuoi ordini.';

/**
 * Shows what has become of an order that stands: its receipt, or at least its number. Only with the
 * receipt is it known what the trackers must hear.
 */
export async function showOrder(
  order: PlaceOrder,
  reportPurchase = () => report('purchase', { ecommerce: order.toAnalytics() }),
) {
  if (!order.has('orderData')) await order.readReceipt();
  const { orderCode = '', orderData, successfulAuthorization } = order.attributes;
  const isPaid = order.stage !== 'paying' || successfulAuthorization;
  if (orderData && isPaid) {
    reportPurchase();
    context.viewstack.pushView(new CheckoutResumeModalView({ model: order }), { animated: true });
    return;
  }
  const message = __(isPaid ? paid : unclear).replace('%s', orderCode);
  pubsub.trigger('notify', message, { autohide: false, view: 'NotificationInformationView' });
}
