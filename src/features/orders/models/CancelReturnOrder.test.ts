import { beforeEach, expect, test, vi } from 'vitest';
import { context, pubsub } from '#framework';
import { holdRequests } from '../../../framework/requestsFixture';
import type { HybrisAuth } from '../../account/models/HybrisAuth';
import { type AfterSaleResult, type CancelRequest, CancelReturnOrder } from './CancelReturnOrder';

const requests = holdRequests();
const notices: unknown[][] = [];
pubsub.on('notify', text => notices.push(['notify', text]));
pubsub.on('error', text => notices.push(['error', text]));

const createRequest = () => new CancelReturnOrder({}, { parent: {} });

beforeEach(() => {
  requests.length = 0;
  notices.length = 0;
  context.auth = { isLoggedIn: () => true, userId: 'eva@example.com' } as HybrisAuth;
});

const failure = 'Si è verificato un errore durante la richiesta di annullamento. Riprova.';

test.each([
  [
    { messages: [{ type: 'INFO', message: 'Fatto' }, { type: 'ERROR' }] },
    200,
    'INFO',
    ['notify', 'Fatto'],
  ],
  [{ messages: [{ type: 'ERROR', message: 'Tardi' }] }, 200, 'ERROR', ['error', 'Tardi']],
  [null, 200, 'OK', ['notify', 'Abbiamo ricevuto la tua richiesta di annullamento.']],
  [{}, 500, 'ERROR', ['error', failure]],
])('a cancellation answered with %j and %s is told once', async (answer, code, status, notice) => {
  const result = new Promise<AfterSaleResult>(resolve =>
    createRequest().cancelOrder({ orderCode: '1' }, resolve),
  );
  requests[0]!.answer(answer, code);
  expect(await result).toMatchObject({ status });
  expect(notices).toEqual([notice]);
});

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
  expect(requests.map(({ method, url }) => `${method} ${url.replace(/^.*\/returns/, '')}`)).toEqual(
    ['POST /create', 'PATCH /update'],
  );
});
