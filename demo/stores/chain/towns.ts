import largeTowns from '../data/largeTowns.json' with { type: 'json' };
import type { Point } from '../map/projection.ts';
import { addPostalCodes } from './postalCodes.ts';

export interface LargeTown {
  name: string;
  /** The two letters of its province. */
  province: string;
  provinceName: string;
  population: number;
  latitude: number;
  longitude: number;
  /** Points on the map where a store may stand, from the centre to the edge. */
  quarters: Point[];
  /** Invented ones: the largest towns have several. */
  postalCodes: string[];
}

export type TownRecord = Omit<LargeTown, 'postalCodes'>;

/** The larger towns of Italy, and the largest of each province. The largest of all comes first. */
export const towns: LargeTown[] = addPostalCodes(largeTowns as TownRecord[]);
