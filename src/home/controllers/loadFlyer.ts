import { fetchCanvasCodes } from '../../catalogue/controllers/loadFromAlgolia';
import { env } from '../../framework';

declare module '../../framework/env' {
  interface Env {
    /** How the codes of flyers begin. */
    ALGOLIA_CANVAS_CODE: string;
  }
}

/** Finds the newest flyer where the list of the home page isn't at hand: it has the most products. */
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
