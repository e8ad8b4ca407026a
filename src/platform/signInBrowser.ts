/**
 * A browser window over the app, for signing in on another company's pages. It shows no address,
 * starts without cookies and also closes by the back key.
 */
export interface SignInBrowser {
  open(address: string, closeCaption: string, events: SignInBrowserEvents): { close(): void };
}

export interface SignInBrowserEvents {
  /** A page begins to load, also one that only the app understands, such as "zelvaro://...". */
  onLoadStart(address: string): void;
  onLoadError(): void;
  /** The window has closed, whoever closed it. */
  onExit(): void;
}
