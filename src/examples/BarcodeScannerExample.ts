/*
 * Opens the barcode or QR scanner from two buttons and shows the text it read, or 'Nessun codice'
 * when there is none.
 */
import { Cache, context, pubsub } from '#framework';
import { BarcodeScannerModal } from '#shell';
import type { CodeFormat } from '../platform/scanner';
import type { Example } from './Example';
import { RootStackView } from './RootStackView';

const scan = (format: CodeFormat) =>
  BarcodeScannerModal.showModal({ format, buttons: { cancel: 'Annulla' } }, (_error, text) =>
    pubsub.trigger('notify', text ?? 'Nessun codice'),
  );

export const barcodeScannerExample: Example = {
  title: 'BarcodeScannerModal',
  create() {
    // Each time the example is created, the context gets a fresh cache.
    context.cache = new Cache();
    return new RootStackView({
      'Codice a barre': () => scan('EAN_13'),
      'Codice QR': () => scan('QR_CODE'),
    });
  },
};
