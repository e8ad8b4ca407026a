export interface Orientation {
  lock(orientation: 'portrait' | 'landscape'): void;
  unlock(): void;
}

export function createOrientation(): Orientation | undefined {
  // Safari can tell the orientation, but not lock it.
  if (!('lock' in screen.orientation)) return undefined;
  return {
    lock(orientation) {
      // Desktops refuse it, and phones do outside of the full screen.
      screen.orientation.lock(orientation).catch(() => {});
    },
    unlock: () => screen.orientation.unlock(),
  };
}
