import type { AppCollection } from '#framework';
import type { GeoPoint } from '#platform';
import type { Geolocation } from './Geolocation';
import type { LatLng } from './GeoModel';
import type { Store } from './Store';

// biome-ignore lint/suspicious/noExplicitAny: TypeScript lets a mixin extend nothing narrower.
type ListClass = new (...args: any[]) => AppCollection<Store>;

/**
 * Lets a kind of list know how far its stores are from the device:
 * `class Stores extends GeoCollection(LocalCacheCollection<Store>)`. Triggers "change:position"
 * (position) when all distances are up to date.
 */
export function GeoCollection<Base extends ListClass>(Base: Base) {
  return class extends Base {
    /** With "distance" the list is sorted again whenever the device has moved. */
    declare _comparatorType?: 'distance';
    declare geolocation?: Geolocation;

    setGeolocation(geolocation: Geolocation) {
      if (this.geolocation) this.stopListening(this.geolocation);
      this.geolocation = geolocation;
      this.listenTo(geolocation, 'change', this.onCurrentPositionChange);
    }

    getGeolocation() {
      return this.geolocation;
    }

    comparator(a: Store, b: Store) {
      return this.rank(a) - this.rank(b);
    }

    /** Stores of a lower rank come first: the nearer ones, unless a list thinks otherwise. */
    rank(store: Store) {
      return store.getDistanceFromLastKnownPosition() ?? 0;
    }

    onCurrentPositionChange(position: GeoPoint) {
      for (const store of this.models) store.onCurrentPositionChange(position);
      if (this._comparatorType === 'distance') this.sort();
      this.trigger('change:position', position);
    }

    /** The stores within so many kilometres of a position: that of the device, unless given. */
    near(...args: [maxKm: number] | [position: GeoPoint, maxKm: number]) {
      const [position, maxKm] =
        args.length === 2 ? args : [this.geolocation?.getLastKnownPosition(), args[0]];
      if (!position) return [];
      const from: LatLng = [position.latitude ?? 0, position.longitude ?? 0];
      return this.filter(store => store.getDistanceFromLatLng(from, { cache: false }) < maxKm);
    }
  };
}
