/*
 * Wraps CompleteProfileAndPayPage in a step modal that ends with "complete".
 */
import { CompleteProfileAndPayPage } from './CompleteProfileAndPayPage';
import { type StepModalOptions, StepModalView } from './StepModalView';

type Callback = (isComplete: boolean) => void;

/** Asks for fiscal code and VAT number before a payment by wallet. Agreed names. */
export class CompleteProfileAndPayModalView extends StepModalView {
  constructor(options?: StepModalOptions) {
    // The event and the page come after the spread, so the caller's options can't replace them.
    super({
      ...options,
      event: 'complete',
      createPage: place => new CompleteProfileAndPayPage(place),
    });
  }

  static completeProfileAndPay(
    options: StepModalOptions | Callback,
    callback: Callback = () => {},
  ): CompleteProfileAndPayModalView {
    // With the callback as the sole argument, the method calls itself again with empty options.
    if (typeof options === 'function') {
      return CompleteProfileAndPayModalView.completeProfileAndPay({}, options);
    }
    return new CompleteProfileAndPayModalView(options).ask('complete', callback);
  }
}
