import type { Step } from '../framework';
import type { destinations } from './destinations';

type Destinations = typeof destinations;

/** The names of those destinations that are steps of a route. */
type StepName = {
  [Name in keyof Destinations]: Destinations[Name] extends Step ? Name : never;
}[keyof Destinations];

/** Opens the screen of a feature. */
export function openDestination(name: StepName) {
  return lazily(async () => (await import('./destinations')).destinations[name]);
}

/** Opens what the app has for a page of the web site. */
export function openSitePage(isWeb: boolean) {
  return lazily(async () => (await import('./universalLinks')).universallinkMiddleware(isWeb));
}

/** The code of the features comes with the first step that needs it, not before the first screen. */
function lazily(load: () => Promise<Step>): Step {
  return (context, next) => {
    const { params, queryParams } = context; // another route may start meanwhile
    load().then(step => step(Object.assign(context, { params, queryParams }), next), next);
  };
}
