/*
 * Fails a picture, announces the connection and then gives it a source that loads, with real
 * events throughout.
 */
import { expect, test, vi } from 'vitest';
import { restorePictures } from './restorePictures';

test('a picture that failed is hidden, and fetched again when the connection returns', async () => {
  restorePictures();
  document.body.innerHTML = '<img src="/no-picture.png" alt="">';
  const picture = document.querySelector('img')!;
  const isSeen = () => picture.checkVisibility({ opacityProperty: true });
  await vi.waitFor(() => expect(isSeen()).toBe(false));
  const onError = vi.fn();
  picture.onerror = onError;
  window.dispatchEvent(new Event('online'));
  // A second error shows that `src`, set to its own value, was fetched anew.
  await vi.waitFor(() => expect(onError).toHaveBeenCalledOnce());

  // The data address needs no network.
  picture.src = 'data:image/svg+xml,<svg xmlns="http://www.w3.org/2000/svg" width="1" height="1"/>';
  await vi.waitFor(() => expect(isSeen()).toBe(true));
});
