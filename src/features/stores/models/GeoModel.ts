import { AppModel, type Backbone } from '#framework';
import type { GeoPoint } from '#platform';
import type { Geolocation } from './Geolocation';

export type LatLng = [latitude: number, longitude: number];

const EARTH_RADIUS = 6372.795477598;
const DEGREE = Math.PI / 180;

/** A place that knows how far the device is from it. */
export class GeoModel<
  Attributes extends object = Backbone.ObjectHash,
> extends AppModel<Attributes> {
  /** The attributes that hold the place, in degrees. Each kind of place sets them. */
  declare latAttribute: string;
  declare lngAttribute: string;
  /** The last distance, in kilometres, and where it was measured from. */
  declare private cache?: { distance: number; lat: number; lng: number };
  declare private geolocation?: Geolocation;

  getLatLng(): LatLng {
    const { [this.latAttribute]: latitude, [this.lngAttribute]: longitude } = this
      .attributes as Record<string, number | undefined>;
    return [latitude ?? 0, longitude ?? 0];
  }

  /** For a place that stands in no list: otherwise its list follows the device. Agreed name. */
  setGeolocation(geolocation: Geolocation) {
    if (this.geolocation) this.stopListening(this.geolocation);
    this.geolocation = geolocation;
    this.listenTo(geolocation, 'change', this.onCurrentPositionChange);
  }

  getGeolocation() {
    const list = this.collection as { getGeolocation?(): Geolocation | undefined } | undefined;
    return this.geolocation ?? list?.getGeolocation?.();
  }

  /** In kilometres; null as long as nobody knows where the device is. */
  getDistanceFromLastKnownPosition() {
    if (this.cache?.distance) return this.cache.distance;
    const { latitude, longitude } = this.getGeolocation()?.getLastKnownPosition() ?? {};
    if (typeof latitude !== 'number' || typeof longitude !== 'number') return null;
    return this.getDistanceFromLatLng([latitude, longitude]);
  }

  /** In kilometres, as the crow flies. */
  getDistanceFromLatLng([lat, lng]: LatLng, { cache = true } = {}) {
    const last = this.cache;
    if (cache && last?.distance && last.lat === lat && last.lng === lng) return last.distance;
    const distance = measure(this.getLatLng(), [lat, lng]);
    if (cache) this.cache = { distance, lat, lng };
    return distance;
  }

  onCurrentPositionChange({ latitude, longitude }: GeoPoint) {
    this.getDistanceFromLatLng([latitude, longitude]);
    this.trigger('change:distance', this);
    this.trigger('change', this);
  }
}

/** The spherical law of cosines. */
function measure([lat1, lng1]: LatLng, [lat2, lng2]: LatLng) {
  const cosine =
    Math.sin(lat1 * DEGREE) * Math.sin(lat2 * DEGREE) +
    Math.cos(lat1 * DEGREE) * Math.cos(lat2 * DEGREE) * Math.cos((lng1 - lng2) * DEGREE);
  // Rounding lifts it above 1 for some places, seen from where they are.
  return EARTH_RADIUS * Math.acos(Math.min(Math.max(cosine, -1), 1));
}
