import type { PlaceOrder } from '../models/PlaceOrder';
import { ExpressCheckoutPage } from './ExpressCheckoutPage';
import { StepModalView } from './StepModalView';

interface ExpressCheckoutOptions {
  /** The order that PayPal has approved. */
  model: PlaceOrder;
}

/** Asks for what an order by PayPal still lacks. Triggers "complete" or "close". */
export class ExpressCheckoutModalView extends StepModalView {
  constructor({ model }: ExpressCheckoutOptions) {
    super({
      event: 'complete',
      createPage: place => new ExpressCheckoutPage({ ...place, model }),
    });
  }

  /** Calls back once: with false when the shopper has given up. */
  static open(
    options: ExpressCheckoutOptions,
    callback: (error: null, isComplete: boolean) => void,
  ) {
    const modal = new ExpressCheckoutModalView(options);
    return modal.ask('complete', isComplete => callback(null, isComplete));
  }

  addClass() {
    return 'express-checkout-modal';
  }
}
