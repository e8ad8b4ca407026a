import largeTowns from './towns.json' with { type: 'json' };

export interface Town {
  name: string;
  /** The two letters of its province. */
  province: string;
  provinceName: string;
  /** A dozen of them at most. */
  postalCodes: string[];
  population: number;
  latitude: number;
  longitude: number;
}

/** The larger towns of Italy, and the seats of all provinces, the largest first. */
export const towns: Town[] = largeTowns;
