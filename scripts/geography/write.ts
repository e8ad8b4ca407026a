/*
 * Works out the demo shop's map data and writes it as four JSON files. Towns and outlines come
 * first, because the roads are made from both. A road names its ends by their index in the list of
 * towns, so those two files must be written together.
 */
import { writeFileSync } from 'node:fs';
import { type Point, project } from '../../demo/stores/map/projection.ts';
import { describeLargeTowns } from './largeTowns.ts';
import { listOutlines } from './outlines.ts';
import { inventRoads } from './roads.ts';
import type { Line } from './topology.ts';
import { listTowns } from './towns.ts';

const towns = listTowns();
const outlines = listOutlines();
const places = towns.map(town => ({ ...town, point: project(town).map(Math.round) as Point }));
/**
 * Keyed by the array object itself, not its coordinates: a road's ends must carry these same point
 * arrays, or the lookup gives undefined.
 */
const numbers = new Map(places.map(({ point }, number) => [point, number]));
const roads = inventRoads(places, outlines.land);

write('largeTowns', describeLargeTowns(towns, outlines.land));
write(
  'towns',
  places.map(({ name, point, population }) => [name, ...point, population]),
);
write(
  'roads',
  roads.map(({ from, to, rank }) => [numbers.get(from.point), numbers.get(to.point), rank]),
);
write(
  'outlines',
  Object.entries(outlines).flatMap(([layer, lines]) =>
    lines.map(line => ({ layer, steps: toSteps(line) })),
  ),
);

/** The first point of a line, and the way from each to the next: these numbers are short. */
function toSteps(line: Line) {
  // From zero, the first step is the point itself: [10, 20], [13, 18] gives 10, 20, 3, -2.
  let [lastX, lastY] = [0, 0];
  return line.flatMap(point => {
    // Rounded before subtracting, so that rounding errors don't add up along the line.
    const [x, y] = point.map(Math.round) as Point;
    const step = [x - lastX, y - lastY];
    [lastX, lastY] = [x, y];
    return step;
  });
}

/** With a line for each record. */
function write(name: string, records: object[]) {
  const lines = records.map(record => JSON.stringify(record));
  writeFileSync(`demo/stores/data/${name}.json`, `[\n${lines.join(',\n')}\n]\n`);
}
