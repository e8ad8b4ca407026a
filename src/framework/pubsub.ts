import { Events } from './backbone';
import type { Step } from './context';

/**
 * The app-wide events with their arguments. Each feature declares its own beside the code that
 * triggers them:
 *
 *     declare module '../../../framework/pubsub' {
 *       interface AppEvents { 'cart:reload': [cart: Cart] }
 *     }
 */
export interface AppEvents {
  /** The app came back to the foreground. */
  resume: [];
  /** The app went to the background. */
  pause: [];
}

type EventName = keyof AppEvents & string;

/** One event name, or two with a blank between them. */
type EventNames = EventName | `${EventName} ${EventName}`;

type Arguments<Names extends string> = Names extends `${infer First} ${infer Rest}`
  ? Arguments<First> | Arguments<Rest>
  : Names extends EventName
    ? AppEvents[Names]
    : never;

type Handler<Names extends string> = (...args: Arguments<Names>) => void;

/** The event bus. Views follow it with their own `listenTo`, which ends with the view. */
export interface PubSub {
  on<Names extends EventNames>(names: Names, handler: Handler<Names>, receiver?: unknown): this;
  once<Names extends EventNames>(names: Names, handler: Handler<Names>, receiver?: unknown): this;
  off<Names extends EventNames>(names?: Names, handler?: Handler<Names>, receiver?: unknown): this;
  trigger<Name extends EventName>(name: Name, ...args: AppEvents[Name]): this;
  middleware(): Step;
}

export const pubsub: PubSub = Object.assign({} as PubSub, Events, {
  middleware(): Step {
    return (context, next) => {
      context.pubsub = pubsub;
      next();
    };
  },
});
