import type { Step } from '../framework';

/** The folder that will bring it. */
type Folder =
  | 'platform'
  | 'buttons'
  | 'account'
  | 'profile'
  | 'catalogue'
  | 'loyalty'
  | 'stores'
  | 'cart'
  | 'product'
  | 'checkout'
  | 'orders'
  | 'home'
  | 'engagement'
  | 'analytics';

/**
 * Keeps the place of something that is not built yet: a search for "later('orders'" lists what waits
 * for the orders. So the type comes from the place itself: `const load: Load = later('orders', 'load')`.
 * The calls end at once: a chain goes on, and any other callback gets an empty answer.
 */
export function later<Action extends (...args: never[]) => unknown = Step>(
  _folder: Folder,
  _name: string,
) {
  return ((...args: unknown[]) => {
    const callback = args.at(-1);
    if (typeof callback === 'function') callback();
  }) as unknown as Action;
}
