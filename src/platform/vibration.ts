export interface Vibration {
  vibrate(milliseconds: number): void;
}

/** The short taps with which an iPhone answers a touch. Browsers have no such service. */
export interface TapticFeedback {
  notify(kind: 'success'): Promise<void>;
}

export function createVibration(): Vibration | undefined {
  if (!('vibrate' in navigator)) return undefined;
  return { vibrate: milliseconds => void navigator.vibrate(milliseconds) };
}
