declare global {
  interface Window {
    DeviceOrientationEvent?: { requestPermission?(): Promise<'granted' | 'denied'> };
  }
}

/** An iPhone tells pages how it is held only when its owner agrees, and asks only after a tap. */
export async function askForMotion() {
  await window.DeviceOrientationEvent?.requestPermission?.().catch(() => {}); // there is no tap to be asked after
}
