import { type Box, widen } from './lines.ts';
import type { Point } from './projection.ts';

/**
 * The streets of all towns, invented: one bent grid lies over the whole country, and shows where a
 * town is. The same crossing always has the same place, so that the pieces of a map fit together.
 */

/** Between two streets: some 110 m. */
const blockSize = 32;

/** How far a crossing may lie from where it would be in a straight grid, in blocks. */
const maxBend = 7;

/** Of so many streets side by side, one is a wide one. */
const avenueDistance = 5;

/** Streets keep their names for so many blocks. */
const sectionLength = 6;

/** A crossing, by the numbers of its two streets. */
export type Crossing = [column: number, row: number];

/** A street between two neighbouring crossings. */
export interface Street {
  from: Crossing;
  to: Crossing;
  isAvenue: boolean;
  name: string;
  /** Whether a map should write the name here. */
  isMiddle: boolean;
}

/** How far the streets of a town of this size reach. */
export function getRadius(population: number) {
  return 8 * population ** 0.4;
}

/** Where a crossing lies on the map. */
export function placeCrossing([column, row]: Crossing): Point {
  const x = column + 5 * Math.sin(row / 27) + 0.6 * Math.sin(row / 5.3 + column / 11);
  const y = row + 5 * Math.sin(column / 22) + 0.6 * Math.sin(column / 4.7 + row / 13);
  return [x * blockSize, y * blockSize];
}

/** All crossings in a part of the map. */
export function listCrossings(box: Box) {
  const { left, top, right, bottom } = widen(box, blockSize);
  const crossings: Crossing[] = [];
  for (let column = round(left) - maxBend; column <= round(right) + maxBend; column += 1) {
    for (let row = round(top) - maxBend; row <= round(bottom) + maxBend; row += 1) {
      const [x, y] = placeCrossing([column, row]);
      if (x > left && x < right && y > top && y < bottom) crossings.push([column, row]);
    }
  }
  return crossings;
}

function round(edge: number) {
  return Math.round(edge / blockSize);
}

/** The streets that lead from a crossing to the east and to the south, if they do. */
export function listStreets(crossing: Crossing): Street[] {
  const [column, row] = crossing;
  const east = describeStreet(row, column, 1);
  const south = describeStreet(column, row, 2);
  return [
    ...(east ? [{ ...east, from: crossing, to: [column + 1, row] as Crossing }] : []),
    ...(south ? [{ ...south, from: crossing, to: [column, row + 1] as Crossing }] : []),
  ];
}

/** The street that comes nearest to a point, and a house in it. */
export function findAddress(point: Point) {
  const houses = listCrossingsAround(point)
    .flatMap(listStreets)
    .map(({ name, from: [column, row], to }) => {
      const isEastward = to[0] > column;
      const house = placeCrossing(
        isEastward ? [column + 0.5, row + 0.2] : [column + 0.2, row + 0.5],
      );
      const distance = Math.hypot(house[0] - point[0], house[1] - point[1]);
      return { street: name, point: house, distance };
    });
  return houses.reduce((best, other) => (other.distance < best.distance ? other : best));
}

/** The nearest ones, found by going back and forth: how the grid bends depends on the place in it. */
function listCrossingsAround([x, y]: Point) {
  let [column, row] = [x / blockSize, y / blockSize];
  for (let step = 0; step < 5; step += 1) {
    const [ownX, ownY] = placeCrossing([column, row]);
    column += (x - ownX) / blockSize;
    row += (y - ownY) / blockSize;
  }
  const steps = [-1, 0, 1];
  return steps.flatMap(right =>
    steps.map((down): Crossing => [Math.round(column) + right, Math.round(row) + down]),
  );
}

/** The block of a street that begins at this number, if the street is not interrupted there. */
function describeStreet(street: number, block: number, direction: 1 | 2) {
  // Where a name begins, others go on: written side by side, they would stand in columns.
  const position = block + 2 * street;
  const section = Math.floor(position / sectionLength);
  const lot = (purpose: number) => draw(street, section, 2 * purpose + direction);
  const group = Math.floor(street / avenueDistance);
  const place = street - group * avenueDistance;
  const isAvenue = place === Math.floor(4 * draw(group, 0, direction)) && lot(1) > 0.15;
  const isMissing = lot(2) < 0.2 || draw(street, block, direction) < 0.06;
  if (isMissing && !isAvenue) return undefined;
  return {
    name: `${isAvenue ? 'Viale' : 'Via'} ${streetNames[Math.floor(lot(3) * streetNames.length)]}`,
    isAvenue,
    isMiddle: position - section * sectionLength === 2,
  };
}

/** From 0 up to, but never, 1: always the same for the same numbers. */
export function draw(one: number, other: number, purpose: number) {
  let mixed =
    Math.imul(one, 374761393) + Math.imul(other, 668265263) + Math.imul(purpose, 974634777);
  mixed = Math.imul(mixed ^ (mixed >>> 13), 1274126177);
  mixed = Math.imul(mixed ^ (mixed >>> 16), 2246822519);
  return ((mixed ^ (mixed >>> 15)) >>> 0) / 2 ** 32;
}

/** After whom or what Italian streets are called. */
export const streetNames = (
  'Alfieri,Ariosto,Bellini,Boccaccio,Bramante,Canova,Caravaggio,Carducci,Cavour,Cellini,' +
  'Cimarosa,Colombo,Corelli,Correggio,Crispi,Dante,De Amicis,Donatello,Donizetti,Fermi,Foscolo,' +
  'Galilei,Galvani,Garibaldi,Gioberti,Giotto,Goldoni,Gramsci,Leopardi,Machiavelli,Malpighi,Mameli,' +
  'Manin,Mantegna,Manzoni,Marconi,Masaccio,Matteotti,Mazzini,Meucci,Michelangelo,Monteverdi,' +
  'Monti,Nievo,Paganini,Palestrina,Palladio,Parini,Pascoli,Pellico,Petrarca,Pisacane,Puccini,' +
  'Raffaello,Respighi,Rossini,Saffi,Savonarola,Scarlatti,Tasso,Tiepolo,Tintoretto,Tiziano,' +
  'Toscanini,Vasari,Verdi,Verga,Vespucci,Vico,Vivaldi,Volta,Ancona,Bari,Bologna,Brescia,Cagliari,' +
  'Catania,Como,Ferrara,Firenze,Genova,Gorizia,Lucca,Mantova,Messina,Milano,Modena,Napoli,Padova,' +
  'Palermo,Parma,Pavia,Perugia,Pisa,Ravenna,Roma,Siena,Torino,Trento,Trieste,Udine,Venezia,Verona,' +
  'dei Mille,dei Tigli,del Lavoro,del Mercato,del Mulino,del Platano,della Fonte,della Libertà,' +
  'della Pace,della Repubblica,della Stazione,della Vittoria,delle Acacie,delle Magnolie,' +
  'delle Rose,XX Settembre,XXV Aprile'
).split(',');
