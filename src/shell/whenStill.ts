/** How long no finger must have moved anything, in ms. */
const REST = 500;

let stillAt = 0;
const noteMovement = () => {
  stillAt = performance.now() + REST;
};
for (const type of ['pointerdown', 'scroll']) {
  document.addEventListener(type, noteMovement, { capture: true, passive: true });
}

/**
 * Comes after so many ms, once nothing scrolls. For whatever no screen waits for: a list moves
 * smoothly only while it has the phone for itself.
 */
export async function whenStill(delay = 0) {
  await sleep(delay);
  while (performance.now() < stillAt) await sleep(stillAt - performance.now());
}

const sleep = (duration: number) => new Promise(resolve => setTimeout(resolve, duration));
