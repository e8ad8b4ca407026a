import type { TownRecord } from '../../demo/stores/chain/towns.ts';
import { type Point, project } from '../../demo/stores/map/projection.ts';
import { getRadius } from '../../demo/stores/map/streets.ts';
import { isOnLand, type Line } from './topology.ts';
import type { Town } from './towns.ts';

/** Those that may have a store, and the largest of each province. The largest of all comes first. */
export function describeLargeTowns(towns: Town[], land: Line[]): TownRecord[] {
  const provinces = new Set<string>();
  const largeTowns = towns.filter(({ population, province }) => {
    const isSeat = !provinces.has(province);
    provinces.add(province);
    return isSeat || population > 18_000;
  });
  return largeTowns.map(town => ({ ...town, quarters: findQuarters(town, land) }));
}

/** Points all over the town, from the centre to its edge, less those that lie in the sea. */
function findQuarters(town: Town, land: Line[]) {
  const count = Math.ceil(Math.sqrt(town.population / 20_000));
  const [x, y] = project(town);
  const quarters = Array.from({ length: 2 * count }, (_quarter, place): Point => {
    const distance = 0.7 * getRadius(town.population) * Math.sqrt(place / (2 * count));
    // No two lie in the same direction.
    const angle = 2.4 * place;
    return [Math.round(x + distance * Math.cos(angle)), Math.round(y + distance * Math.sin(angle))];
  });
  const [centre, ...others] = quarters as [Point, ...Point[]];
  return [centre, ...others.filter(point => isOnLand(point, land))].slice(0, count);
}
