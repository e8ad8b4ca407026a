import { context, type PageView, type ViewStack } from '#framework';
import { openSignIn } from '#shell';

/** How long the last slide stays after the choice, in ms. */
const WAY_OUT = 350;

/**
 * Shows slides until the shopper has chosen to sign in or to go on as a guest, then lets the start go
 * on. The sign-in waits for the shop behind it.
 */
export function handOver(page: PageView, viewstack: ViewStack, done: () => void) {
  viewstack.pushView(page);
  const finish = (wantsSignIn: boolean) => {
    context.settings.set('app:init', true);
    done();
    setTimeout(() => viewstack.popView(page), WAY_OUT);
    if (wantsSignIn) document.addEventListener('boot:end', () => openSignIn(), { once: true });
  };
  page.once('success-login', () => finish(true));
  page.once('success-guest', () => finish(false));
}
