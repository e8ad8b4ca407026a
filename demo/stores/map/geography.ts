import { type Box, type Line, measureBox, mix, smooth } from './lines.ts';
import type { Point } from './projection.ts';
import { getRadius } from './streets.ts';

type Layer = 'land' | 'lakes' | 'rivers' | 'countries' | 'regions' | 'provinces';

export interface Outline {
  line: Line;
  /** The line without corners, for maps that show it large. */
  smoothLine: Line;
  box: Box;
}

export interface Town {
  name: string;
  point: Point;
  population: number;
  /** How far its streets reach. */
  radius: number;
}

export interface Road {
  /** Four points: whoever draws it rounds its corners. */
  line: Line;
  /** 0 for a country road, 2 for a motorway. */
  rank: number;
  box: Box;
}

export interface Geography extends Record<Layer, Outline[]> {
  /** The largest first. */
  towns: Town[];
  roads: Road[];
}

let geography: Promise<Geography> | undefined;

/** What there is to draw, read when somebody first looks at a map. */
export function loadGeography() {
  geography ??= readGeography();
  return geography;
}

/** `scripts/write-geography.js` makes the files. */
async function readGeography(): Promise<Geography> {
  const { outlines, towns, roads } = await import('./files.ts');
  const list = (layer: Layer, isClosed = false) =>
    outlines
      .filter(outline => outline.layer === layer)
      .map(({ steps }) => readOutline(steps, isClosed));
  const points = towns.map(([, x, y]) => [x, y] as Point);
  return {
    land: list('land', true),
    lakes: list('lakes', true),
    rivers: list('rivers'),
    countries: list('countries'),
    regions: list('regions'),
    provinces: list('provinces'),
    towns: towns.map(([name, , , population], index) => ({
      name: String(name),
      point: points[index]!,
      population: Number(population),
      radius: getRadius(Number(population)),
    })),
    roads: roads.map(([from, to, rank]) => bendRoad(points[from!]!, points[to!]!, rank!)),
  };
}

/** The steps are the first point, and the way from each to the next. */
function readOutline(steps: number[], isClosed: boolean): Outline {
  let [x, y] = [0, 0];
  const line: Line = [];
  for (let place = 0; place < steps.length; place += 2) {
    x += steps[place]!;
    y += steps[place + 1]!;
    line.push([x, y]);
  }
  return { line, smoothLine: smooth(line, 2, isClosed), box: measureBox(line) };
}

/** Few roads are straight: one bends to one side first, then to the other. */
function bendRoad(from: Point, to: Point, rank: number): Road {
  const bend = 0.12 * Math.sin(from[0] + to[1]);
  const [aside, down] = [(from[1] - to[1]) * bend, (to[0] - from[0]) * bend];
  const [first, second] = [mix(from, to, 0.3), mix(from, to, 0.7)];
  const line: Line = [
    from,
    [first[0] + aside, first[1] + down],
    [second[0] - aside, second[1] - down],
    to,
  ];
  return { line, rank, box: measureBox(line) };
}
