/** Scrolls an element to an offset, within `duration` milliseconds. Gives a promise of the end. */
export function scrollTo(
  element: Element,
  offset: number,
  duration = 0,
  side: 'scrollTop' | 'scrollLeft' = 'scrollTop',
) {
  const from = element[side];
  const start = performance.now();
  return new Promise<void>(resolve => {
    const step = (now: number) => {
      const progress = duration ? Math.min((now - start) / duration, 1) : 1;
      const eased = 1 - (1 - progress) ** 3;
      element[side] = from + (offset - from) * eased;
      if (progress < 1) requestAnimationFrame(step);
      else resolve();
    };
    requestAnimationFrame(step);
  });
}
