/*
 * Puts `vibrate` on the context: an iPhone with haptic feedback gives a success tap, and a 500 ms
 * pulse serves other devices or steps in when the tap is rejected.
 */
import { device, type Step } from '#framework';
import { platform } from '#platform';

declare module '../../framework/context' {
  interface Context {
    /** One pulse, to confirm what the shopper did. */
    vibrate(): void;
  }
}

export const Vibrate = {
  middleware(): Step {
    return (context, next) => {
      context.vibrate = vibrate;
      next();
    };
  },
};

function vibrate() {
  const pulse = () => platform.vibration?.vibrate(500);
  if (device.isIos() && platform.tapticFeedback) {
    platform.tapticFeedback.notify('success').catch(pulse);
  } else {
    pulse();
  }
}
