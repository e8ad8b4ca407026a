/*
 * Builds the list of stores once, when the module loads, and answers questions about it. Lookups
 * by code go through a map made from that list, so they return the very objects that it holds, and
 * other modules can compare stores by identity. The remaining functions filter or sort without
 * changing the shared list.
 */
import type { StoreFeature, StoreRecord } from '../../../src/features/stores/models/Store';
import type { GeoPoint } from '../../../src/platform/maps';
import { districts } from './districts.ts';
import { makeStores } from './makeStores.ts';

export const stores = makeStores();

const storesByCode = new Map(stores.map(store => [store.code, store]));

export function findStore(code: string) {
  return storesByCode.get(code);
}

export function hasFeature({ features }: StoreRecord, wanted: StoreFeature) {
  return features?.some(({ key }) => key === wanted) ?? false;
}

export function listStoresOfDistrict(code: string) {
  const district = districts.find(other => other.code === code);
  return stores.filter(({ address }) => address?.district === district?.description);
}

/** The stores around a place, the nearest first. */
export function listStoresNear(place: GeoPoint, count = 20) {
  // Each store is measured once, before the sorting, which compares pairs many times.
  const distances = new Map(stores.map(store => [store, measure(place, store.geoPoint!)]));
  return stores
    .toSorted((one, other) => distances.get(one)! - distances.get(other)!)
    .slice(0, count);
}

/** In degrees of latitude: good enough to compare places in one country. */
function measure(one: GeoPoint, other: GeoPoint) {
  // Meridians draw together towards the poles: at 60° of latitude, a degree of longitude counts
  // half.
  const shrinkage = Math.cos((one.latitude * Math.PI) / 180);
  return Math.hypot(one.latitude - other.latitude, (one.longitude - other.longitude) * shrinkage);
}
