/** How long no finger must have moved anything, in ms. */
const REST = 500;

let movedAt = -REST;
listen();

/** Hears of one movement at a time: a list that scrolls tells of it in every frame. */
function listen() {
  for (const type of ['pointerdown', 'scroll']) {
    document.addEventListener(type, noteMovement, { capture: true, passive: true, once: true });
  }
}

function noteMovement({ timeStamp }: Event) {
  movedAt = timeStamp;
  setTimeout(listen, REST / 2);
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
