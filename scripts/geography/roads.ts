import type { Point } from '../../demo/stores/map/projection.ts';
import { isOnLand, type Line } from './topology.ts';

/** A place on the map, and how many people live there. */
export interface Place {
  point: Point;
  population: number;
}

interface Road {
  from: Place;
  to: Place;
  length: number;
  /** 0 for a country road, 2 for a motorway. */
  rank: number;
}

/** Places of this size are joined by roads of the second and third rank. */
const largePopulations = [12_000, 90_000];

/**
 * Invents the roads: one between all neighbours, unless it would run through the sea. Whatever leads
 * from one large place to the next becomes a larger road.
 */
export function inventRoads(places: Place[], land: Line[]) {
  const roads = joinNeighbours(places).filter(road => runsOverLand(road, land));
  const exits = new Map<Place, Road[]>(places.map(place => [place, []]));
  for (const road of roads) {
    exits.get(road.from)!.push(road);
    exits.get(road.to)!.push(road);
  }
  largePopulations.forEach((population, index) => {
    const largePlaces = places.filter(place => place.population >= population);
    const relations = joinNeighbours(largePlaces);
    for (const { from, to } of relations.sort((one, other) => one.length - other.length)) {
      for (const road of findWay(from, to, exits)) road.rank = index + 1;
    }
  });
  return roads;
}

/** Two places are neighbours when the circle between them holds no third one. */
function joinNeighbours(places: Place[]): Road[] {
  // The fewer they are, the farther apart they lie.
  const reach = 600_000 / Math.sqrt(places.length);
  const numbers = new Map(places.map((place, number) => [place, number]));
  return places.flatMap((from, number) => {
    const nearest = places
      .filter(
        ({ point: [x, y] }) =>
          Math.abs(x - from.point[0]) < reach && Math.abs(y - from.point[1]) < reach,
      )
      .map(to => ({ from, to, length: measure(from.point, to.point), rank: 0 }))
      .sort((one, other) => one.length - other.length)
      .slice(1, 16);
    return nearest.filter(({ to, length }) => {
      const middle = mix(from.point, to.point, 0.5);
      const isFree = nearest.every(
        other => other.to === to || measure(other.to.point, middle) > length / 2,
      );
      return isFree && numbers.get(to)! > number;
    });
  });
}

/** Coasts are drawn roughly: a single point in the water may be a mistake. */
function runsOverLand({ from, to }: Road, land: Line[]) {
  const points = [0.25, 0.5, 0.75].map(share => mix(from.point, to.point, share));
  return points.filter(point => isOnLand(point, land)).length > 1;
}

/** The shortest way, where larger roads count as shorter: they attract others. */
function findWay(start: Place, end: Place, exits: Map<Place, Road[]>) {
  const ways = new Map<Place, { cost: number; road?: Road; before?: Place }>([
    [start, { cost: 0 }],
  ]);
  const open = new Set([start]);
  while (open.size > 0) {
    const place = [...open].reduce((best, other) =>
      ways.get(other)!.cost < ways.get(best)!.cost ? other : best,
    );
    if (place === end) break;
    open.delete(place);
    for (const road of exits.get(place)!) {
      const next = road.from === place ? road.to : road.from;
      const cost = ways.get(place)!.cost + road.length / (1 + road.rank / 2);
      if (cost >= (ways.get(next)?.cost ?? Number.POSITIVE_INFINITY)) continue;
      ways.set(next, { cost, road, before: place });
      open.add(next);
    }
  }
  const way: Road[] = [];
  for (let step = ways.get(end); step?.road; step = ways.get(step.before!)) way.push(step.road);
  return way;
}

function measure([x, y]: Point, [otherX, otherY]: Point) {
  return Math.hypot(x - otherX, y - otherY);
}

function mix([x, y]: Point, [otherX, otherY]: Point, share: number): Point {
  return [x + (otherX - x) * share, y + (otherY - y) * share];
}
