import { PageView, type PageViewOptions } from '#framework';
import { report } from '#shell';
import {
  CancelReturnOrder,
  type ReturnCompletion,
  type ReturnOffer,
  type ReturnRequest,
  type ReturnType,
} from '../models/CancelReturnOrder';
import type { Order } from '../models/Order';
import type { UserSelection } from '../models/UserSelection';
import './OrderReturnStepPage.css';

export interface OrderReturnStepOptions extends PageViewOptions<Order> {
  model: Order;
  /** What was asked for, and what the server offers for it. */
  returnPayload: ReturnRequest;
  orderReturnData: ReturnOffer;
  userSelection: UserSelection;
  /** The list of orders, which an accepted return leaves. */
  returnPageInstance: PageView;
}

/** A page on the way to a return that was begun. The last one sends it. */
export abstract class OrderReturnStepPage extends PageView<Order> {
  declare options: OrderReturnStepOptions;
  declare model: Order;
  protected barColor = 'C0';
  private isSending = false;

  addClass() {
    return 'order-return-step-page overflow-scroll';
  }

  /** A second tap sends nothing while the first is on its way. */
  protected async finalizeReturn(fault?: Pick<ReturnCompletion, 'description' | 'attachments'>) {
    if (this.isSending) return;
    this.isSending = true;
    const { returnPayload, orderReturnData, userSelection } = this.options;
    const returnType = userSelection.get('returnType')!;
    const returnSelfMethod = userSelection.get('returnSelfMethod')!;
    const selfReturnRequestCode = orderReturnData.selfReturnRequest?.code ?? '';
    const request = new CancelReturnOrder({}, { parent: this });
    await request.returnOrderFinalize(
      { ...returnPayload, returnType, returnSelfMethod, ...fault, selfReturnRequestCode },
      ({ status }) => {
        if (status !== 'ERROR') this.leave(returnType);
      },
    );
    this.isSending = false;
  }

  private leave(type: ReturnType) {
    this.viewstack.popViewToInstance(this.options.returnPageInstance, { animated: true });
    const data = { id: this.model.get('code') };
    if (type === 'EXCHANGE') {
      report('ConfermaSostituzione', { event: `conferma-sostituzione - ${type}`, data });
    } else report('ConfermaReso', { event: `conferma-reso - ${type}`, data });
  }
}
