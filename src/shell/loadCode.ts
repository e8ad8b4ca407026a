import { ServerErrorModalView } from './views/modals/ServerErrorModalView';
import { coverApp } from './whileBusy';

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
