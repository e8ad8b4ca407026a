type Length = number | string;

const toLength = (value: Length) => (typeof value === 'number' ? `${value}px` : value);

const move = (x: Length, y: Length, z: Length) =>
  `translate3d(${toLength(x)}, ${toLength(y)}, ${toLength(z)})`;

/** The name by which the browser knows a style, for which it may want a prefix. Agreed name. */
export function getVendorStyle(name: string) {
  const ending = name.charAt(0).toUpperCase() + name.slice(1);
  const prefixed = ['ms', 'O', 'Webkit', 'Khtml', 'Moz'].map(prefix => prefix + ending);
  return [name, ...prefixed].find(known => known in document.documentElement.style);
}

/** Moves an element in the next frame, or at once when `immediate`. Numbers are pixels. */
export function translate3d(
  element: HTMLElement,
  x: Length,
  y: Length,
  z: Length,
  immediate = false,
) {
  write(element, move(x, y, z), immediate);
}

/** Scales an element in the next frame, or at once when `immediate`. */
export function scale(element: HTMLElement, factor: number, immediate = false) {
  write(element, `scale(${factor})`, immediate);
}

/** Both in one: the way is scaled too. Agreed name. */
export function scaleAndTranslate3d(
  element: HTMLElement,
  factor: number,
  x: Length,
  y: Length,
  z: Length,
  immediate = false,
) {
  write(element, `scale(${factor}) ${move(x, y, z)}`, immediate);
}

export function transition(element: HTMLElement, value: string) {
  element.style.transition = value;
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
