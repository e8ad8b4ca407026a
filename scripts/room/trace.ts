import { roomPicture } from '../../src/platform/roomPicture.ts';
import { scale, type Thing, things, type Vector, window } from './room.ts';

/** The light of an afternoon: that of the sky comes from everywhere, that of the sun straight. */
const sky: Vector = [3.4, 3.7, 4.1];
const sun: Vector = [13, 11, 8.5];
const toSun = normalize([-0.5, 0.8, 0.12]);

const BOUNCES = 4;
const FAR = 1e9;
/** The soft light of so many pixels around one is mixed: it never changes quickly on a surface. */
const BLUR = 14;

/** How far the light came along its way, and what it met. */
interface Hit {
  distance: number;
  thing?: Thing;
}

/**
 * Follows light back from the camera into the room, so many times for each pixel. Gives the colours
 * of a square picture, row by row, each from 0 to 255.
 */
export function photograph(size: number, samples: number) {
  const surfaces = new Int32Array(size * size);
  const paints = new Float32Array(size * size * 3);
  const hardLight = new Float32Array(size * size * 3);
  const softLight = new Float32Array(size * size * 3);
  const start: Vector = [0, roomPicture.height, 0];
  for (let place = 0; place < size * size; place += 1) {
    const ray = getRay((place % size) / size, Math.floor(place / size) / size);
    const hit = meet(start, ray, FAR);
    const thing = hit.thing!; // the window can't be seen
    const point = along(start, ray, hit.distance);
    const normal = getNormal(thing, point);
    const surface = along(point, normal, 1e-4);
    const side = thing.isRound ? 0 : normal.findIndex(part => part !== 0);
    surfaces[place] = things.indexOf(thing) * 3 + side;
    paints.set(thing.paint?.(point) ?? thing.color, place * 3);
    hardLight.set(thing.light ?? getSunlight(surface, normal), place * 3);
    softLight.set(getSoftLight(surface, normal, samples), place * 3);
  }

  const pixels = new Uint8ClampedArray(size * size * 4).fill(255);
  for (let place = 0; place < size * size; place += 1) {
    const soft = blur(softLight, surfaces, size, place);
    for (const part of [0, 1, 2] as const) {
      const light = soft[part] + hardLight[place * 3 + part]!;
      pixels[place * 4 + part] = develop(light * paints[place * 3 + part]!);
    }
  }
  return pixels;
}

/** From the camera through a place in the picture: from 0 to 1 to the right, and down. */
function getRay(left: number, top: number) {
  const half = Math.tan((roomPicture.fieldOfView * Math.PI) / 360);
  const x = (2 * left - 1) * half;
  const y = (1 - 2 * top) * half;
  const [sine, cosine] = [Math.sin(-roomPicture.pitch), Math.cos(roomPicture.pitch)];
  return normalize([x, y * cosine + sine, y * sine - cosine]);
}

function getSoftLight(surface: Vector, normal: Vector, samples: number) {
  const light: Vector = [0, 0, 0];
  for (let sample = 0; sample < samples; sample += 1) {
    add(light, getSkylight(surface, normal));
    add(light, getReflections(surface, normal));
  }
  return scale(light, 1 / samples);
}

function blur(light: Float32Array, surfaces: Int32Array, size: number, place: number) {
  const sum: Vector = [0, 0, 0];
  let count = 0;
  const column = place % size;
  const left = Math.max(column - BLUR, 0) - column;
  const right = Math.min(column + BLUR, size - 1) - column;
  for (let row = -BLUR; row <= BLUR; row += 1) {
    for (let near = place + row * size + left; near <= place + row * size + right; near += 1) {
      if (surfaces[near] !== surfaces[place]) continue;
      count += 1;
      for (const part of [0, 1, 2] as const) sum[part] += light[near * 3 + part]!;
    }
  }
  return scale(sum, 1 / count);
}

/** The light that other things throw back on this one. */
function getReflections(start: Vector, normal: Vector) {
  const light: Vector = [0, 0, 0];
  let share: Vector = [1, 1, 1];
  let [from, ray] = [start, scatter(normal)];
  for (let bounce = 1; bounce < BOUNCES; bounce += 1) {
    const { thing, distance } = meet(from, ray, FAR);
    if (!thing) break; // out of the window
    const point = along(from, ray, distance);
    const side = getNormal(thing, point);
    from = along(point, side, 1e-4);
    ray = scatter(side);
    share = multiply(share, thing.paint?.(point) ?? thing.color);
    add(light, multiply(share, getSkylight(from, side)));
    add(light, multiply(share, scale(getSunlight(from, side), 0.4))); // or its few finds would be spots
  }
  return light;
}

/** What comes straight from the sky, judged by one random spot of it. */
function getSkylight(point: Vector, normal: Vector): Vector {
  const [bottom, top] = window.y;
  const [back, front] = window.z;
  const spot: Vector = [
    window.x,
    bottom + Math.random() * (top - bottom),
    back + Math.random() * (front - back),
  ];
  const way = along(spot, point, -1);
  const distance = Math.sqrt(dot(way, way));
  const direction = normalize(way);
  const facing = dot(direction, normal);
  if (facing <= 0 || meet(point, direction, distance - 1e-3).thing) return [0, 0, 0];
  const area = (top - bottom) * (front - back);
  const amount = (facing * Math.abs(direction[0]) * area) / (Math.PI * distance ** 2);
  return scale(sky, Math.min(amount, 4));
}

function getSunlight(point: Vector, normal: Vector): Vector {
  const facing = dot(toSun, normal);
  const way = (window.x - point[0]) / toSun[0];
  const isLit =
    facing > 0 && isInWindow(along(point, toSun, way)) && !meet(point, toSun, FAR).thing;
  return isLit ? scale(sun, facing) : [0, 0, 0];
}

function isInWindow([, y, z]: Vector) {
  return y > window.y[0] && y < window.y[1] && z > window.z[0] && z < window.z[1];
}

function meet(start: Vector, ray: Vector, limit: number, among = things): Hit {
  const [x, y, z] = start;
  const [slowX, slowY, slowZ] = [1 / ray[0], 1 / ray[1], 1 / ray[2]];
  let distance = limit;
  let thing: Thing | undefined;
  for (const candidate of among) {
    const { from, to } = candidate;
    // Where the ray is between each pair of sides.
    const x1 = (from[0] - x) * slowX;
    const x2 = (to[0] - x) * slowX;
    let enter = Math.min(x1, x2);
    let leave = Math.max(x1, x2);
    const y1 = (from[1] - y) * slowY;
    const y2 = (to[1] - y) * slowY;
    enter = Math.max(enter, Math.min(y1, y2));
    leave = Math.min(leave, Math.max(y1, y2));
    if (enter > leave) continue;
    const z1 = (from[2] - z) * slowZ;
    const z2 = (to[2] - z) * slowZ;
    enter = Math.max(enter, Math.min(z1, z2));
    leave = Math.min(leave, Math.max(z1, z2));
    if (enter > leave || leave < 0 || enter >= distance) continue;
    if (candidate.parts) {
      const hit = meet(start, ray, distance, candidate.parts);
      distance = hit.distance;
      thing = hit.thing ?? thing;
      continue;
    }
    const found = candidate.isRound ? meetRound(candidate, start, ray) : enter;
    if (found > 0 && found < distance) {
      distance = found;
      thing = candidate;
    }
  }
  return { distance, thing };
}

/** Seen from a place where the ellipsoid is a ball of radius 1. */
function meetRound({ from, to }: Thing, start: Vector, ray: Vector) {
  let [a, b, c] = [0, 0, -1];
  for (const side of [0, 1, 2] as const) {
    const radius = (to[side] - from[side]) / 2;
    const place = (start[side] - from[side]) / radius - 1;
    const step = ray[side] / radius;
    a += step * step;
    b += place * step;
    c += place * place;
  }
  const root = b * b - a * c;
  return root < 0 ? -1 : (-b - Math.sqrt(root)) / a;
}

function getNormal({ from, to, isRound }: Thing, point: Vector): Vector {
  const normal: Vector = [0, 0, 0];
  let nearest = FAR;
  for (const side of [0, 1, 2] as const) {
    const size = to[side] - from[side];
    const place = (2 * (point[side] - from[side])) / size - 1; // from -1 to 1
    const gap = (1 - Math.abs(place)) * size;
    if (isRound) normal[side] = place / size;
    else if (gap < nearest) {
      nearest = gap;
      normal.fill(0);
      normal[side] = Math.sign(place);
    }
  }
  return normalize(normal);
}

/** As a matt surface does: most of it straight back. */
function scatter(normal: Vector) {
  const turn = Math.random() * 2 * Math.PI;
  const height = Math.random() * 2 - 1;
  const radius = Math.sqrt(1 - height * height);
  const ball: Vector = [Math.cos(turn) * radius, height, Math.sin(turn) * radius];
  return normalize(along(ball, normal, 1.0001));
}

/** From an amount of light to the number in the picture; bright places lose their contrast slowly. */
function develop(light: number) {
  const exposed = light * 1.6;
  const shown = (exposed * (2.51 * exposed + 0.03)) / (exposed * (2.43 * exposed + 0.59) + 0.14);
  return 255 * Math.min(shown, 1) ** (1 / 2.2);
}

function add(sum: Vector, part: Vector) {
  sum[0] += part[0];
  sum[1] += part[1];
  sum[2] += part[2];
}

function along(start: Vector, ray: Vector, distance: number): Vector {
  return [start[0] + ray[0] * distance, start[1] + ray[1] * distance, start[2] + ray[2] * distance];
}

function multiply(one: Vector, other: Vector): Vector {
  return [one[0] * other[0], one[1] * other[1], one[2] * other[2]];
}

function dot(one: Vector, other: Vector) {
  return one[0] * other[0] + one[1] * other[1] + one[2] * other[2];
}

function normalize(vector: Vector): Vector {
  return scale(vector, 1 / Math.sqrt(dot(vector, vector)));
}
