/*
 * Checks how `ajax` picks a request's method and data, and what its callback gets at the end. The
 * tests share one list of requests, and answer them by hand from there.
 */
import { expect, test, vi } from 'vitest';
import { ajax } from './ajax';
import { holdRequests } from './requestsFixture';

const requests = holdRequests();

test('a request with data is a POST, one without is a GET', () => {
  const callback = vi.fn();
  ajax('/token', { grant_type: 'password' }, callback);
  ajax('/token', callback);
  ajax('/token', '{}', { type: 'PUT', contentType: 'application/json' }, callback);

  expect(requests.map(({ method, url, data }) => [method, url, data])).toEqual([
    ['POST', '/token', 'grant_type=password'],
    ['GET', '/token', undefined],
    ['PUT', '/token', '{}'],
  ]);
  for (const request of requests.splice(0)) request.answer({ expires_in: 10 });
  expect(callback.mock.calls).toEqual(Array(3).fill([null, { expires_in: 10 }]));
});

// Only a body that parses to an object is passed on as the error. '"Bad gateway"' parses to a
// string, so the raw text, quotes included, becomes the message. '<html>' is no JSON, which jQuery
// reports as an error even with status 200.
test.each([
  ['its own record', { error: 'invalid_grant' }, 400, { error: 'invalid_grant', status: 400 }],
  ['a text', 'Bad gateway', 502, { message: 'Bad gateway', status: 502 }],
  ['a JSON text', '"Bad gateway"', 502, { message: '"Bad gateway"', status: 502 }],
  ['a page where JSON was expected', '<html>', 200, { message: '<html>', status: 200 }],
  ['nothing', undefined, 500, { message: 'Unknonwn error', status: 500 }],
  ['no answer at all', undefined, 0, { message: 'Internet disconnected', status: 0 }],
])('a failure with %s', (_case, body, status, expected) => {
  const callback = vi.fn();
  ajax('/token', callback);
  requests.pop()!.answer(body, status);
  expect(callback).toHaveBeenCalledOnce();
  expect(callback.mock.lastCall![0]).toMatchObject(expected);
});

test('a time-out', async () => {
  const callback = vi.fn();
  // The null holds the place of the data. Nobody answers this request, so jQuery's reason
  // "timeout" becomes the message.
  ajax('/token', null, { timeout: 1 }, callback);
  await vi.waitFor(() => expect(callback).toHaveBeenCalledOnce());
  expect(callback.mock.lastCall![0]).toMatchObject({ message: 'timeout', status: 0 });
});

test('an address is needed', () => {
  expect(() => ajax('', vi.fn())).toThrow('Url not defined for ajax request');
});
