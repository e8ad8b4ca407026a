/**
 * Some shoppers tap twice by habit. Where the first tap has brought something else under the finger,
 * the second one is ignored: the next line of a list, the page below, a dialog that still comes in.
 * A button that stays takes each tap, and so does everything elsewhere. The way back from page to page
 * counts as one that stays, as soon as the next page stands, and so does that out of dialogs.
 *
 * Why else a tap may be ignored:
 * - its handler has just run, or that button of the dialog: `guardTaps.ts`, `ModalView.ts`
 * - its list still opens a row, or is being refreshed: `followTaps.ts`
 * - the app is busy, which may not be seen yet: `whileBusy.ts`, `LoadingScreenView.ts`
 * - another view lies over it, or its page still moves: `ViewStack.ts`, `NavigationView.ts`
 * - it has just moved, as further orders have come: `OrdersListView.ts`
 */

/** How far apart the two taps may lie, in pixels: a fingertip hits its mark to some 4 mm. */
const SPOT_RADIUS = 24;

/** How soon the second one comes, in ms. Whoever has seen what the first has done takes longer. */
const DOUBLE_TAP = 450;

/** How soon the next step back comes, in ms: when the page below stands. A double tap is quicker. */
const NEXT_STEP_BACK = 280;

/** How long after a tap a view may still come by it, in ms: its code had to be loaded. */
const PATIENCE = 1000;

/** What is inside may change with each tap. */
const CONTROL = 'a, button, input, label, [tabindex]';

let lastTap = { x: 0, y: 0, time: 0, control: document.documentElement as Element };
let entranceEnd = 0;
let returnTime = 0;

// The first of the two would give a field the focus, and bring the keyboard up.
for (const type of ['mousedown', 'click'] as const) {
  window.addEventListener(type, checkTap, { capture: true });
}

/** The view comes in under the finger, and can't be read before it has come to rest. */
export function guardEntrance(view: Element) {
  const now = performance.now();
  if (now - lastTap.time > PATIENCE) return;
  const movements = view.getAnimations({ subtree: true });
  const ends = movements.map(({ effect }) => now + Number(effect!.getComputedTiming().endTime));
  entranceEnd = Math.max(entranceEnd, ...ends.filter(Number.isFinite));
}

/** A view has gone, and the one below comes back under the finger. */
export function noteReturn() {
  returnTime = performance.now();
}

function checkTap(event: MouseEvent) {
  const isByFinger = event.detail > 0; // keys and screen readers click without a count
  const isByLabel = event.target === (lastTap.control as HTMLLabelElement).control; // of its field
  if (!isByFinger || isByLabel) return;
  if (isSoon(event) && isNear(event) && !isStillThere(event) && !isThereAgain(event)) {
    event.preventDefault();
    event.stopImmediatePropagation();
  } else if (event.type === 'click') {
    noteTap(event);
  }
}

function isSoon({ timeStamp }: MouseEvent) {
  return timeStamp < Math.max(lastTap.time + DOUBLE_TAP, entranceEnd);
}

function isNear({ clientX, clientY }: MouseEvent) {
  return Math.hypot(clientX - lastTap.x, clientY - lastTap.y) <= SPOT_RADIUS;
}

/** Whether the last tap's control still lies under the finger, or beside it. */
function isStillThere({ target }: MouseEvent) {
  const { x, y, control } = lastTap;
  return control.contains(target as Node) || control.contains(document.elementFromPoint(x, y));
}

/** Whether the last tap has led back, before this one, to a view that has the same control there. */
function isThereAgain({ target, timeStamp }: MouseEvent) {
  const { time, control } = lastTap;
  const hasLedBack = time <= returnTime && returnTime <= timeStamp;
  const isNextStep = hasLedBack && timeStamp >= time + NEXT_STEP_BACK;
  return isNextStep && readLabel(findControl(target)) === readLabel(control);
}

/** What a control says, be it by its icon. */
function readLabel(control: Element) {
  const label = control.ariaLabel ?? control.querySelector('[aria-label]')?.ariaLabel;
  return label ?? control.textContent.trim();
}

function noteTap({ clientX: x, clientY: y, timeStamp: time, target }: MouseEvent) {
  lastTap = { x, y, time, control: findControl(target) };
}

function findControl(target: EventTarget | null) {
  const element = target as Element;
  return element.closest(CONTROL) ?? element;
}
