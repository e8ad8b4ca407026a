import type { BarcodeFormat } from 'barcode-detector/ponyfill';
// Comes with barcode-detector, in the version that it needs.
import readerAddress from 'zxing-wasm/reader/zxing_reader.wasm?url';
import { startCamera, stopCamera } from './cameraPicture';
import { browserDialogs } from './dialogs';

export type CodeFormat =
  | 'AZTEC'
  | 'CODABAR'
  | 'CODE_39'
  | 'CODE_93'
  | 'CODE_128'
  | 'DATA_MATRIX'
  | 'EAN_8'
  | 'EAN_13'
  | 'ITF'
  | 'PDF417'
  | 'QR_CODE'
  | 'RSS_14'
  | 'RSS_EXPANDED'
  | 'UPC_A'
  | 'UPC_E'
  | 'UPC_EAN_EXTENSION';

interface ScanOptions {
  /** Without a camera the person types the code, unless the app has a field of its own for that. */
  canType?: boolean;
}

/** Reads codes with the camera, whose picture shows behind the page where that is transparent. */
export interface Scanner {
  /** Answers whether a scan can begin: there may be no camera, or none that the app may use. */
  prepare(options?: ScanOptions): Promise<boolean>;
  /** The first code that comes into view; nothing when the scan was cancelled or stopped. */
  scan(format?: CodeFormat, options?: ScanOptions): Promise<string | undefined>;
  /** Ends the scan and turns the camera off. */
  stop(): void;
}

/** The formats that the browser's reader calls otherwise. */
const otherNames: Partial<Record<CodeFormat, BarcodeFormat>> = {
  RSS_14: 'databar',
  RSS_EXPANDED: 'databar_expanded',
  UPC_EAN_EXTENSION: 'ean_upc',
};

const readerOptions = {
  overrides: { locateFile: () => readerAddress },
  fireImmediately: true,
} as const;

export function createScanner(): Scanner {
  /** The picture of the camera that is on, or nothing where there is none. */
  let camera: Promise<HTMLVideoElement | undefined> | undefined;
  let question: HTMLDialogElement | undefined;

  const askForCode = () =>
    new Promise<string | undefined>(resolve => {
      question = browserDialogs.prompt(
        'La fotocamera non è disponibile. Scrivi il codice:',
        ({ buttonIndex, input1 }) => resolve(buttonIndex === 2 ? input1.trim() : undefined),
        '',
        ['Annulla', 'Ok'],
      );
    });

  return {
    async prepare({ canType = true } = {}) {
      camera ??= startCamera(); // The browser asks by itself.
      await loadReader();
      return canType || Boolean(await camera);
    },

    async scan(format, { canType = true } = {}) {
      camera ??= startCamera();
      const current = camera;
      const picture = await current;
      if (camera !== current) return undefined; // stopped meanwhile
      if (picture) return readCode(picture, format);
      return canType ? askForCode() : undefined;
    },

    stop() {
      camera?.then(picture => picture && stopCamera(picture));
      camera = undefined;
      question?.close();
    },
  };
}

/** Loaded when the first scanner opens. */
async function loadReader() {
  const { BarcodeDetector, prepareZXingModule } = await import('barcode-detector/ponyfill');
  await prepareZXingModule(readerOptions);
  return BarcodeDetector;
}

async function readCode(picture: HTMLVideoElement, format?: CodeFormat) {
  const BarcodeDetector = await loadReader();
  const name = format && (otherNames[format] ?? (format.toLowerCase() as BarcodeFormat));
  const detector = new BarcodeDetector({ formats: name && [name] });
  while (picture.srcObject) {
    const [code] = await detector.detect(picture);
    if (code) return code.rawValue;
    await new Promise(requestAnimationFrame);
  }
  return undefined;
}
