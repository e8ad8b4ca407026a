/*
 * Checks how token requests and the client certificate go through a phone's own HTTP client. Each
 * test hands recordPlatform a fake httpClient and gets back a log of the calls made on it, so both
 * the outcome and the exact arguments can be compared. The first test runs one request per kind of
 * answer, the second starts the certificate step twice with different failures.
 */
import { expect, test, vi } from 'vitest';
import { recordPlatform } from '#platform';
import { installClientCertificate, sendTokenRequest } from './tokenRequests';

// A phone has an HTTP client of its own.
const get = async () => new Blob();

// A success calls back with null and the body, a failure with one argument that carries the
// status. A 200 with "<html>" counts as a failure, because the text can't be read as a record.
test.each([
  [200, '{"access_token":"token"}', [null, { access_token: 'token' }]],
  [426, '{"errors":[{"type":"OldVersion"}]}', [{ status: 426, errors: [{ type: 'OldVersion' }] }]],
  [502, 'Bad gateway', [{ status: 502, message: 'Bad gateway' }]],
  [200, '<html>', [{ status: 200, message: '<html>' }]],
  [0, '', [{ status: 0, message: 'UnknownError' }]],
])('the answer %i %j', async (status, text, expected) => {
  const calls = recordPlatform({
    httpClient: { get, post: async () => ({ status, text }), setClientCertificate: async () => {} },
  });
  const callback = vi.fn();
  sendTokenRequest('/token?t=a', { grant_type: 'client_credentials' }, callback);
  // sendTokenRequest returns nothing to await here, so the test polls for the callback.
  await vi.waitFor(() => expect(callback).toHaveBeenCalledOnce(), { interval: 1 });
  expect(callback.mock.lastCall).toMatchObject(expected);
  // The request is the same in every row, with "&sver=t" added to the address, since only the
  // answer varies.
  expect(calls).toEqual([
    [
      'httpClient.post',
      '/token?t=a&sver=t',
      { grant_type: 'client_credentials' },
      { Authorization: 'OAuth2: token' },
    ],
  ]);
});

test('the app starts without a certificate when there is none', async () => {
  const calls = recordPlatform({
    httpClient: {
      get,
      post: async () => ({ status: 200, text: '' }),
      // The client refuses the certificate, and the awaited call below must still resolve.
      setClientCertificate: () => Promise.reject(new Error('Refused')),
    },
  });
  vi.spyOn(window, 'fetch').mockResolvedValueOnce(new Response('certificate'));
  await installClientCertificate();
  expect(calls).toEqual([['httpClient.setClientCertificate', expect.any(ArrayBuffer), '']]);

  // After a 404 there is no file to hand over, so the log keeps just the entry of the first run.
  vi.spyOn(window, 'fetch').mockResolvedValueOnce(new Response(null, { status: 404 }));
  await installClientCertificate();
  expect(calls).toHaveLength(1);
});
