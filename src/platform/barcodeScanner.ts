/** Reads a code in a screen of its own. */
export interface BarcodeScanner {
  /** Nothing when the person cancelled, or when no code could be read. */
  scan(): Promise<string | undefined>;
}
