/*
 * Runs the credential store against the browser's real database and cipher, replacing only what a
 * test wants to fail or hang. Calling `open` again plays the next start of the app: it waits for
 * pending writes and then loads the secrets from the table. The tests share one store, so each
 * leaves it without the two names.
 */
import { afterEach, expect, test, vi } from 'vitest';
import { credentialStore } from './credentialStore';
import { createTable } from './database';

afterEach(async () => {
  // Comes first, since without the real cipher `set` would not reach the table.
  vi.restoreAllMocks();
  credentialStore.set({ auth_token: undefined, user_id: undefined });
  await credentialStore.open();
});

test('secrets outlive the run, in an order that a quick sign-out relies on', async () => {
  credentialStore.set({ auth_token: 'old', user_id: 'giulia' });
  // Both changes are made before the first write runs, and a write takes the secrets as they are
  // then, so the old token is never stored.
  credentialStore.set({ auth_token: undefined });
  await credentialStore.open();
  expect(credentialStore.get('user_id')).toBe('giulia');
  expect(credentialStore.get('auth_token')).toBeUndefined();
});

test('what was removed is gone, though the app ends before that is stored', async () => {
  credentialStore.set({ auth_token: 'old', user_id: 'giulia' });
  await credentialStore.flush();
  vi.spyOn(console, 'warn').mockImplementation(() => {});
  let end = () => {};
  // Holds up the write of the removal, so the table still has the old token and only the list of
  // removed names tells that it is gone. It applies once: the next run gets a real key.
  vi.spyOn(crypto.subtle, 'generateKey').mockReturnValueOnce(
    new Promise<never>((_resolve, reject) => {
      end = reject;
    }),
  );
  credentialStore.set({ auth_token: undefined });

  // @ts-expect-error The query makes it another module, as the next run has one.
  const { credentialStore: nextRun } = await import('./credentialStore.ts?nextRun');
  await nextRun.open();
  // Lets the held write fail; otherwise the clean-up would wait for it forever.
  end();
  expect([nextRun.get('auth_token'), nextRun.get('user_id')]).toEqual([undefined, 'giulia']);
  await nextRun.flush();
});

test('nobody reads them without the key, which stays in the browser', async () => {
  credentialStore.set({ auth_token: 'very-secret' });
  await credentialStore.open();
  const { key, content } = (await createTable<{ key: CryptoKey; content: ArrayBuffer }>(
    'credentials',
  ).read('secrets'))!;
  expect(new TextDecoder().decode(content)).not.toContain('very-secret');
  // The key was generated as not extractable, so the browser refuses to export it.
  await expect(crypto.subtle.exportKey('raw', key)).rejects.toThrow();
  expect(JSON.stringify(localStorage)).not.toContain('very-secret');
});

test('on a page over plain http they live as long as the run', async () => {
  vi.spyOn(crypto, 'subtle', 'get').mockReturnValue(undefined as unknown as SubtleCrypto);
  credentialStore.set({ auth_token: 'memory' });
  await credentialStore.open();
  expect(credentialStore.get('auth_token')).toBe('memory');

  // With the cipher back, `open` replaces the secrets in memory by those of the table, which never
  // got this one.
  vi.restoreAllMocks();
  await credentialStore.open();
  expect(credentialStore.get('auth_token')).toBeUndefined();
});

test('the app does not wait for a database that never opens', async () => {
  vi.spyOn(console, 'warn').mockImplementation(() => {});
  // A request that never fires an event, so only the time limit of 2000 ms can end the wait.
  vi.spyOn(indexedDB, 'open').mockReturnValue({} as IDBOpenDBRequest);
  vi.useFakeTimers();
  const opened = credentialStore.open();
  await vi.advanceTimersByTimeAsync(2000);
  vi.useRealTimers();
  await expect(opened).resolves.toBeUndefined();
});
