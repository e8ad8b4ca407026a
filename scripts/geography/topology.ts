import { type Point, project } from '../../demo/stores/map/projection.ts';

/** Outlines that share their lines: each is kept once, in small steps on a grid. */
export interface Topology {
  transform: { scale: Point; translate: Point };
  arcs: Point[][];
  objects: Record<string, { geometries: Shape[] }>;
}

/** The arcs of each ring; a negative number stands for one that runs backwards. */
interface Shape {
  id?: string;
  type: 'Polygon' | 'MultiPolygon';
  arcs: number[][] | number[][][];
  properties: { name: string };
}

export type Line = Point[];

/** The lines of a topology on the map, less the points that nobody would miss. */
export function readLines({ transform, arcs }: Topology): Line[] {
  const { scale, translate } = transform;
  return arcs.map(arc => {
    let [column, row] = [0, 0];
    const line = arc.map(([stepX, stepY]) => {
      column += stepX;
      row += stepY;
      const longitude = column * scale[0] + translate[0];
      const latitude = row * scale[1] + translate[1];
      return project({ latitude: Math.max(latitude, -85), longitude });
    });
    return simplify(line, line.some(isNearItaly) ? 30 : 600);
  });
}

export function listRings({ type, arcs }: Shape) {
  return (type === 'Polygon' ? arcs : arcs.flat()) as number[][];
}

/** Puts the lines of a ring together. */
export function joinLines(ring: number[], lines: Line[]): Line {
  return ring.flatMap(arc => {
    const line = arc < 0 ? lines[~arc]!.toReversed() : lines[arc]!;
    return line.slice(1); // the last point of the one before
  });
}

/** The lines between two shapes, with the shapes on both sides. */
export function findBorders(shapes: Shape[], lines: Line[]) {
  const owners = new Map<number, Shape[]>();
  for (const shape of shapes) {
    for (const arc of listRings(shape).flat()) {
      const place = arc < 0 ? ~arc : arc;
      owners.set(place, [...(owners.get(place) ?? []), shape]);
    }
  }
  return [...owners]
    .filter(([, neighbours]) => neighbours.length === 2)
    .map(([arc, neighbours]) => ({ line: lines[arc]!, neighbours }));
}

const [[west, north], [east, south]] = [
  project({ latitude: 48, longitude: 5 }),
  project({ latitude: 35, longitude: 20 }),
];

export function isNearItaly([x, y]: Point) {
  return x > west && x < east && y > north && y < south;
}

/** Leaves out points that lie closer than this to the line between those that stay. */
function simplify(line: Line, tolerance: number): Line {
  const [first, last] = [line[0]!, line.at(-1)!];
  let [farthest, distance] = [0, 0];
  line.forEach((point, place) => {
    const own = measure(point, first, last);
    if (own > distance) [farthest, distance] = [place, own];
  });
  if (distance <= tolerance) return line.length > 1 ? [first, last] : line;
  const start = simplify(line.slice(0, farthest + 1), tolerance);
  return [...start, ...simplify(line.slice(farthest), tolerance).slice(1)];
}

/** From a point to the straight line between two others. */
function measure([x, y]: Point, [startX, startY]: Point, [endX, endY]: Point) {
  const [width, height] = [endX - startX, endY - startY];
  const length = Math.hypot(width, height);
  if (length === 0) return Math.hypot(x - startX, y - startY);
  return Math.abs(width * (startY - y) - height * (startX - x)) / length;
}

export function isOnLand(point: Point, land: Line[]) {
  return land.some(ring => holds(ring, point));
}

/** Counts how often a ray from the point crosses the ring. */
function holds(ring: Line, [x, y]: Point) {
  let isInside = false;
  let [lastX, lastY] = ring.at(-1)!;
  for (const [ownX, ownY] of ring) {
    const crosses = ownY > y !== lastY > y;
    if (crosses && x < ((lastX - ownX) * (y - ownY)) / (lastY - ownY) + ownX) {
      isInside = !isInside;
    }
    [lastX, lastY] = [ownX, ownY];
  }
  return isInside;
}
