import { __, AppCollection, context, requireParent } from '#framework';
import { GeoCollection } from './GeoCollection';
import type { PositionCallback } from './Geolocation';
import { Store, type StoreRecord } from './Store';

type PositionError = NonNullable<Parameters<PositionCallback>[0]>;

/** How the browser's position service calls a device that can't find its place. */
const positionUnavailable: PositionError = { code: 2, message: 'Position unavailable' };

/** Gets nothing once the list is there, or else the error of the position or of the request. */
export type NearbyCallback = (error?: PositionError | JQuery.jqXHR) => void;

/** Where something can be collected, which its `flagExpert` tells of each store: a product, a cart. */
export class DeliveryStores<Owner> extends GeoCollection(AppCollection<Store>) {
  /** What is to be collected. */
  declare parent: Owner;
  /** The channel of its search near the device. */
  declare nearbyNetwork: string;

  preinitialize(_records: object[] | undefined, { parent }: { parent?: Owner } = {}) {
    this.parent = requireParent(parent, this);
    this.model = Store;
    this._comparatorType = 'distance';
  }

  params() {
    return { fields: 'FULL' };
  }

  parse({ pos }: { pos?: StoreRecord[] }) {
    return Array.isArray(pos) ? pos : [];
  }

  /** How many of them can hand it out, and how many can't. */
  toAnalytics() {
    const aviable = this.filter(store => Boolean(store.get('flagExpert'))).length;
    return { aviable, notAviable: this.length - aviable };
  }

  /** Finds the stores near the device. */
  fetchByCurrentPosition(callback: NearbyCallback) {
    this.fetching = true;
    this.reset();
    // By then the list has shown that it is empty.
    setTimeout(() => this.askPosition(callback), 80);
  }

  private askPosition(callback: NearbyCallback) {
    const options = { maximumAge: 300_000, timeout: 5000, enableHighAccuracy: true };
    context.geolocation.getCurrentPosition(options, (error, position) => {
      if (!position) return callback(explain(error ?? positionUnavailable));
      const { latitude, longitude } = position;
      this.fetch({
        network: this.nearbyNetwork,
        reset: true,
        data: { latitude, longitude },
        success: () => callback(),
        error: (_stores, failure) => callback(failure),
      });
    });
  }
}

/** The device may not even have asked: then only its settings help. */
function explain({ code, message }: PositionError): PositionError {
  if (message !== 'Illegal Access') return { code, message };
  const hint = __(
    "Non siamo in grado di chiederti il consenso ad utilizzare la geolocalizzazione. Verifica i permessi consentiti dalle impostazioni di sistema dell'app Zelvaro e riprova.",
  );
  return { code, message: hint };
}
