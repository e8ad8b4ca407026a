import { context } from '#framework';
import { PageModalView } from '#shell';
import type { CartPaymentMethods } from '../../cart/models/CartPaymentMethods';
import { PaymentMethodsPage } from './PaymentMethodsPage';

type Callback = (error: null, isConfirmed: false) => void;

/** The saved cards in a dialog of a tablet. Triggers "close". */
export class PaymentMethodsModalView extends PageModalView {
  /** Shows the cards among the ways to pay the cart. Calls back once, when the dialog closes. */
  static open(
    options: { collection?: CartPaymentMethods } | Callback,
    callback?: Callback,
  ): PaymentMethodsModalView {
    if (typeof options === 'function') return PaymentMethodsModalView.open({}, options);
    const { collection = context.cart!.paymentMethods } = options;
    const cards = collection.getTokens();
    const modal = new PaymentMethodsModalView({
      createPage: place => new PaymentMethodsPage({ ...place, collection: cards }),
    });
    modal.once('close', () => callback?.(null, false));
    context.viewstack.pushView(modal, { animated: true });
    return modal;
  }

  addClass() {
    return 'payment-methods-modal';
  }

  onCancel() {
    this.close();
  }

  /** However it was closed. */
  onPop() {
    this.trigger('close');
  }
}
