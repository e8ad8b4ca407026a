/*
 * Gives the app one object for the status bar, whose operations forward their arguments to the
 * platform's status bar and return its answer. The platform is looked up at each call and not when
 * the module loads, so callers need no check of their own for a missing bar or operation.
 */
import type { Step } from '#framework';
import { platform, type StatusBar } from '#platform';

declare module '../../framework/context' {
  interface Context {
    statusbar: typeof statusbar;
  }
}

/**
 * Names outside this type, `onTap` among them, don't compile as an argument of `passOn`.
 */
type Operation = Exclude<keyof StatusBar, 'onTap'>;

/** The device's status bar. Each operation answers false where the device lacks it. */
export const statusbar = {
  middleware(): Step {
    return (context, next) => {
      context.statusbar = statusbar;
      next();
    };
  },

  overlaysWebView: passOn('overlaysWebView'),
  styleDefault: passOn('styleDefault'),
  styleLightContent: passOn('styleLightContent'),
  styleBlackTranslucent: passOn('styleBlackTranslucent'),
  styleBlackOpaque: passOn('styleBlackOpaque'),
  backgroundColorByName: passOn('backgroundColorByName'),
  backgroundColorByHexString: passOn('backgroundColorByHexString'),
  hide: passOn('hide'),
  show: passOn('show'),
};

/**
 * Has to stay a function declaration: `statusbar` calls it further up while the module loads, when
 * a const would not be initialised yet.
 */
function passOn<Name extends Operation>(name: Name) {
  return (...args: Parameters<Required<StatusBar>[Name]>): unknown => {
    const operation: ((...args: never[]) => unknown) | undefined = platform.statusBar?.[name];
    return operation ? operation(...(args as never[])) : false;
  };
}
