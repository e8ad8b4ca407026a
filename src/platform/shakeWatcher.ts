/** Feels when the device is shaken. */
export interface ShakeWatcher {
  /**
   * Calls back for each shake that changes the acceleration by more than `sensitivity`, in m/s².
   * Answers whether this device feels how it moves.
   */
  start(onShake: () => void, sensitivity: number): Promise<boolean>;
  stop(): void;
  /** For devices that ask their owner first, after a tap. Answers whether the owner agrees. */
  requestPermission?(): Promise<boolean>;
}

/** A quick hand is at the other end of its way after this time, in ms. */
const HALF_SHAKE = 100;

/** How long the first reading of a sensor may take, in ms. */
const PATIENCE = 500;

let watch = new AbortController();

/** Until its owner has agreed, an iPhone's browser counts as a device without sensors. */
export function startWatching(onShake: () => void, sensitivity: number) {
  stopWatching();
  const { signal } = watch;
  return new Promise<boolean>(resolve => {
    let last = { time: 0, force: [0, 0, 0] };
    const compare = ({ accelerationIncludingGravity, timeStamp: time }: DeviceMotionEvent) => {
      const { x, y, z } = accelerationIncludingGravity ?? {};
      if (typeof x !== 'number') return; // the one event of a device without sensors
      resolve(true);
      if (time - last.time < HALF_SHAKE) return;
      const force = [x, y ?? 0, z ?? 0];
      const change = force.reduce((sum, axis, i) => sum + Math.abs(axis - last.force[i]!), 0);
      if (last.time && change > sensitivity) onShake();
      last = { time, force };
    };
    window.addEventListener('devicemotion', compare, { signal });
    setTimeout(resolve, PATIENCE, false);
  });
}

export function stopWatching() {
  watch.abort();
  watch = new AbortController();
}
