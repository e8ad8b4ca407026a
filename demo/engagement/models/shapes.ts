import { CylinderGeometry, Shape, ShapeGeometry, TorusGeometry } from 'three';
import { RoundedBoxGeometry } from 'three/addons/geometries/RoundedBoxGeometry.js';
import { mergeVertices } from 'three/addons/utils/BufferGeometryUtils.js';
import { landscapes } from '../../catalogue/pictures/drawing.ts';
import type { Part } from './writeGlb.ts';

/** In metres, from the middle of the model's foot: to the right, up, to the front. */
export type Place = [x: number, y: number, z: number];

/** With its own middle at that place. */
export function box([width, height, depth]: Place, place: Place, radius = 0.004) {
  const corner = Math.min(radius, width / 2.01, height / 2.01, depth / 2.01);
  const geometry = new RoundedBoxGeometry(width, height, depth, radius > 0.02 ? 6 : 2, corner);
  geometry.deleteAttribute('uv');
  return mergeVertices(geometry).translate(...place);
}

/** A disc or a knob that looks to the front. */
export function cylinder(radius: number, depth: number, place: Place) {
  return new CylinderGeometry(radius, radius, depth, 48).rotateX(Math.PI / 2).translate(...place);
}

export function ring(radius: number, thickness: number, place: Place) {
  return new TorusGeometry(radius, thickness, 12, 48).translate(...place);
}

/** A lit picture of mountains, with its middle at that place. */
export function screen(variant: number, width: number, height: number, place: Place): Part[] {
  const [sky, sun, ...ridges] = landscapes[variant % landscapes.length]!;
  const layers = [
    {
      color: sky!,
      geometry: flat([
        [-0.5, -0.5],
        [0.5, -0.5],
        [0.5, 0.5],
        [-0.5, 0.5],
      ]),
    },
    { color: sun!, geometry: flat(drawSun((variant % 5) / 10 - 0.2, width / height)) },
    ...ridges.map((color, index) => ({ color, geometry: flat(drawRidge(variant, index)) })),
  ];
  return layers.map(({ color, geometry }, index) => {
    const [x, y, z] = place;
    // Each lies a hair's breadth before the last one.
    geometry.scale(width, height, 1).translate(x, y, z + index * 0.0004);
    return { color, geometry, isLit: true };
  });
}

type Corner = [x: number, y: number];

function flat(corners: Corner[]) {
  const shape = new Shape();
  corners.forEach(([x, y], index) => {
    if (index === 0) shape.moveTo(x, y);
    else shape.lineTo(x, y);
  });
  return new ShapeGeometry(shape);
}

function drawSun(middle: number, ratio: number): Corner[] {
  return Array.from({ length: 40 }, (_corner, index) => {
    const angle = (index / 40) * 2 * Math.PI;
    return [middle + (Math.cos(angle) * 0.13) / ratio, 0.16 + Math.sin(angle) * 0.13];
  });
}

/** From one edge of the screen to the other. The nearer ones are lower. */
function drawRidge(variant: number, index: number): Corner[] {
  const top = Array.from({ length: 49 }, (_corner, step): Corner => {
    const x = step / 48;
    const waves = Math.sin(x * 7 + variant + index * 2) + 0.4 * Math.sin(x * 17 + variant * index);
    return [0.5 - x, 0.02 - index * 0.16 + waves * 0.08];
  });
  return [[-0.5, -0.5], [0.5, -0.5], ...top];
}
