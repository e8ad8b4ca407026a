import { ask, type Context, context, type Next } from '#framework';
import { Districts } from './Districts';

/** Begins to load the provinces, at the first call. Most do without them until they come. */
export function loadDistricts({ collections }: Context, next: Next) {
  if (!collections.districts) {
    const districts = new Districts([], {
      defaultAssetsPath: 'assets/data/districts.json',
      cacheFileName: 'districts.json',
    });
    const districtsFiltered = new Districts();
    Object.assign(collections, { districts, districtsFiltered });

    const showAll = () => districtsFiltered.reset(districts.models);
    districts.on('reset', showAll);
    districts.fetch({ network: 'districts', reset: true, success: showAll });
  }
  next();
}

/** Waits for them, as far as they can be had. */
export async function awaitDistricts() {
  loadDistricts(context, () => {});
  const { districts } = context.collections;
  if (districts.length > 0) return;
  await ask(handlers => districts.fetch({ ...handlers, reset: true })).catch(() => {});
}
