import type { Step } from '#framework';
import { browserDialogs, type Dialogs, platform } from '#platform';

declare module '../framework/context' {
  interface Context {
    dialogs: Dialogs;
  }
}

/** The system's own dialogs, for what must stop the shopper; all others are dialogs of the app. */
export const dialogs = {
  middleware(): Step {
    return (context, next) => {
      context.dialogs = platform.dialogs ?? browserDialogs;
      next();
    };
  },
};
