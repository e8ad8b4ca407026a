/**
 * Some shoppers tap twice by habit: the second tap would meet what the first one has brought under
 * the finger. So the spot of the last touch takes no tap for a while after a view has come or gone.
 * Taps elsewhere count at once, and open it again.
 */

/** How far apart the two taps may lie, in pixels: a fingertip hits its mark to some 4 mm. */
const SPOT_RADIUS = 24;

/** In ms: a dialog needs 610 of them to come in. */
const ENTRANCE = 700;

/** How long a touch may be past, in ms. Whoever has waited longer looks before tapping again. */
const PATIENCE = 1000;

/** From the first touch on, in ms. Whoever goes back on purpose taps no faster. */
const DOUBLE_TAP = 250;

let lastTouch = { x: 0, y: 0, time: -PATIENCE };
let closedSpot = lastTouch;
let closedUntil = 0;

window.addEventListener('pointerdown', noteTouch, { capture: true });
// The first of the two would give a field the focus, and bring the keyboard up.
for (const type of ['mousedown', 'click'] as const) {
  window.addEventListener(type, dropSecondTap, { capture: true });
}

/** Something comes in under the finger, perhaps a while after the touch: its code had to be loaded. */
export function guardEntrance() {
  const now = performance.now();
  if (now - lastTouch.time < PATIENCE) closeSpot(now + ENTRANCE);
}

/** Something goes, and uncovers what lay below. Whoever goes back by a key can tap anywhere at once. */
export function guardExit() {
  closeSpot(lastTouch.time + DOUBLE_TAP);
}

/** A view that takes another one's place may come before that one goes. */
function closeSpot(until: number) {
  closedSpot = lastTouch;
  closedUntil = Math.max(closedUntil, until);
}

/** Whoever has touched something else since has seen what came. */
function noteTouch(event: PointerEvent) {
  if (!isOnClosedSpot(event)) closedUntil = 0;
  lastTouch = { x: event.clientX, y: event.clientY, time: event.timeStamp };
}

function dropSecondTap(event: MouseEvent) {
  const isByFinger = event.detail > 0; // keys and screen readers click without a count
  if (!isByFinger || event.timeStamp > closedUntil || !isOnClosedSpot(event)) return;
  event.preventDefault();
  event.stopImmediatePropagation();
}

function isOnClosedSpot({ clientX, clientY }: MouseEvent) {
  return Math.hypot(clientX - closedSpot.x, clientY - closedSpot.y) <= SPOT_RADIUS;
}
