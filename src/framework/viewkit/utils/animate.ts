import { requestNextAnimationFrame } from './frames';

export interface Animation {
  /** A CSS time. */
  duration?: `${number}ms` | `${number}s`;
  /** A CSS timing function. */
  timing?: string;
  /** The properties that move; one without a value starts from where it stands. */
  start: Record<string, string | undefined>;
  end: Record<string, string>;
}

/**
 * Moves style properties by a CSS transition, and calls back when its time is over. Agreed name.
 */
export function animate(element: HTMLElement, animation: Animation, done?: () => void) {
  const { duration = '300ms', timing = '', start, end } = animation;
  const { style } = element;
  const properties = Object.keys(start);

  style.transition = '';
  for (const property of properties) {
    const value = start[property];
    if (value !== undefined) style.setProperty(property, value);
  }
  // Reading the style makes the start values count before the transition is switched on.
  getComputedStyle(element).getPropertyValue('transition');
  style.transition = properties.map(name => `${name} ${duration} ${timing}`).join(', ');

  requestNextAnimationFrame(() => {
    for (const property of properties) style.setProperty(property, end[property] ?? '');
  });
  const time = Number.parseFloat(duration) * (duration.endsWith('ms') ? 1 : 1000);
  if (done) setTimeout(done, time);
}
