import { env } from '#framework';
import { fetchCanvasCodes } from '../../catalogue/models/loadFromAlgolia';

declare module '../../../framework/env' {
  interface Env {
    /** How the codes of flyers begin. */
    ALGOLIA_CANVAS_CODE: string;
  }
}

/**
 * Asks the search for the newest flyer: it has the most products. Its namesake in
 * `loadHomeBanners.ts` asks the list of the home page. Agreed names, both.
 */
export function fetchOffersCanvasCode(callback: (failure: unknown, code?: string) => void) {
  fetchCanvasCodes((failure, codes) => {
    if (failure) return callback(failure);
    const flyers = codes?.facetValues.filter(({ id }) =>
      String(id).toLowerCase().startsWith(env.ALGOLIA_CANVAS_CODE),
    );
    const [newest] = flyers?.toSorted((one, other) => other.get('count') - one.get('count')) ?? [];
    if (newest) callback(null, String(newest.id));
    else callback(new Error('No offers found'));
  });
}
