/**
 * The native shell around the page. Under it the document has three more events: "pause" and
 * "resume" when the app leaves the foreground and comes back, and "backbutton" for Android's back
 * key.
 */
export interface Runtime {
  platformId: 'android' | 'ios';
  /** Calls back once the device's services can be used, also when they already can. */
  onReady(listener: () => void): void;
  /** Closes the app. */
  exit(): void;
}

export function createRuntime(platformId: Runtime['platformId']): Runtime {
  reportVisibility();
  if (platformId === 'android' && 'CloseWatcher' in window) reportBackButton();
  return {
    platformId,
    onReady: listener => queueMicrotask(listener),
    exit() {
      window.close();
      // A browser closes only the windows that a page opened; any other leaves the app this way.
      location.replace('about:blank');
    },
  };
}

function reportVisibility() {
  // Chromium has a "resume" of its own, which would come in addition to ours.
  document.addEventListener('resume', event => {
    if (event.isTrusted) event.stopImmediatePropagation();
  });
  document.addEventListener('visibilitychange', () => {
    document.dispatchEvent(new Event(document.hidden ? 'pause' : 'resume'));
  });
}

/** Hears Android's back gesture, and the Escape key elsewhere, without a step in the history. */
function reportBackButton() {
  new CloseWatcher().onclose = () => {
    reportBackButton();
    document.dispatchEvent(new Event('backbutton', { cancelable: true }));
  };
}
