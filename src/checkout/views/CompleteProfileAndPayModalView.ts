import { CompleteProfileAndPayPage } from './CompleteProfileAndPayPage';
import { StepModalView } from './StepModalView';

/** Asks for fiscal code and VAT number before a payment by wallet. No screen does so at present. */
export class CompleteProfileAndPayModalView extends StepModalView {
  constructor() {
    super({ event: 'complete', createPage: place => new CompleteProfileAndPayPage(place) });
  }

  static completeProfileAndPay(callback: (isComplete: boolean) => void) {
    return new CompleteProfileAndPayModalView().ask('complete', callback);
  }
}
