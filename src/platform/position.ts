/** Finds out where the device is. */
export type Position = Pick<Geolocation, 'getCurrentPosition' | 'watchPosition' | 'clearWatch'>;
