/*
 * Fills an information page with the delivery text that the lead-time model fetches for the
 * caller's origin. The base class draws it, or offers a retry when none comes.
 */
import { __ } from '#framework';
import { LeadTime } from '../../models/LeadTime';
import { InformationPage, type InformationPageOptions } from './InformationPage';

/** Explains when an order arrives. */
export class DeliveryInfoModalPage extends InformationPage {
  constructor(options: InformationPageOptions) {
    super(options, __('Data di consegna'));
  }

  addClass() {
    return 'delivery-info-modal-page';
  }

  protected loadText(callback: (text?: string) => void) {
    new LeadTime().getPopUpPageContent({ origin: this.options.origin }, callback);
  }
}
