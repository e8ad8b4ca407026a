/*
 * Follows a link to order 17 through sign-in, reading and check-in, and compares what the callback
 * gets with whether the check-in was opened. The stores feature is mocked and the server is played
 * by held requests, answered in the order in which they come.
 */
import { expect, test, vi } from 'vitest';
import { context } from '#framework';
import { loadConfiguration } from '#shell';
import { holdRequests } from '../../../framework/requestsFixture';
import { screens } from '../../../shell/screens';
import type { HybrisAuth } from '../../account/models/HybrisAuth';
import { User } from '../../account/models/User';
import { fetchOrderAndOpenClickAndDriveModal } from './clickAndDrive';

/**
 * `vi.mock` is moved above the imports, so the function it uses has to be created there too.
 */
const openCheckIn = vi.hoisted(() => vi.fn());
vi.mock('../../stores', () => ({ openClickAndDriveModal: openCheckIn }));

const requests = holdRequests();
const waiting = {
  code: '17',
  customerStatus: 'READY_FOR_PICKUP',
  deliveryMode: { code: 'RitiroInNegozio' },
  deliveryStore: { features: [{ key: 'ClickAndDrive' }] },
  paymentMode: { code: 'IngenicoCard' },
};

// Each case stops one step later: at the sign-in, at the list that holds only order 18, at the
// order that is already shipped, and not at all.
test.each([
  ['of somebody who signs in no more', false, waiting, /Devi accedere/],
  ['of somebody else', true, { code: '18' }, /non risulta associato/],
  ['that was collected', true, { ...waiting, customerStatus: 'SHIPPED' }, /già stato ritirato/],
  ['that waits', true, waiting, undefined],
])('a link to an order %s', async (_case, isSignedIn, order, failure) => {
  loadConfiguration();
  openCheckIn.mockClear();
  context.auth = { isLoggedIn: () => true, userId: 'eva@example.com' } as HybrisAuth;
  context.user = new User({ uid: 'eva@example.com' });
  screens.requestSignIn = (_options, callback) => {
    callback(isSignedIn, false);
    return undefined;
  };
  const done = vi.fn();
  fetchOrderAndOpenClickAndDriveModal('17', done);
  // The list is answered first, then the order itself. A case that fails early has called `done`
  // by then, so the remaining rounds pass without a request.
  for (const answer of [{ orders: [order] }, order, {}]) {
    await vi.waitUntil(() => requests.length > 0 || done.mock.calls.length > 0);
    requests.shift()?.answer(answer);
  }
  await vi.waitFor(() => expect(done).toHaveBeenCalledOnce());
  // Without an expected failure this compares with undefined, as the callback then gets no
  // argument.
  expect(done.mock.calls[0]![0]?.message).toEqual(failure && expect.stringMatching(failure));
  expect(openCheckIn.mock.calls).toEqual(failure ? [] : [['17']]);
});
