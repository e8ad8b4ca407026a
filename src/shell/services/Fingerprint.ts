import { context, type Step } from '#framework';

declare module '../../framework/context' {
  interface Context {
    fingerprint: Fingerprint;
  }
}

/** Whether it is still the shopper who holds the phone. One without such a lock lets everybody through. */
export function requestFingerPrint(callback: (isAllowed: boolean) => void) {
  context.fingerprint.show(code => callback(code !== Fingerprint.NOT_ALLOWED));
}

/** Unlocking by fingerprint or face, which no device offers to the app at present. Agreed names. */
export class Fingerprint {
  static NOT_AVAILABLE = 1;
  static NOT_ENABLED_BY_USER = 2;
  static NOT_ALLOWED = 4;
  static ALREADY_UNLOCKED = 8;
  static UNLOCKED = 16;
  static LS_KEY_ENABLED_FINGERPRINT = 'fingerprint:enabled';

  static middleware(): Step {
    return (context, next) => {
      context.fingerprint = new Fingerprint();
      next();
    };
  }

  isAvailable(callback?: (isAvailable: boolean) => void) {
    callback?.(false);
  }

  setEnabled(value: unknown) {
    context.settings.set(Fingerprint.LS_KEY_ENABLED_FINGERPRINT, value === true);
    return this;
  }

  isEnabledByUser() {
    return context.settings.get(Fingerprint.LS_KEY_ENABLED_FINGERPRINT, false);
  }

  /** Asks for the finger and answers with one of the result codes. */
  show<Result>(callback: (code: number) => Result): Result;
  show<Result>(options: object, callback: (code: number) => Result): Result;
  show<Result>(...args: [...unknown[], (code: number) => Result]) {
    const callback = args.at(-1) as (code: number) => Result;
    return callback(Fingerprint.NOT_AVAILABLE);
  }
}
