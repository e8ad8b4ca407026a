/*
 * Checks which reports a model's download gives, and in what order: for an error status, for a
 * cancelled download and for a file that is no model. load() replaces fetch by one that heeds the
 * abort signal, and gathers states, progress and the final answer in one array.
 */
import { expect, test, vi } from 'vitest';
import { BrowserARPlugin } from './BrowserARPlugin';

/** Loads a model from a server that answers so, and gives what the viewer has told. */
async function load(answer: Response | Promise<Response>, isCancelled = false) {
  const fetching = vi.spyOn(window, 'fetch').mockImplementation((_url, options) => {
    const cancelled = new Promise<never>((_resolve, reject) => {
      options!.signal!.onabort = () => reject(options!.signal!.reason);
    });
    return Promise.race([answer, cancelled]);
  });
  const viewer = new BrowserARPlugin();
  const told: unknown[] = [];
  viewer.setStateChangeCallback(({ state }) => told.push(state));
  viewer.setDownloadProgressCallback(report =>
    told.push(`${report.totalBytesWritten}/${report.totalBytesExpectedToWrite}`),
  );
  const ending = new Promise(resolve => viewer.addModel({ url: '/tv.glb' }, resolve));
  // addModel reaches fetch before its first await, so the abort handler is set by now.
  if (isCancelled) viewer.cancelDownload();
  told.push(String(await ending));
  fetching.mockRestore();
  return told;
}

test('the viewer tells how a download goes, and is ready for another one after a failure', async () => {
  const missing = new Response('', { status: 404 });
  expect(await load(missing)).toEqual(['loading', 'ready', 'Error: /tv.glb answers 404']);

  const silence = new Promise<Response>(() => {});
  expect(await load(silence, true)).toEqual(['loading', 'ready', 'cancelled']);

  // The text has 8 bytes, hence "8/8". The error that follows is not compared.
  const [, ...rest] = await load(new Response('no model', { headers: { 'Content-Length': '8' } }));
  expect(rest.slice(0, 2)).toEqual(['8/8', 'ready']);
});
