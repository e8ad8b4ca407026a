/*
 * Draws the roads near the view, one group for each rank. The place of a style in the list is the
 * rank it belongs to, and later groups cover earlier ones, so motorways end up on top.
 */
import type { Road } from './geography.ts';
import { overlap, smooth } from './lines.ts';
import type { Pen } from './pen.ts';

/** By rank: the zoom that shows them first, and how wide they are at zoom 14. */
const styles = [
  { firstZoom: 11, width: 3, color: '#fff', edge: '#dcd8e2' },
  { firstZoom: 9, width: 5, color: '#fff', edge: '#d3cedb' },
  { firstZoom: 7, width: 7, color: '#fde0bd', edge: '#f3bf8a' },
];

export function drawRoads(pen: Pen, roads: Road[]) {
  const visible = roads.filter(({ box }) => overlap(box, pen.surroundings));
  return styles
    .map(({ firstZoom, width: fullWidth, color, edge }, rank) => {
      if (pen.zoom < firstZoom) return '';
      // Each pass doubles the points of an open line: the four of a road become 8, or 64 from zoom
      // 11.
      const path = visible
        .filter(road => road.rank === rank)
        .map(({ line }) => pen.writeLine(smooth(line, pen.zoom < 11 ? 1 : 4)))
        .join('');
      // A motorway is 7 pixels wide at zoom 14 and about 2.9 at zoom 10.
      const width = Math.max(1, fullWidth * 1.25 ** (pen.zoom - 14));
      return `
        <g fill="none" stroke-linecap="round" stroke-linejoin="round">
          <path d="${path}" stroke="${edge}" stroke-width="${(width + 1.5).toFixed(1)}"/>
          <path d="${path}" stroke="${color}" stroke-width="${width.toFixed(1)}"/>
        </g>`;
    })
    .join('');
}
