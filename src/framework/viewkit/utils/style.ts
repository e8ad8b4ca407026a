type Length = number | string;

const toLength = (value: Length) => (typeof value === 'number' ? `${value}px` : value);

/** Moves an element in the next frame, or at once when `immediate`. Numbers are pixels. */
export function translate3d(
  element: HTMLElement,
  x: Length,
  y: Length,
  z: Length,
  immediate = false,
) {
  const transform = `translate3d(${toLength(x)}, ${toLength(y)}, ${toLength(z)})`;
  write(element, transform, immediate);
}

/** Scales an element in the next frame, or at once when `immediate`. */
export function scale(element: HTMLElement, factor: number, immediate = false) {
  write(element, `scale(${factor})`, immediate);
}

/** Lets an element scroll along one axis, or not at all. */
export function overflowScrolling(
  element: HTMLElement,
  on: boolean,
  orientation: 'vertical' | 'horizontal' = 'vertical',
) {
  element.style.overflowX = on && orientation === 'horizontal' ? 'auto' : 'hidden';
  element.style.overflowY = on && orientation === 'vertical' ? 'auto' : 'hidden';
}

function write(element: HTMLElement, transform: string, immediate: boolean) {
  if (immediate) element.style.transform = transform;
  else requestAnimationFrame(() => write(element, transform, true));
}
