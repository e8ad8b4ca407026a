/*
 * Checks that a download ends in a click on a link with a cleaned file name, or in an error for
 * the callback. Each test replaces fetch, so no request leaves the machine.
 */
import { afterEach, expect, test, vi } from 'vitest';
import { File } from './File';

afterEach(() => vi.restoreAllMocks());

function downloadAndOpen(url: string, fileName = 'fattura.pdf') {
  // The callback is the promise's resolve, so a failure arrives as a value and null means success.
  return new Promise<Error | null>(resolve =>
    File.downloadAndOpen(url, fileName, 'application/pdf', resolve),
  );
}

test('a document is handed to the browser, without the path in its name', async () => {
  vi.spyOn(window, 'fetch').mockResolvedValue(new Response('%PDF'));
  const createObjectURL = vi.spyOn(URL, 'createObjectURL');
  const links: HTMLAnchorElement[] = [];
  // A plain function is needed because the clicked link arrives as its this.
  vi.spyOn(HTMLAnchorElement.prototype, 'click').mockImplementation(function (
    this: HTMLAnchorElement,
  ) {
    links.push(this);
  });
  expect(await downloadAndOpen('https://api.zelvaro.example/17', '../orders/17.pdf')).toBeNull();

  const document = createObjectURL.mock.lastCall![0] as Blob;
  expect([document.type, await document.text()]).toEqual(['application/pdf', '%PDF']);
  expect(links.map(({ download, href }) => [download, href])).toEqual([
    ['17.pdf', createObjectURL.mock.results[0]!.value],
  ]);
});

// The first case fails at the address check, so its response is never used.
test.each([
  ['17.pdf', new Response(), "It's not a valid URL"],
  ['https://api.zelvaro.example/17', new Response('', { status: 404 }), 'File not downloaded'],
  ['https://api.zelvaro.example/17', new TypeError('Failed to fetch'), 'File not downloaded'],
])("a document at %s that can't be had (%#)", async (url, answer, message) => {
  vi.spyOn(window, 'fetch').mockImplementation(async () => {
    // Throwing imitates a lost connection, as opposed to an answer with status 404.
    if (answer instanceof Error) throw answer;
    return answer;
  });
  expect(await downloadAndOpen(url)).toEqual(new Error(message));
});
