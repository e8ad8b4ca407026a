import { __ } from '../../../framework';
import { platform } from '../../../platform';

/**
 * Lets the shopper sign in on a web page. The page tells the result in an address that it moves
 * to: `readResult` answers nothing for the addresses on the way there, and null for a refusal.
 */
export function openSignInPage<Result>(
  address: string,
  readResult: (address: URL) => Result | null | undefined,
) {
  return new Promise<Result | undefined>((resolve, reject) => {
    const fail = () => reject(new Error(__('Si è verificato un imprevisto, riprova più tardi')));
    if (!platform.signInBrowser) return fail();

    const browser = platform.signInBrowser.open(address, __('Annulla'), {
      onLoadStart(nextAddress) {
        const result = readResult(new URL(nextAddress));
        if (result === undefined) return;
        resolve(result ?? undefined);
        browser.close();
      },
      onLoadError() {
        fail();
        browser.close();
      },
      onExit: () => resolve(undefined),
    });
  });
}
