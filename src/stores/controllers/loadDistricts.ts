/*
 * Puts a full and a filtered list of districts into the shared collections once, and goes on
 * without waiting for their data.
 */
import type { Context, Next } from '../../framework';
import { Districts } from '../models/Districts';

/** Begins to load the provinces, at the first call. Nobody waits for them. */
export function loadDistricts({ collections }: Context, next: Next) {
  if (!collections.districts) {
    const districts = new Districts([], {
      defaultAssetsPath: 'assets/data/districts.json',
      cacheFileName: 'districts.json',
    });
    const districtsFiltered = new Districts();
    // Stored before the fetch, so a later call starts no second one, even after a failure.
    Object.assign(collections, { districts, districtsFiltered });

    const showAll = () => districtsFiltered.reset(districts.models);
    districts.on('reset', showAll);
    districts.fetch({ network: 'districts', reset: true, success: showAll });
  }
  next();
}
