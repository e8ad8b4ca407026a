import type { Step } from '#framework';
import { platform } from '#platform';

declare module '../../framework/context' {
  interface Context {
    headerColor: typeof headercolor;
  }
}

/** The colour of the app's card in Android's list of open apps. */
export const headercolor = {
  middleware(): Step {
    return (context, next) => {
      context.headerColor = headercolor;
      next();
    };
  },

  tint(color: string, onSuccess?: () => void, onError?: (error: unknown) => void) {
    platform.headerColor?.tint(color, onSuccess, onError);
    onSuccess?.();
  },
};
