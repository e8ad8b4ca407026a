import { __, call, context } from '#framework';
import { File, whileBusy } from '#shell';

/** Fetches an invoice or a receipt and shows it. Its address holds the token, which must be valid. */
export function openDocument(getAddress: () => string, fileName: string) {
  const open = async () => {
    await call(done => context.auth.getToken(done));
    await call(done => File.downloadAndOpen(getAddress(), fileName, 'application/pdf', done)).catch(
      () => {
        throw new Error(__('Non siamo riusciti a scaricare il documento. Riprova tra un momento.'));
      },
    );
  };
  return whileBusy(open());
}
