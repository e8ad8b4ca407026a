import { PageView, type PageViewOptions } from '#framework';
import { report } from '#shell';
import {
  CancelReturnOrder,
  type ReturnCompletion,
  type ReturnOffer,
  type ReturnRequest,
} from '../models/CancelReturnOrder';
import type { Order } from '../models/Order';
import './OrderReturnStepPage.css';

export interface OrderReturnStepOptions extends PageViewOptions<Order> {
  model: Order;
  /** What was asked for, and what the server offers for it. */
  returnPayload: ReturnRequest;
  orderReturnData: ReturnOffer;
  /** The list of orders, which an accepted return leaves. */
  returnPageInstance: PageView;
}

/** What the shopper wants for the product, and how it travels. */
export type UserSelection = Pick<ReturnCompletion, 'returnType' | 'returnSelfMethod'>;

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
  protected async finalizeReturn(answers: UserSelection & Partial<ReturnCompletion>) {
    if (this.isSending) return;
    this.isSending = true;
    const { returnPayload, orderReturnData } = this.options;
    const selfReturnRequestCode = orderReturnData.selfReturnRequest?.code ?? '';
    const request = new CancelReturnOrder({}, { parent: this });
    await request.returnOrderFinalize(
      { ...returnPayload, ...answers, selfReturnRequestCode },
      ({ status }) => {
        if (status !== 'ERROR') this.leave(answers.returnType);
      },
    );
    this.isSending = false;
  }

  private leave(type: UserSelection['returnType']) {
    this.viewstack.popViewToInstance(this.options.returnPageInstance, { animated: true });
    const data = { id: this.model.get('code') };
    if (type === 'EXCHANGE') {
      report('ConfermaSostituzione', { event: `conferma-sostituzione - ${type}`, data });
    } else report('ConfermaReso', { event: `conferma-reso - ${type}`, data });
  }
}
