/** What moves each element now: the latest call takes over from those before. */
const latestSteps = new WeakMap<Element, FrameRequestCallback>();

/** Scrolls an element to an offset, within `duration` milliseconds. Gives a promise of the end. */
export function scrollTo(
  element: Element,
  offset: number,
  duration = 0,
  side: 'scrollTop' | 'scrollLeft' = 'scrollTop',
) {
  const from = element[side];
  let start: number | undefined;
  return new Promise<void>(resolve => {
    const step = (now: number) => {
      if (latestSteps.get(element) !== step) {
        resolve();
        return;
      }
      start ??= now;
      const progress = duration ? Math.min((now - start) / duration, 1) : 1;
      const eased = 1 - (1 - progress) ** 3;
      element[side] = from + (offset - from) * eased;
      if (progress < 1) requestAnimationFrame(step);
      else resolve();
    };
    latestSteps.set(element, step);
    requestAnimationFrame(step);
  });
}
