import {
  __,
  AppModel,
  ask,
  askForAnswer,
  type Backbone,
  context,
  encodeSegment,
  env,
  isAnswered,
  isCalledOff,
  isRecord,
  pubsub,
  REQUEST_TIME,
} from '#framework';
import { coverApp, type NotificationOptions, tellAnswer, type Verdict } from '#shell';
import type { HybrisAuth } from '../../account/models/HybrisAuth';
import { forgetOrders } from '../../account/models/loadUser';
import type { Order } from './Order';
import type { ConsignmentRecord } from './OrderConsignmentEntries';

/** Of the whole order, or of some of its parcels. */
export interface CancelRequest {
  orderCode: string;
  orderCancelReason?: string;
  consignments?: { number: number; cancelReason?: string }[];
}

export interface ReturnRequest {
  orderCode: string;
  /** The number of the parcel. */
  lineNumber: number;
  selfReturnReason?: string;
}

export type ReturnType = 'RETURN' | 'EXCHANGE' | 'WITHDRAWAL';

export interface ReturnCompletion extends ReturnRequest {
  returnType: ReturnType;
  /** How it travels: one of the modes that the server has offered. */
  returnSelfMethod: string;
  /** Of the request that is completed. */
  selfReturnRequestCode: string;
  description?: string;
  attachments?: Attachment[];
}

export interface Attachment {
  filename: string;
  contentType: string;
  /** In Base64. */
  file: string;
}

/** What the server offers for a return that was begun. */
export interface ReturnOffer {
  isWithdrawal?: boolean;
  isSelfExchangeable?: boolean;
  selfReturnModes?: { code: string; description: string }[];
  selfReturnRequest?: { code: string };
}

export interface AfterSaleResult<Answer = unknown> {
  /** "ERROR" when it was refused or has failed; anything else means that it is done. */
  status: string;
  resp?: Answer;
}

type Action = keyof typeof failures;

type ResultCallback<Answer = unknown> = (result: AfterSaleResult<Answer>) => void;

interface AfterSaleOptions {
  /** The page that asks, with the order that it is about. */
  parent?: { model: Order };
  auth?: HybrisAuth;
}

/** What the shopper reads when a request has failed on its way. */
export const failures = {
  cancelOrder: 'Si è verificato un errore durante la richiesta di annullamento. Riprova.',
  returnOrder: 'Si è verificato un errore durante la richiesta di reso. Riprova.',
  returnOrderFinalize: 'Si è verificato un errore durante la richiesta di reso. Riprova.',
};

/** What whoever is signed out on the way reads. */
const losses: typeof failures = {
  cancelOrder: 'la richiesta di annullamento non è stata inviata',
  returnOrder: 'la richiesta di reso non è stata inviata',
  returnOrderFinalize: 'la richiesta di reso non è stata inviata',
};

/** What the shopper reads when the server has done it without a word. */
const confirmations = {
  cancelOrder: 'Abbiamo ricevuto la tua richiesta di annullamento.',
  returnOrderFinalize: 'Abbiamo ricevuto la tua richiesta di reso.',
};

/** Whether a parcel is as the request wants it. What only begins a return needs its answer. */
const isDone: Record<Action, (parcel: Partial<ConsignmentRecord>) => boolean> = {
  cancelOrder: ({ status = '' }) => ['CANCELLED', 'REQUESTFORCANCELLATION'].includes(status),
  returnOrder: () => false,
  returnOrderFinalize: ({ selfReturnable }) => !selfReturnable,
};

/** The reason of whoever gives none. */
const DEFAULT_REASON = '200';

/** What a slow connection sends in a millisecond, in bytes. */
const UPLOAD_SPEED = 50;

/**
 * Asks the server to cancel an order or to take something back. Each request has a record of its own,
 * covers the app, tells the shopper what the server says, and answers once.
 */
export class CancelReturnOrder extends AppModel<Partial<CancelRequest & ReturnCompletion>> {
  declare parent: { model: Order };
  declare auth: HybrisAuth;

  preinitialize(_attributes?: object, { parent, auth = context.auth }: AfterSaleOptions = {}) {
    if (!parent) throw new Error('Parent is required for initialize the CancelReturnOrder');
    this.idAttribute = 'none'; // each request is a new one
    this.parent = parent;
    this.auth = auth;
  }

  params() {
    return { fields: 'FULL' };
  }

  url() {
    const user = this.auth.isLoggedIn() ? this.auth.userId! : env.API_USER_ANONYMOUS;
    return `${this.composeBaseURL()}/users/${encodeSegment(user)}/orders`;
  }

  sync(_method: string, request: this, options: Backbone.PersistenceOptions) {
    const returns = `${this.composeBaseURL()}/returns`;
    switch (options.customAction) {
      case 'returnOrder':
        return super.sync('create', request, { ...options, url: `${returns}/create` });
      case 'returnOrderFinalize':
        return super.sync('patch', request, { ...options, url: `${returns}/update` });
      default: {
        const url = () => `${this.url()}/selfcancel`; // only a token tells who asks
        return super.sync('create', request, { ...options, url });
      }
    }
  }

  parse(answer: unknown) {
    return isRecord(answer) ? { ...answer } : {};
  }

  async cancelOrder(body: CancelRequest, callback?: ResultCallback) {
    this.setDefaultReasonsIfEmpty(body);
    const result = await this.send<Verdict>('cancelOrder', body);
    callback?.(tellResult(result, confirmations.cancelOrder, { customCss: 'grey-background' }));
  }

  async returnOrder(body: ReturnRequest, callback?: ResultCallback<ReturnOffer>) {
    const result = await this.send<ReturnOffer>('returnOrder', body);
    callback?.(result);
  }

  async returnOrderFinalize(body: ReturnCompletion, callback?: ResultCallback) {
    const size = body.attachments?.reduce((sum, { file }) => sum + file.length, 0) ?? 0;
    const timeout = REQUEST_TIME + size / UPLOAD_SPEED;
    const result = await this.send<Verdict>('returnOrderFinalize', body, { timeout });
    callback?.(tellResult(result, confirmations.returnOrderFinalize));
  }

  setDefaultReasonsIfEmpty(body: CancelRequest) {
    if (!body.consignments?.length) body.orderCancelReason ??= DEFAULT_REASON;
    else for (const consignment of body.consignments) consignment.cancelReason ??= DEFAULT_REASON;
  }

  private async send<Answer>(
    customAction: Action,
    body: object,
    options?: { timeout: number },
  ): Promise<AfterSaleResult<Answer>> {
    const request = askForAnswer<Answer>(handlers =>
      this.save({ ...body }, { ...options, ...handlers, customAction }),
    ).catch(async failure => {
      if (isCalledOff(failure)) throw failure;
      const hasArrived = await this.findOut(customAction);
      if (isAnswered(failure) || !hasArrived) throw failure;
      return undefined;
    });
    const loss = __(losses[customAction]);
    try {
      return { status: 'OK', resp: await coverApp(request, { loss }) };
    } catch (failure) {
      pubsub.trigger('error', __(failures[customAction]));
      return { status: 'ERROR', resp: failure as Answer };
    }
  }

  /** Reads the order again, which its pages then show: only the answer may have got lost. */
  private async findOut(action: Action) {
    const { model: order } = this.parent;
    const wish = action === 'cancelOrder' ? 'selfCancel' : 'selfReturnable';
    const read = ask(handlers => order.fetch({ network: 'orders', [wish]: true, ...handlers }));
    await read.catch(() => {}); // then it stays as it was
    const { consignments, lineNumber, orderCancelReason } = this.attributes;
    const numbers = consignments?.map(({ number }) => number) ?? [lineNumber];
    const parcels = order.consignments
      .map(({ attributes }) => attributes)
      .filter(({ sequence }) => orderCancelReason || numbers.includes(sequence));
    return parcels.length > 0 && parcels.every(isDone[action]);
  }
}

/** Tells what the server says to a request that has reached it, or else that it has arrived. */
function tellResult(
  result: AfterSaleResult<Verdict>,
  confirmation: string,
  notice?: NotificationOptions,
) {
  forgetOrders(); // also after a failure: what has become of them is no longer certain
  if (result.status === 'ERROR') return result;
  if (!result.resp?.messages?.length) pubsub.trigger('notify', __(confirmation), notice);
  return { status: tellAnswer(result.resp, notice) ?? 'OK' };
}
