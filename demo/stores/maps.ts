import { Hono } from 'hono';
import { frame } from '../catalogue/pictures/frame.ts';
import { readName, sendDrawing } from '../sendDrawing.ts';
import { drawMap } from './map/drawMap.ts';
import { loadGeography } from './map/geography.ts';
import type { View } from './map/pen.ts';
import { type Point, project, worldSize } from './map/projection.ts';

const tileSize = 256;

/** The service that draws maps: in tiles for those that move, or as a single picture. */
export const maps = new Hono()
  .get('/tiles/:zoom/:column/:name', async context => {
    const zoom = Number(context.req.param('zoom'));
    const column = Number(context.req.param('column'));
    const row = Number(readName(context));
    const isOnEarth = zoom >= 0 && zoom <= 20 && column >= 0 && row >= 0 && row < 2 ** zoom;
    if (!isOnEarth) return context.notFound();
    const [left, top] = [column * tileSize, row * tileSize];
    return sendDrawing(context, await draw({ zoom, left, top, width: tileSize, height: tileSize }));
  })
  .get('/picture', async context => {
    const { center = '', markers = '', zoom = '', size = '' } = context.req.query();
    const [width, height] = size.split('x').map(Number) as [number, number];
    const [x, y] = locate(center, Number(zoom));
    const view = { zoom: Number(zoom), left: x - width / 2, top: y - height / 2, width, height };
    // The last part of "icon:https://...|45.46,9.19": the pin is always the same.
    const [markerX, markerY] = locate(markers.split('|').at(-1)!, view.zoom);
    return sendDrawing(context, await draw(view, drawPin(markerX - view.left, markerY - view.top)));
  });

/** Where "45.46,9.19" lies, in pixels of the whole map at this zoom. */
function locate(place: string, zoom: number): Point {
  const [latitude, longitude] = place.split(',').map(Number) as [number, number];
  const [x, y] = project({ latitude, longitude });
  const scale = (tileSize * 2 ** zoom) / worldSize;
  return [x * scale, y * scale];
}

/** Shown a third smaller than it is drawn: maps have many lines, and two pixels for each do. */
async function draw(view: View, addition = '') {
  const { width, height } = view;
  const content = drawMap(view, await loadGeography()) + addition;
  return frame([0, 0, width, height], content, (width * 2) / 3);
}

function drawPin(x: number, y: number) {
  return `
    <g transform="translate(${x} ${y})">
      <ellipse rx="9" ry="3.5" fill="#2b2630" opacity=".3"/>
      <path d="M0 0C-4-12-18-18-18-33a18 18 0 0 1 36 0C18-18 4-12 0 0z" fill="#f79433"
        stroke="#fff" stroke-width="2"/>
      <path d="M-6.500-39.500h13l-13 13h13" fill="none" stroke="#fff" stroke-width="3.500"
        stroke-linecap="round" stroke-linejoin="round"/>
    </g>`;
}
