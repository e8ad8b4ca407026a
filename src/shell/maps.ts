import { device, env } from '#framework';
import { type GeoPoint, openWithInAppBrowser } from '#platform';
import { getStaticAddress } from './staticContent';

interface MapPicture extends GeoPoint {
  /** How far the centre lies from the marker, to the south and to the west. */
  offset: GeoPoint;
  /** The path of the marker's picture. */
  marker: string;
  zoom: number;
  styles?: string[];
}

/** Calm colours, so that the marker stands out. */
const areaStyles = [
  'feature:administrative|element:labels.text.fill|color:0x50475e',
  'feature:landscape|color:0xf9f9f9',
  'feature:poi|visibility:off',
  'feature:transit|visibility:off',
  'feature:road|element:geometry|color:0xe6e4ea',
  'feature:road|element:labels.icon|visibility:off',
  'feature:water|color:0xc9dfee',
];

/** A picture of the streets around a store. */
export function getStoreStaticMapUrl(
  latitude: number,
  longitude: number,
  latitudeOffset = 0,
  longitudeOffset = 0,
  zoom = 15,
) {
  const offset = { latitude: latitudeOffset, longitude: longitudeOffset };
  return composeMapAddress({
    latitude,
    longitude,
    offset,
    marker: env.SPOTLIGHT_PLACEHOLDER,
    zoom,
  });
}

/** A picture of the area that a store lies in. */
export function getStaticMapUrl(
  latitude: number,
  longitude: number,
  latitudeOffset = 0.06,
  longitudeOffset = 0,
) {
  return composeMapAddress({
    latitude,
    longitude,
    offset: { latitude: latitudeOffset, longitude: longitudeOffset },
    marker: env.GOOGLE_MAPS_MARKER_URL,
    zoom: 10,
    styles: areaStyles,
  });
}

/** Shows the way to a place in the maps app of the device. */
export function openNativeMap(place?: GeoPoint) {
  if (!place) return;
  const destination = `${place.latitude},${place.longitude}`;
  const address = device.isAndroid()
    ? `google.navigation:q=${destination}`
    : `https://maps.apple.com/?daddr=${destination}`;
  openWithInAppBrowser(address, '_system');
}

function composeMapAddress(picture: MapPicture) {
  const { latitude, longitude, offset, marker, zoom, styles = [] } = picture;
  const query = new URLSearchParams({
    key: env.GOOGLE_MAPS_API_KEY,
    center: `${latitude - offset.latitude},${longitude - offset.longitude}`,
    markers: `icon:${getStaticAddress(marker)}|${latitude},${longitude}`,
    zoom: String(zoom),
    format: 'png',
    maptype: 'roadmap',
    size: '600x300',
  });
  for (const style of styles) query.append('style', style);
  return `${env.MAP_PICTURE_URL}?${query}`;
}
