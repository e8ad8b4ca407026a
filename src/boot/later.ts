import type { Step } from '../framework';

/**
 * Keeps the place of a service that is not built yet. Its calls end at once: a chain goes on, and
 * any other callback gets an empty answer.
 */
export function later<Action extends (...args: never[]) => unknown = Step>(_service: string) {
  return ((...args: unknown[]) => {
    const callback = args.at(-1);
    if (typeof callback === 'function') callback();
  }) as unknown as Action;
}
