export type KeyboardMoment = 'willShow' | 'didShow' | 'willHide' | 'didHide';

export interface KeyboardChange {
  /** In pixels, and 0 for a keyboard that hides. */
  keyboardHeight: number;
}

/** The soft keyboard. */
export interface Keyboard {
  on(moment: KeyboardMoment, listener: (change: KeyboardChange) => void): void;
  /** Shows or hides the bar with the arrows and "Done" that iOS puts above the keys. */
  showAccessoryBar?(isVisible: boolean): void;
  close(): void;
}

/** What is missing from the window below this height is a toolbar of the browser. */
const SMALLEST_KEYBOARD = 150;

export function createKeyboard(): Keyboard {
  const listeners: Record<KeyboardMoment, ((change: KeyboardChange) => void)[]> = {
    willShow: [],
    didShow: [],
    willHide: [],
    didHide: [],
  };
  let keyboardHeight = 0;

  // A browser tells only afterwards, so both moments come together.
  window.visualViewport?.addEventListener('resize', () => {
    const height = measureKeyboard();
    if (height === keyboardHeight) return;
    keyboardHeight = height;
    const moments =
      height > 0 ? (['willShow', 'didShow'] as const) : (['willHide', 'didHide'] as const);
    for (const moment of moments) {
      for (const listener of listeners[moment]) listener({ keyboardHeight });
    }
  });

  return {
    on: (moment, listener) => void listeners[moment].push(listener),
    close() {
      if (document.activeElement instanceof HTMLElement) document.activeElement.blur();
    },
  };
}

function measureKeyboard() {
  const { height, scale } = window.visualViewport!;
  const covered = Math.round(innerHeight - height * scale);
  return covered < SMALLEST_KEYBOARD ? 0 : covered;
}
