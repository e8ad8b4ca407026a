import { type Color, colors, mix } from './colors.ts';

/** How one product of a kind looks. */
export interface Look {
  /** The colour with some light on it, for large surfaces. */
  body: string;
  color: string;
  light: string;
  dark: string;
  /** Tells apart products that have the same shape and colour. */
  variant: number;
}

/** Draws a product into a square of 400 by 400, standing on a line near its lower edge. */
export type Drawing = (look: Look) => string;

export function createLook(name: Color, variant: number): Look {
  const color = colors[name];
  return {
    body: `url(#body-${name})`,
    color,
    light: mix(color, '#ffffff', 0.35),
    dark: mix(color, '#10131a', 0.28),
    variant,
  };
}

/** The paints that drawings refer to. One picture may hold the same twice: the ids say what is in them. */
export function definePaints(name: Color) {
  const color = colors[name];
  return `
    <linearGradient id="body-${name}" x2="1" y2="1">
      <stop stop-color="${mix(color, '#ffffff', 0.28)}"/>
      <stop offset=".5" stop-color="${color}"/>
      <stop offset="1" stop-color="${mix(color, '#10131a', 0.14)}"/>
    </linearGradient>
    <linearGradient id="steel" x2="1">
      <stop stop-color="#aeb3bc"/><stop offset=".35" stop-color="#eef0f3"/>
      <stop offset="1" stop-color="#a2a7b1"/>
    </linearGradient>
    <linearGradient id="glass" x2="1" y2="1">
      <stop stop-color="#4a5263"/><stop offset=".5" stop-color="#1f242e"/>
      <stop offset="1" stop-color="#11141a"/>
    </linearGradient>
    <radialGradient id="shadow">
      <stop stop-color="#1d2230" stop-opacity=".3"/><stop offset="1" stop-color="#1d2230" stop-opacity="0"/>
    </radialGradient>`;
}

/** What a product throws on the ground it stands on. */
export function shadow(x: number, y: number, width: number) {
  return `<ellipse cx="${x}" cy="${y}" rx="${width / 2}" ry="${width / 22 + 4}" fill="url(#shadow)"/>`;
}

/** A lens, a knob or a porthole: rings from the outside to the inside, given as radius and paint. */
export function rings(x: number, y: number, ...list: [radius: number, paint: string][]) {
  return list
    .map(([radius, paint]) => `<circle cx="${x}" cy="${y}" r="${radius}" fill="${paint}"/>`)
    .join('');
}

export const landscapes = [
  ['#ffd9a0', '#fff3dc', '#f59a6b', '#c65f6a', '#6b3f69'],
  ['#bfe6f2', '#ffffff', '#6fbcd6', '#2f86ab', '#1b4f72'],
  ['#cdeccf', '#fdf6c9', '#7cc49a', '#3f8f78', '#1f5a5a'],
  ['#2b2f5e', '#f7e7b5', '#4b4a94', '#7a5bb0', '#c079b8'],
  ['#fbd3dc', '#ffffff', '#f08fa8', '#b65a96', '#5f3f86'],
  ['#14213d', '#fca311', '#274472', '#41729f', '#5885af'],
  ['#fde7b8', '#ee7752', '#f2b35e', '#de8344', '#9c4a2f'],
];

/** From the farthest to the nearest. */
const ridges = [
  [
    'M0 62q22-22 44-8t40-6 36-4 40 8v48H0z',
    'M0 74q30-14 58-2t52-6 50 2v32H0z',
    'M0 90q34-16 76-4t84-8v22H0z',
  ],
  [
    'M0 66l28-30 20 20 26-34 34 40 18-16 34 24v30H0z',
    'M0 80l34-22 30 20 34-26 62 34v14H0z',
    'M0 94l48-14 44 12 68-18v26H0z',
  ],
  ['M0 56q50-24 90 2t70-6v48H0z', 'M0 70q26 14 62-2t98 8v24H0z', 'M0 82q60 18 160-2v20H0z'],
];

/** A lit screen with a black rim, which shows a landscape. */
export function screen(
  variant: number,
  x: number,
  y: number,
  width: number,
  height: number,
  { rim = 6, corner = 4 } = {},
) {
  const [sky, sun, far, middle, near] = landscapes[variant % landscapes.length]!;
  const [farRidge, middleRidge, nearRidge] = ridges[variant % ridges.length]!;
  const sunX = 45 + ((variant * 37) % 75);
  // The rim lies over the picture's corners, which are square.
  return `
    <svg x="${x}" y="${y}" width="${width}" height="${height}" viewBox="0 0 160 100"
      preserveAspectRatio="xMidYMid slice">
      <path d="M0 0h160v100H0z" fill="${sky}"/>
      <circle cx="${sunX}" cy="38" r="13" fill="${sun}"/>
      <path d="${farRidge}" fill="${far}"/>
      <path d="${middleRidge}" fill="${middle}"/>
      <path d="${nearRidge}" fill="${near}"/>
    </svg>
    <rect x="${x}" y="${y}" width="${width}" height="${height}" rx="${corner}" fill="none"
      stroke="#14171d" stroke-width="${rim}"/>`;
}
