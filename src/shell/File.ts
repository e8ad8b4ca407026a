import { REQUEST_TIME } from '#framework';
import { readUrl } from './utils/readUrl';

/** Some browsers ask first and read the document only then. In milliseconds. */
const RELEASE_DELAY = 60_000;

type FileCallback = (error: Error | null, address?: string) => void;

interface FileOptions {
  fileName: string;
  contentType: string;
}

/** A document from a server, such as the invoice of an order, for programs outside the app. */
export class File {
  readonly fileName: string;
  readonly contentType: string;
  /** Where the saved document can be read, until it has been opened. */
  nativeURL?: string;

  static downloadAndOpen(
    url: string,
    fileName: string,
    contentType: string,
    callback: FileCallback = () => {},
  ) {
    const file = new File({ fileName, contentType });
    file.download(url, error => {
      if (error) callback(error);
      else file.open(callback);
    });
  }

  constructor({ fileName, contentType }: FileOptions) {
    if (!fileName) throw new Error('File name is mandatory');
    if (!contentType) throw new Error('Content type is mandatory');
    this.fileName = fileName.replace(/^.*[\\/]/, ''); // A name from outside may hold a path.
    this.contentType = contentType;
  }

  async download(url: string, callback: FileCallback) {
    if (!readUrl(url)) return callback(new Error("It's not a valid URL"));
    const data = await readBytes(url);
    if (data) this.save(data, callback);
    else callback(new Error('File not downloaded'));
  }

  save(data: BlobPart, callback: FileCallback) {
    this.nativeURL = URL.createObjectURL(new Blob([data], { type: this.contentType }));
    callback(null, this.nativeURL);
  }

  /** A browser shows a document in its list of downloads: new windows are blocked by then. */
  open(callback: FileCallback) {
    const { nativeURL, fileName } = this;
    if (!nativeURL) return callback(new Error('File not passed!'));
    const link = document.createElement('a');
    link.href = nativeURL;
    link.download = fileName;
    link.click();
    setTimeout(() => URL.revokeObjectURL(nativeURL), RELEASE_DELAY);
    callback(null);
  }
}

/** Answers nothing when the server has no such document or can't be reached in time. */
async function readBytes(url: string) {
  try {
    const response = await fetch(url, { signal: AbortSignal.timeout(REQUEST_TIME) });
    return response.status === 200 ? await response.blob() : undefined;
  } catch {
    return undefined;
  }
}
