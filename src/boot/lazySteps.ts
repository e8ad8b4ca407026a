import { context, runInSeries, type Step } from '../framework';
import { Zelvaro } from '../shell';
import type { destinations } from './destinations';

type Destinations = typeof destinations;

/** The names of those destinations that are steps of a route. */
type StepName = {
  [Name in keyof Destinations]: Destinations[Name] extends Step ? Name : never;
}[keyof Destinations];

let loaded: Destinations | undefined;
let loading: Promise<Destinations | undefined> | undefined;

/**
 * The code of the features comes beside the first screen, not before it. One load for all: so they
 * go on in the order in which they asked.
 */
export function loadDestinations() {
  loading ??= importDestinations();
  return loading;
}

/** Goes on at once when the code is there. Until then the shopper sees that the app is busy. */
export function awaitDestinations(use: (destinations: Destinations) => void) {
  if (loaded) return use(loaded);
  const { loadingScreen } = context;
  loadingScreen.show();
  loadDestinations().then(destinations => {
    loadingScreen.hide();
    if (destinations) use(destinations);
  });
}

/** Opens the screen of a feature. */
export function openDestination(name: StepName): Step {
  return (context, next) => {
    const { params, queryParams } = context; // another route may start meanwhile
    awaitDestinations(destinations => {
      runInSeries([destinations[name]], Object.assign(context, { params, queryParams }), next);
    });
  };
}

/** Opens what the app has for a page of the web site. */
export function openSitePage(isWeb: boolean): Step {
  return (context, next) => {
    const { params, queryParams } = context;
    import('./universalLinks').then(({ universallinkMiddleware }) => {
      const step = universallinkMiddleware(isWeb);
      runInSeries([step], Object.assign(context, { params, queryParams }), next);
    }, next);
  };
}

async function importDestinations() {
  try {
    ({ destinations: loaded } = await import('./destinations'));
  } catch {
    // Without its code the app can only start anew.
    window.removeBootPlaceholder();
    Zelvaro.openServerErrorModalView();
  }
  return loaded;
}
