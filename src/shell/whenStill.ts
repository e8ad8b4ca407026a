/** How long no finger must have moved anything, in ms. */
const REST = 500;

let movedAt = -REST;
for (const type of ['pointerdown', 'scroll']) {
  const noteMovement = ({ timeStamp }: Event) => {
    movedAt = timeStamp;
  };
  document.addEventListener(type, noteMovement, { capture: true, passive: true });
}

/** One for all who wait: their timers would wake a phone that scrolls. */
let rest: Promise<void> | undefined;

/**
 * Comes after so many ms, once nothing scrolls. For whatever no screen waits for: a list moves
 * smoothly only while it has the phone for itself.
 */
export async function whenStill(delay = 0) {
  await sleep(delay);
  rest ??= waitForRest().finally(() => {
    rest = undefined;
  });
  await rest;
}

async function waitForRest() {
  const getRemainder = () => movedAt + REST - performance.now();
  while (getRemainder() > 0) await sleep(getRemainder());
}

const sleep = (duration: number) => new Promise(resolve => setTimeout(resolve, duration));
