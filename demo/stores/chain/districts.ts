import type { DistrictAttributes } from '../../../src/features/stores/models/Districts';
import { type LargeTown, towns } from './towns.ts';

// The largest town stands for its province: it comes last, and takes the place of the others.
const seats = new Map(towns.toReversed().map(town => [town.province, town]));

/** All provinces, and San Marino, by name. */
export const districts = [
  ...[...seats.values()].map(seat => describe(seat.province, seat.provinceName, seat)),
  describe('RSM', 'San Marino', { latitude: 43.93667, longitude: 12.44639 }),
].sort((one, other) => one.description.localeCompare(other.description, 'it'));

function describe(
  code: string,
  description: string,
  { latitude, longitude }: Pick<LargeTown, 'latitude' | 'longitude'>,
): DistrictAttributes {
  const storeLocatorUrl = `/negozi/${description.toLowerCase().replace(/[ ']/g, '-')}`;
  return { code, description, latitude, longitude, storeLocatorUrl };
}
