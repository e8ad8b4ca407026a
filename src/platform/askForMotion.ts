interface Sensor {
  requestPermission?(): Promise<'granted' | 'denied'>;
}

declare global {
  interface Window {
    DeviceMotionEvent?: Sensor;
    DeviceOrientationEvent?: Sensor;
  }
}

/**
 * An iPhone tells pages how it is moved and held only when its owner agrees, and asks only after a
 * tap: once for both. Answers whether the owner was asked and agrees.
 */
export async function askForMotion() {
  const sensors = [window.DeviceMotionEvent, window.DeviceOrientationEvent];
  const answers = sensors.map(sensor => sensor?.requestPermission?.());
  const [answer] = await Promise.all(answers).catch(() => []); // there is no tap to be asked after
  return answer === 'granted';
}
