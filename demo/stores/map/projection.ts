import type { GeoPoint } from '../../../src/platform';

export type Point = [x: number, y: number];

/** The side of the square that holds the whole earth: a unit is some 3.5 m in Italy. */
export const worldSize = 2 ** 23;

/** Where a place lies in that square, which begins in the north-west, as all web maps draw it. */
export function project({ latitude, longitude }: GeoPoint): Point {
  const sine = Math.sin((latitude * Math.PI) / 180);
  const height = Math.log((1 + sine) / (1 - sine)) / (4 * Math.PI);
  return [(longitude / 360 + 0.5) * worldSize, (0.5 - height) * worldSize];
}

export function unproject([x, y]: Point): GeoPoint {
  const height = Math.PI * (1 - (2 * y) / worldSize);
  return {
    latitude: (Math.atan(Math.sinh(height)) * 180) / Math.PI,
    longitude: (x / worldSize - 0.5) * 360,
  };
}
