/*
 * Draws one view of the map as SVG markup. A pen made from the view turns map units into pixels,
 * and the geography is first narrowed to what lies near. Later markup covers earlier markup, so
 * the order in the template matters: water, land, towns and roads, lakes, borders, and names on
 * top.
 */
import { drawLabels } from './drawLabels.ts';
import { drawRoads } from './drawRoads.ts';
import { drawStreetNames, drawTowns } from './drawTowns.ts';
import type { Geography, Outline, Town } from './geography.ts';
import { overlap, widen } from './lines.ts';
import { createPen, type Pen, type View } from './pen.ts';
import { findNearby } from './sections.ts';

const colors = { water: '#c9dfee', land: '#f9f9f9' };

/** Everything that a part of the map shows. */
export function drawMap(view: View, world: Geography) {
  const pen = createPen(view);
  const geography = findNearby(world, pen.box);
  // Only built-up areas and street names use this selection. The labels get all nearby towns, as a
  // town too small for an area may still have a name.
  const towns = geography.towns.filter(town => isVisible(pen, town));
  // From near, the roads end where the streets of a large town begin.
  const largeTowns = towns.filter(({ population }) => pen.zoom > 13 && population > 15_000);
  // Up to zoom 13 this holds all visible towns, so roads run over them. At zoom 14, a town of
  // 20,000 moves to the other list and covers the roads.
  const otherTowns = towns.filter(town => !largeTowns.includes(town));
  const ground = drawGround(pen, geography.land, towns);
  return `
    <clipPath id="land">${ground}</clipPath>
    <path d="M0 0h${view.width}v${view.height}H0z" fill="${colors.water}"/>
    <g fill="${colors.land}">${ground}</g>
    <g clip-path="url(#land)">
      ${drawTowns(pen, otherTowns)}
      ${drawRoads(pen, geography.roads)}
      ${drawTowns(pen, largeTowns)}
    </g>
    <path d="${writeAreas(pen, geography.lakes)}" fill="${colors.water}"/>
    <g fill="none" stroke-linejoin="round">${drawLines(pen, geography)}</g>
    <g text-anchor="middle" stroke="#fff" stroke-width="3" stroke-linejoin="round"
      paint-order="stroke">
      ${drawStreetNames(pen, towns)}
      ${drawLabels(pen, geography.towns)}
    </g>`;
}

/** From afar only the largest towns cover an area that can be seen. */
function isVisible(pen: Pen, { point: [x, y], radius }: Town) {
  // An outline reaches at most 1.21 times the radius, so 1.3 misses none.
  const box = widen({ left: x, top: y, right: x, bottom: y }, 1.3 * radius);
  return radius * pen.scale > 2.5 && overlap(box, pen.surroundings);
}

/** The coast is drawn roughly, but no town centre lies in the water. */
function drawGround(pen: Pen, land: Outline[], towns: Town[]) {
  const centres = towns.map(({ point, radius }) => {
    const [x, y] = pen.place(point);
    return `<circle cx="${x}" cy="${y}" r="${(Math.min(radius, 250) * pen.scale).toFixed(1)}"/>`;
  });
  // This markup serves as both shape and clip, hence both rules. With evenodd, a ring within
  // another one is a hole.
  return `
    <path d="${writeAreas(pen, land)}" fill-rule="evenodd" clip-rule="evenodd"/>
    ${centres.join('')}`;
}

function drawLines(pen: Pen, { rivers, countries, regions, provinces }: Geography) {
  const { zoom } = pen;
  // An empty path draws nothing, which is how a kind of line is hidden.
  return `
    <path d="${zoom > 6 && zoom < 11 ? writeLines(pen, rivers) : ''}" stroke="${colors.water}"
      stroke-width="${zoom / 5}"/>
    <path d="${zoom > 7 ? writeLines(pen, provinces) : ''}" stroke="#d3cedb" stroke-dasharray="3 3"/>
    <path d="${zoom > 5 ? writeLines(pen, regions) : ''}" stroke="#bdb6c8" stroke-dasharray="6 3"/>
    <path d="${writeLines(pen, countries)}" stroke="#aaa3b6" stroke-width="1.3"/>`;
}

function writeAreas(pen: Pen, outlines: Outline[]) {
  // The method can be handed over bare, since it doesn't use this.
  return write(pen, outlines, pen.writeArea);
}

function writeLines(pen: Pen, outlines: Outline[]) {
  return write(pen, outlines, pen.writeLine);
}

function write(pen: Pen, outlines: Outline[], writeOne: Pen['writeLine']) {
  return outlines
    .filter(({ box }) => overlap(box, pen.surroundings))
    .map(({ line, smoothLine }) => writeOne(pen.zoom < 9 ? line : smoothLine))
    .join('');
}
