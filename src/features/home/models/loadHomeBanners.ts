import { type Context, context, type Next } from '#framework';
import { HomeBanners } from './HomeBanners';

type Callback<Answer = never> = (failure?: unknown, answer?: Answer | null) => void;

interface LoadOptions {
  network?: string;
  reset?: boolean;
}

/** Begins to load what the home page shows. No route waits for it. */
export function fetchHomeBannersMiddleware(_context: Context, next: Next) {
  fetchHomeBanners();
  next();
}

export function fetchHomeBanners(options?: LoadOptions, callback: Callback = () => {}) {
  fetchHomeBannersAndWait(options);
  callback();
}

/** Asks the server at most once an hour. Calls back at once while another request runs. */
export function fetchHomeBannersAndWait(options?: LoadOptions, callback: Callback = () => {}) {
  const { cache } = context;
  const banners = getHomeBanners();
  if (cache.get('fetch:home') || banners.fetching) return callback();
  banners.fetch({
    network: 'homepage',
    reset: true,
    ...options,
    success() {
      cache.set('fetch:home', true, { hours: 1 });
      callback();
    },
    error: (_banners, failure) => callback(failure),
  });
}

/** The one list of this run. */
export function getHomeBanners() {
  context.collections.homeBanners ??= new HomeBanners();
  return context.collections.homeBanners;
}

/**
 * Asks the list of the home page for the newest flyer. Its namesake in `loadFlyer.ts` asks the
 * search. Agreed names, both.
 */
export function fetchOffersCanvasCode(callback: Callback<string>) {
  fetchHomeBannersAndWait({}, failure => {
    if (failure) return callback(failure);
    callback(null, getHomeBanners().getFlyerCanvasCode());
  });
}
