import { context } from '#framework';
import { report } from '#shell';
import type { PlaceOrder } from '../models/PlaceOrder';
import { CheckoutResumeModalView } from '../views/CheckoutResumeModalView';
import { followPayments } from './followPayments';
import { tellNews } from './orderNotices';

declare module '../../../shell/screens' {
  interface Screens {
    /** Tells what has become of an order that an earlier run of the app has left open. */
    showOrder(order: PlaceOrder): void;
  }
}

/**
 * Shows what has become of an order that stands: its receipt, or at least its number. Only with the
 * receipt is it known what the trackers must hear.
 */
export async function showOrder(
  order: PlaceOrder,
  reportPurchase = () => report('purchase', { ecommerce: order.toAnalytics() }),
) {
  const orderCode = order.get('orderCode')!;
  if (order.stage === 'paying') {
    tellNews(['unclear', orderCode]);
    return followPayments();
  }
  if (!order.has('orderData')) await order.readReceipt();
  if (!order.has('orderData')) return tellNews(['paid', orderCode]);
  reportPurchase();
  context.viewstack.pushView(new CheckoutResumeModalView({ model: order }), { animated: true });
}
