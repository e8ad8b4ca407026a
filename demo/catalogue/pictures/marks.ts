import { createRandom } from '../assortment/random.ts';
import { frame } from './frame.ts';

/** The colours of the classes, from the most thrifty to the most wasteful. */
export const energyClasses: Record<string, string> = {
  A: '#0a8f4a',
  B: '#4fae3b',
  C: '#a9c83a',
  D: '#e6c91f',
  E: '#eda52a',
  F: '#e2702a',
  G: '#d2322d',
};

/** An arrow with the letter of an energy class. */
export function drawEnergyIcon(letter: string) {
  return frame(
    [0, 0, 92, 44],
    `<rect x="1" y="1" width="22" height="42" fill="#fff" stroke="#14171d" stroke-width="1.500"/>
    <text x="12" y="16" font-size="12" text-anchor="middle" fill="#14171d">A</text>
    <path d="M12 20v7M9 23l3-4 3 4" fill="none" stroke="#14171d" stroke-width="1.500"/>
    <text x="12" y="39" font-size="12" text-anchor="middle" fill="#14171d">G</text>
    <path d="M26 1h46l19 21-19 21H26z" fill="${energyClasses[letter]}"/>
    <text x="50" y="34" font-size="34" text-anchor="middle" fill="#fff">${letter}</text>`,
  );
}

/** A seal with the few letters of a promotion. */
export function drawBadge(text: string) {
  const points = Array.from({ length: 32 }, (_point, index) => {
    const angle = (index * Math.PI) / 16;
    const radius = index % 2 ? 44 : 49;
    return `${(50 + radius * Math.cos(angle)).toFixed(1)},${(50 + radius * Math.sin(angle)).toFixed(1)}`;
  });
  const size = Math.min(34, 105 / text.length);
  return frame(
    [0, 0, 100, 100],
    `<polygon points="${points.join(' ')}" fill="#c62f38"/>
    <circle cx="50" cy="50" r="38" fill="none" stroke="#fff" stroke-width="2" opacity=".7"/>
    <text x="50" y="${50 + size * 0.36}" font-size="${size}" text-anchor="middle" fill="#fff">${text}</text>`,
  );
}

const brandColors = ['#b85a00', '#0061af', '#2e7d4f', '#784190', '#c62f38', '#277593', '#2b2630'];
const symbols = [
  '<circle cx="20" cy="20" r="18"/><circle cx="20" cy="20" r="8" fill="#fff"/>',
  '<path d="M2 38L20 2l18 36z"/><path d="M14 32l6-14 6 14z" fill="#fff"/>',
  '<rect x="2" y="2" width="36" height="36" rx="10"/><path d="M11 20h18" stroke="#fff" stroke-width="6"/>',
  '<path d="M20 2l18 18-18 18L2 20z"/><path d="M20 13l7 7-7 7-7-7z" fill="#fff"/>',
  '<path d="M2 2h18a18 18 0 0 1 0 36H2z"/><circle cx="19" cy="20" r="7" fill="#fff"/>',
  '<path d="M4 36V4l16 16L36 4v32z"/>',
];

/** The mark of a maker: a symbol and its name, in a box four times as wide as high. */
export function drawBrand(name: string, x = 0, y = 0, width = 200) {
  const random = createRandom(name);
  const color = random.pick(brandColors);
  return `
    <g transform="translate(${x} ${y}) scale(${width / 200})" fill="${color}">
      <g transform="translate(2 5)">${random.pick(symbols)}</g>
      <text x="50" y="34" font-size="27">${name}</text>
    </g>`;
}
