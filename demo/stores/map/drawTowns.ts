/*
 * Draws towns as irregular areas and fills them with streets, houses and parks as the zoom grows.
 * Crossings near the view are listed first and kept where a town reaches them; streets and blocks
 * are then derived from these crossings. The outline and the test for crossings share one formula,
 * so that streets end where the area does.
 */
import type { Town } from './geography.ts';
import { type Line, mix } from './lines.ts';
import type { Pen } from './pen.ts';
import type { Point } from './projection.ts';
import {
  type Crossing,
  draw,
  listCrossings,
  listStreets,
  placeCrossing,
  type Street,
} from './streets.ts';

/** Built-up areas. From near they have streets, and from very near houses and parks. */
export function drawTowns(pen: Pen, towns: Town[]) {
  const areas = towns.map(town => pen.writeArea(outlineTown(town)));
  return `
    <path d="${areas.join('')}" fill="#efecf2"/>
    ${pen.zoom > 11 ? drawStreets(pen, listTownCrossings(pen, towns)) : ''}`;
}

function drawStreets(pen: Pen, crossings: Crossing[]) {
  const streets = crossings.flatMap(listStreets);
  // Equals the scale of the pen, so widths are in map units: an avenue of 8 is 1 pixel wide at
  // zoom 12 and 32 at zoom 17.
  const width = 2 ** (pen.zoom - 15);
  // Avenues come first, the other streets from above zoom 13, blocks from above zoom 14.
  return `
    ${pen.zoom > 14 ? drawBlocks(pen, crossings) : ''}
    <g fill="none" stroke="#fff" stroke-linecap="round">
      <path d="${pen.zoom > 13 ? writeStreets(pen, streets, false) : ''}"
        stroke-width="${5 * width}"/>
      <path d="${writeStreets(pen, streets, true)}" stroke-width="${Math.max(1, 8 * width)}"/>
    </g>`;
}

/** Along the streets, and never upside down. The wide ones come first. */
export function drawStreetNames(pen: Pen, towns: Town[]) {
  if (pen.zoom < 15) return '';
  const texts = listTownCrossings(pen, towns)
    .flatMap(listStreets)
    .filter(({ isMiddle, isAvenue }) => isMiddle && (isAvenue || pen.zoom > 15))
    .map(({ from, to, name }) => {
      const [start, end] = [pen.place(placeCrossing(from)), pen.place(placeCrossing(to))];
      const [x, y] = mix(start, end, 0.5);
      // The arctangent of the quotient stays between -90 and 90 degrees, whichever end comes
      // first. With atan2, a street that runs to the left would turn its name over.
      const slope = Math.atan((end[1] - start[1]) / (end[0] - start[0])) * (180 / Math.PI);
      return `<text y="4" transform="translate(${x} ${y}) rotate(${slope.toFixed(1)})">${name}</text>`;
    });
  return `<g font-size="11" font-weight="500" fill="#847e8e">${texts.join('')}</g>`;
}

/** The grid of streets covers the country, but fields have none. */
function listTownCrossings(pen: Pen, towns: Town[]) {
  // Filtering crossings, rather than collecting them town by town, keeps one that two towns share
  // from being drawn twice.
  return listCrossings(pen.surroundings).filter(crossing =>
    towns.some(town => reaches(town, placeCrossing(crossing))),
  );
}

/** How far a town reaches in this direction: no town is round. */
function getReach({ point, radius }: Town, angle: number) {
  // The position shifts the waves, so towns differ in shape, yet each keeps its own in every view.
  // The factor stays between 0.79 and 1.21.
  const [x, y] = point;
  return radius * (1 + 0.14 * Math.sin(2 * angle + x) + 0.07 * Math.sin(5 * angle + y));
}

function reaches(town: Town, [x, y]: Point) {
  const [width, height] = [x - town.point[0], y - town.point[1]];
  const distance = Math.hypot(width, height);
  // The first test spares the angle for crossings far away. It must stay above the greatest
  // factor, 1.21.
  return distance < 1.3 * town.radius && distance < getReach(town, Math.atan2(height, width));
}

function outlineTown(town: Town): Line {
  const [x, y] = town.point;
  return Array.from({ length: 48 }, (_point, index) => {
    // Steps of 7.5 degrees. The last point isn't the first again, as the pen closes the ring.
    const angle = (index * Math.PI) / 24;
    const reach = getReach(town, angle);
    return [x + reach * Math.cos(angle), y + reach * Math.sin(angle)];
  });
}

function writeStreets(pen: Pen, streets: Street[], areAvenues: boolean) {
  return streets
    .filter(({ isAvenue }) => isAvenue === areAvenues)
    .map(({ from, to }) => pen.writeLine([placeCrossing(from), placeCrossing(to)]))
    .join('');
}

/** The houses between the streets, or now and then a park. */
function drawBlocks(pen: Pen, crossings: Crossing[]) {
  const houses: string[] = [];
  const parks: string[] = [];
  // A crossing stands for the block to its south-east.
  for (const [column, row] of crossings) {
    const corners: Corners = [
      placeCrossing([column, row]),
      placeCrossing([column + 1, row]),
      placeCrossing([column, row + 1]),
      placeCrossing([column + 1, row + 1]),
    ];
    // Each question about a block has its own last number: 5 for parks, 6 for the count of houses,
    // 7 for their depth, 8 for gaps.
    if (draw(column, row, 5) < 0.05) {
      parks.push(pen.writeArea(cutOut(corners, [0.12, 0.12, 0.88, 0.88])));
    } else {
      const areas = listHouses([column, row]).map(house => cutOut(corners, house));
      houses.push(...areas.map(pen.writeArea));
    }
  }
  return `
    <path d="${parks.join('')}" fill="#d9ead6"/>
    <path d="${houses.join('')}" fill="#e0dce6"/>`;
}

type Corners = [northWest: Point, northEast: Point, southWest: Point, southEast: Point];

/** A part of a block, as shares of its width and height. */
type Share = [left: number, top: number, right: number, bottom: number];

/** Two rows, back to back, with a gap here and there. */
function listHouses([column, row]: Crossing): Share[] {
  const count = draw(column, row, 6) < 0.5 ? 2 : 3;
  const width = 0.74 / count;
  return Array.from({ length: 2 * count }, (_house, place): Share => {
    const left = 0.13 + width * (place % count);
    // There are at most six places, so 8 * column + place never meets the numbers of the next
    // column. A draw of 0.5 gives a depth of 0.27: one row from 0.13 to 0.40, the other from 0.60
    // to 0.87.
    const depth = 0.2 + 0.14 * draw(8 * column + place, row, 7);
    const [top, bottom] = place < count ? [0.13, 0.13 + depth] : [0.87 - depth, 0.87];
    return [left, top, left + width - 0.03, bottom];
  }).filter((_house, place) => draw(8 * column + place, row, 8) > 0.12);
}

function cutOut(corners: Corners, [left, top, right, bottom]: Share): Line {
  const [northWest, northEast, southWest, southEast] = corners;
  // Goes along the upper and the lower edge first, then between them, so houses follow a block
  // that isn't a rectangle.
  const find = (x: number, y: number) =>
    mix(mix(northWest, northEast, x), mix(southWest, southEast, x), y);
  // Around the edge in order, or the outline would cross itself.
  return [find(left, top), find(right, top), find(right, bottom), find(left, bottom)];
}
