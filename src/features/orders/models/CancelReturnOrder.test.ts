/*
 * Sends cancellations and returns through `CancelReturnOrder` against held requests, and checks
 * the result, the notices and the addresses. The requests stay in their list after an answer, so
 * their index tells their order: first the action, then, after a failure, the reading of the order
 * that finds out whether the action has arrived. Notices are collected from `pubsub` to prove that
 * the shopper is told exactly once.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { Cache, context, pubsub } from '#framework';
import { holdRequests } from '../../../framework/requestsFixture';
import type { HybrisAuth } from '../../account/models/HybrisAuth';
import { User } from '../../account/models/User';
import {
  type AfterSaleResult,
  type CancelRequest,
  CancelReturnOrder,
  type ReturnCompletion,
} from './CancelReturnOrder';

const requests = holdRequests();
const notices: unknown[][] = [];
// Subscribed once for the whole file, which is why the list is emptied before each test and never
// replaced.
pubsub.on('notify', text => notices.push(['notify', text]));
pubsub.on('error', text => notices.push(['error', text]));

/**
 * The order belongs to a user's collection, because a failed request reads it again through its
 * parent.
 */
function createRequest() {
  const model = new User({ uid: 'eva@example.com' }).orders.add({ code: '1' });
  return new CancelReturnOrder({}, { parent: { model } });
}

beforeEach(() => {
  requests.length = 0;
  notices.length = 0;
  context.cache = new Cache();
  context.auth = { isLoggedIn: () => true, userId: 'eva@example.com' } as HybrisAuth;
});

// The first message decides the status, and one without a text gives no notice. An empty answer
// counts as done and brings the standard confirmation.
test.each([
  [
    { messages: [{ type: 'INFO', message: 'Fatto' }, { type: 'ERROR' }] },
    'INFO',
    ['notify', 'Fatto'],
  ],
  [{ messages: [{ type: 'ERROR', message: 'Tardi' }] }, 'ERROR', ['error', 'Tardi']],
  [null, 'OK', ['notify', 'Abbiamo ricevuto la tua richiesta di annullamento.']],
])('a cancellation answered with %j is told once', async (answer, status, notice) => {
  const result = new Promise<AfterSaleResult>(resolve =>
    createRequest().cancelOrder({ orderCode: '1' }, resolve),
  );
  // Nothing waits here: the request has to leave within the call itself.
  requests[0]!.answer(answer);
  expect(await result).toMatchObject({ status });
  expect(notices).toEqual([notice]);
});

const cancellation = { orderCode: '1', consignments: [{ number: 1, cancelReason: '200' }] };
const completion: ReturnCompletion = {
  orderCode: '1',
  lineNumber: 1,
  returnType: 'RETURN',
  returnSelfMethod: 'STORE',
  selfReturnRequestCode: 'R1',
};
const cancelled = { status: 'REQUESTFORCANCELLATION' };
const returned = { selfReturnable: false };

// Naming parcel 1 is enough when that one is cancelled. Without parcels the whole order is meant,
// and parcel 2, still untouched, makes it a failure. A 504 leaves open what the server did, so the
// order decides; a 400 is an answer, and stays a failure even if the parcel looks returned.
test.each([
  [cancellation, 504, cancelled, 'Abbiamo ricevuto la tua richiesta di annullamento.'],
  [{ orderCode: '1' }, 504, cancelled, /durante la richiesta di annullamento. Riprova.$/],
  [completion, 504, returned, 'Abbiamo ricevuto la tua richiesta di reso.'],
  [completion, 504, {}, /durante la richiesta di reso. Riprova.$/],
  [completion, 400, returned, /durante la richiesta di reso. Riprova.$/],
])('%j, failed with %i, has arrived if the order says so: %j', async (body, code, parcel, text) => {
  const request = createRequest();
  const result = new Promise<AfterSaleResult>(resolve => {
    if ('returnType' in body) request.returnOrderFinalize(body, resolve);
    else request.cancelOrder(body, resolve);
  });
  requests[0]!.answer({}, code);
  // Two parcels, of which only the first takes on the state of the case.
  const consignments = [1, 2].map(sequence => ({
    code: `1-${sequence}`,
    sequence,
    selfReturnable: true,
    ...(sequence === 1 && parcel),
  }));
  // `requests[1]` does not exist until the failure has been handled, so this throws and is tried
  // again until it does.
  await vi.waitFor(() => requests[1]!.answer({ code: '1', consignments }));
  await vi.waitFor(() => requests[2]!.answer({}, 500)); // nobody needs to know where they are
  // In the table a plain string stands for a confirmation and a pattern for an error.
  const isDone = typeof text === 'string';
  expect(await result).toMatchObject({ status: isDone ? 'OK' : 'ERROR' });
  expect(notices).toEqual([[isDone ? 'notify' : 'error', expect.stringMatching(text)]]);
});

// The body is changed in place. An empty list of parcels counts as the whole order, and an empty
// reason is kept, as only a missing one is filled in.
test.each<[CancelRequest, object]>([
  [{ orderCode: '1' }, { orderCancelReason: '200' }],
  [{ orderCode: '1', consignments: [] }, { orderCancelReason: '200' }],
  [{ orderCode: '1', orderCancelReason: '' }, { orderCancelReason: '' }],
  [
    { orderCode: '1', consignments: [{ number: 1 }, { number: 2, cancelReason: '7' }] },
    {
      consignments: [
        { number: 1, cancelReason: '200' },
        { number: 2, cancelReason: '7' },
      ],
    },
  ],
])('whoever gives no reason for %j gets the usual one', (body, expected) => {
  createRequest().setDefaultReasonsIfEmpty(body);
  expect(body).toMatchObject(expected);
});

// Beginning a return hands the server's answer to the callback, since completing it needs the code
// inside. Each step uses a request object of its own.
test('a return is begun and completed at addresses of their own', async () => {
  const done = vi.fn();
  const body = { orderCode: '1', lineNumber: 2, selfReturnReason: 'BROKEN' };
  createRequest().returnOrder(body, done);
  requests[0]!.answer({ selfReturnRequest: { code: 'R1' } });
  await vi.waitFor(() =>
    expect(done).toHaveBeenCalledWith({
      status: 'OK',
      resp: { selfReturnRequest: { code: 'R1' } },
    }),
  );
  createRequest().returnOrderFinalize({
    ...body,
    returnType: 'RETURN',
    returnSelfMethod: 'STORE',
    selfReturnRequestCode: 'R1',
  });
  // Cuts each address after "/returns", so that neither the server nor the base path matters.
  expect(requests.map(({ method, url }) => `${method} ${url.replace(/^.*\/returns/, '')}`)).toEqual(
    ['POST /create', 'PATCH /update'],
  );
});
