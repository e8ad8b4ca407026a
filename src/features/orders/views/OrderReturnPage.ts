/*
 * First page of a return: it keeps a single parcel ticked, sends it with its reason, and opens the
 * second page if the server offers ways to send it back. The base page draws the lines, checks
 * that the choice is complete and then calls sendRequest. What the shopper tells on later pages
 * lives in selections held here, so it outlasts those pages.
 */
import { __, pubsub } from '#framework';
import { openPage, report } from '#shell';
import { CancelReturnOrder, failures, type ReturnOffer } from '../models/CancelReturnOrder';
import type { OrderEntry } from '../models/OrderEntries';
import { UserSelection } from '../models/UserSelection';
import type { OrderConsignmentEntryView } from './OrderConsignmentEntryView';
import { OrderRequestPage, type OrderRequestPageOptions } from './OrderRequestPage';
import { OrderReturnStep2Page } from './OrderReturnStep2Page';

/** Lets the shopper choose what to send back, one parcel at a time, and why. */
export class OrderReturnPage extends OrderRequestPage {
  /** By parcel and reason: for another one the shopper begins anew. */
  private selections: Record<string, UserSelection> = {};

  constructor(options: OrderRequestPageOptions) {
    const { hideSearch = true } = options;
    super(options, { center: __('Reso'), hideSearch });
    report('screenView', {
      screenType: 'orders',
      screenName: `orders/${this.model.get('code')}`,
    });
  }

  protected describeRequest() {
    const { selfReturnReasons } = this.model;
    return { actionType: 'selfReturnable' as const, selfReturnReasons };
  }

  /**
   * Keeps at most one line ticked, on which sendRequest relies when it takes the first ticked one.
   */
  protected onCheckLine(chosen: OrderConsignmentEntryView) {
    for (const line of this.orderEntries) if (line !== chosen) line.choice.setTicked(false);
  }

  protected async sendRequest() {
    // There is a ticked line, because onClickProceed stops before this call when none is.
    const { model, product, choice } = this.orderEntries.find(line => line.choice.isTicked)!;
    const returnPayload = {
      orderCode: this.model.get('code'),
      lineNumber: model.get('sequence'),
      selfReturnReason: choice.getReason(),
    };
    const request = new CancelReturnOrder({}, { parent: this });
    // Awaited, since the base page ignores further taps until this method is done.
    await request.returnOrder(returnPayload, ({ status, resp }) => {
      if (status === 'ERROR') return;
      // An answer that is empty or has no modes counts as a failure even though the request went
      // through.
      if (resp?.selfReturnModes?.length) this.openNextStep(returnPayload, resp);
      else pubsub.trigger('error', __(failures.returnOrder)); // there is no way to send it back
    });
    // Entries without a product are left out, as there is nothing to describe.
    report('ConfermaAnnulla', {
      data: this.describeOrder(),
      orderEntries: this.model.entries.filter(line => Boolean(line.product)).map(describeLine),
      itemToReturn: { code: product.get('code') },
    });
  }

  private openNextStep(
    returnPayload: OrderReturnStep2Page['options']['returnPayload'],
    orderReturnData: ReturnOffer,
  ) {
    const { model, state } = this;
    const { orderPageInstance: returnPageInstance } = this.options;
    const { lineNumber, selfReturnReason } = returnPayload;
    const request = `${lineNumber} ${selfReturnReason}`;
    this.selections[request] ??= new UserSelection();
    const userSelection = this.selections[request];
    const options = { model, orderReturnData, returnPayload, returnPageInstance, userSelection };
    openPage(place => new OrderReturnStep2Page({ ...place, ...options }), { state });
  }
}

/** As the trackers know the lines of an order. */
function describeLine(line: OrderEntry) {
  // A line without a price is reported with 0.
  const { id, name, category, brand, price = 0, quantity } = line.toAnalytics();
  const product = { code: id, name, mainCategory_it: category, manufacturer: brand };
  return { quantity, product: { ...product, price: { value: price } } };
}
