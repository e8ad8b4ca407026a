/*
 * Opens the check-in of one order as a modal. It makes a single model from the order code and
 * gives it to the first step, from where each step hands it to the next.
 */
import { context } from '#framework';
import { PageModalView, report } from '#shell';
import { ClickAndDrive } from '../models/ClickAndDrive';
import { ClickAndDriveStepPage } from './ClickAndDriveStepPage';

interface ClickAndDriveModalOptions {
  orderCode: string;
}

/** Lets a shopper who waits outside a store have an order brought to the car. */
export class ClickAndDriveModal extends PageModalView {
  static show(options: ClickAndDriveModalOptions) {
    context.viewstack.pushView(new ClickAndDriveModal(options), { animated: true });
  }

  constructor({ orderCode }: ClickAndDriveModalOptions) {
    const model = new ClickAndDrive({ code: orderCode });
    super({ createPage: place => new ClickAndDriveStepPage({ ...place, model }) });
    // The last step triggers this on the state it was given.
    this.listenTo(this.state, 'close', this.close);
    report('click-and-drive', {});
  }

  addClass() {
    return 'click-and-drive-modal';
  }
}
