import { type Context, type Next, pubsub } from '#framework';
import { platform } from '#platform';
import type { Keyboard } from '../platform/keyboard';

declare module '../framework/context' {
  interface Context {
    /** Missing where the device doesn't tell of its soft keyboard. */
    keyboard?: {
      active: boolean;
      /** In pixels: the last one while the keyboard is away. */
      height: number;
    };
  }
}

/** Tells the app what the soft keyboard does. */
export function setupKeyboard(context: Context, next: Next) {
  if (platform.keyboard) context.keyboard = followKeyboard(platform.keyboard);
  next();
}

function followKeyboard(keyboard: Keyboard) {
  const state = { active: false, height: 0 };
  keyboard.showAccessoryBar?.(true);
  keyboard.on('willShow', change => {
    state.height = change.keyboardHeight;
    pubsub.trigger('keyboard:willShow', change);
  });
  keyboard.on('didShow', change => {
    state.active = true;
    state.height = change.keyboardHeight;
    pubsub.trigger('keyboard:show', change);
  });
  keyboard.on('willHide', change => pubsub.trigger('keyboard:willHide', change));
  keyboard.on('didHide', change => {
    state.active = false;
    pubsub.trigger('keyboard:hide', change);
  });
  return state;
}
