import type { Context, Next } from '#framework';
import { screenExamples } from './examples';

/** A step of the running app: opens the screen that the address names. */
export function openExample({ params: [title] }: Context, next: Next) {
  screenExamples.find(example => example.title === title)?.open();
  next();
}
