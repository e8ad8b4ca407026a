import type { Cache } from './Cache';
import type { PubSub } from './pubsub';
import type { Settings } from './Settings';

/**
 * The meeting point of the app: every service and every app-wide model is a member.
 * Who owns a member declares it beside its own code:
 *
 *     declare module '../../../framework/context' {
 *       interface Context { cart: Cart }
 *     }
 *
 * Members appear while the app boots. Code that may run earlier asks with `?.` first.
 */
export interface Context {
  cache: Cache;
  pubsub: PubSub;
  settings: Settings;
}

export const context = {} as Context;

/** Goes on with the next step, or ends the chain when it is given an error. */
export type Next = (error?: unknown) => void;

/** One action of the boot chain or of a route. */
export type Step = (context: Context, next: Next) => void;
