import { __ } from '#framework';
import { openWithInAppBrowser } from '#platform';

/**
 * Lets the shopper sign in on a web page, in a window that starts without cookies. The page tells
 * the result in an address that it moves to: `readResult` answers nothing for the addresses on the
 * way there, and null for a refusal.
 */
export function openSignInPage<Result>(
  address: string,
  windowOptions: string,
  readResult: (address: URL) => Result | null | undefined,
) {
  const options = [
    `closebuttoncaption=${__('Annulla')}`,
    'hardwareback=yes,hidespinner=yes,clearcache=yes,clearsessioncache=yes',
    windowOptions,
  ].join(',');

  return new Promise<Result | undefined>((resolve, reject) => {
    const page = openWithInAppBrowser(address, '_blank', options);
    page.addEventListener('loadstart', ({ url }) => {
      const result = readResult(new URL(url!));
      if (result === undefined) return;
      resolve(result ?? undefined);
      page.close();
    });
    page.addEventListener('loaderror', () => {
      reject(new Error(__('Si è verificato un imprevisto, riprova più tardi')));
      page.close();
    });
    page.addEventListener('exit', () => resolve(undefined));
  });
}
