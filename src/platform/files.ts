import { createTable } from './database';

/** The texts that the app keeps on the device. The system may delete them at any time. */
export interface Files {
  /** Answers nothing when there is no such file. */
  read(name: string): Promise<string | undefined>;
  write(name: string, text: string): Promise<void>;
}

/** Held in IndexedDB: web views of older iPhones can't write to the browser's own file system. */
export function createFiles(): Files {
  return createTable<string>('files');
}
