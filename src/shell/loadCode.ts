import { ServerErrorModalView } from './views/modals/ServerErrorModalView';
import { coverApp } from './whileBusy';

/** What every `import()` that didn't bring its file has failed with, in the built app. */
const failures = new WeakSet<object>();
window.addEventListener('vite:preloadError', ({ payload }) => failures.add(payload));

/** Many browsers remember a file that didn't come: until the app starts anew, no other try helps. */
export const isCodeMissing = (failure: object) => failures.has(failure);

/**
 * Loads the code of a screen and covers the app meanwhile: `loadCode(() => import('../../product'))`.
 * When it doesn't come, the shopper is told so and there is no answer.
 */
export async function loadCode<Code>(load: () => Promise<Code>): Promise<Code | undefined> {
  try {
    return await coverApp(load());
  } catch {
    // Without its code the app can only start anew.
    window.removeBootPlaceholder();
    ServerErrorModalView.requestServerErrorModalView();
  }
}
