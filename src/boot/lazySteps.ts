import type { Step } from '../framework';
import type { destinations } from './destinations';

type Destinations = typeof destinations;

let destinationsLoad: Promise<{ destinations: Destinations }> | undefined;

/** The names of those destinations that are steps of a route. */
type StepName = {
  [Name in keyof Destinations]: Destinations[Name] extends Step ? Name : never;
}[keyof Destinations];

/** Opens the screen of a feature. */
export function openDestination(name: StepName) {
  return lazily(async () => (await loadDestinations()).destinations[name]);
}

/** One load for all: of two imports on their way, the later one may end first, and so would its step. */
function loadDestinations() {
  destinationsLoad ??= import('./destinations');
  return destinationsLoad;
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
