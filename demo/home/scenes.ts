import { chooseShowpieces } from '../catalogue/pictures/banners.ts';
import { mix } from '../catalogue/pictures/colors.ts';
import { drawModel, frame } from '../catalogue/pictures/frame.ts';
import { getDepartmentColor } from '../catalogue/pictures/productPictures.ts';

/** The formats of the home page's pictures: width and height. */
const shapes = {
  /** The top carousel on phones. Its upper part is left to the text. */
  tall: [780, 1210],
  /** The top carousel on tablets, where the text stands on the left. */
  wide: [1024, 512],
  /** Of the editorial carousel. */
  card: [280, 360],
  double: [360, 360],
  tile: [400, 400],
  banner: [780, 420],
  /** A banner without a text. */
  slide: [780, 420],
} as const;

export type Shape = keyof typeof shapes;

export function isShape(name: string): name is Shape {
  return Object.hasOwn(shapes, name);
}

/** The best products of a category or a promotion in a room of the department's colour. */
export function drawScene(shape: Shape, code: string) {
  const [front, left, right] = chooseShowpieces(code);
  if (!front || !left || !right) return undefined;
  const [width, height] = shapes[shape];
  const color = getDepartmentColor(front);
  const paint = (whiteness: number) => mix(color, '#ffffff', whiteness);

  // The products stand on the floor, in the middle or, where a text is beside them, on the right.
  const isWide = width / height > 1.5 && shape !== 'slide';
  const size = Math.min(width * 0.66, height * 0.62);
  const x = isWide ? width * 0.7 : width / 2;
  const floor = height * 0.84;
  const place = (shift: number, share: number) =>
    [x + shift * size - (size * share) / 2, floor - size * share * 0.93, size * share] as const;
  return frame(
    [0, 0, width, height],
    `<linearGradient id="wall" x2="0" y2="1">
      <stop stop-color="${paint(0.86)}"/><stop offset="1" stop-color="${paint(0.55)}"/>
    </linearGradient>
    <path d="M0 0h${width}v${height}H0z" fill="url(#wall)"/>
    <circle cx="${x}" cy="${floor - size * 0.48}" r="${size * 0.66}" fill="${paint(0.72)}"/>
    <path d="M0 ${floor - size * 0.08}h${width}V${height}H0z" fill="${paint(0.4)}"/>
    ${drawModel(left, ...place(-0.42, 0.62))}${drawModel(right, ...place(0.42, 0.62))}
    ${drawModel(front, ...place(0, 0.86))}`,
    width / 2,
  );
}

/** A picture that moves by itself, as some of the retailer's do. */
export function drawSteam() {
  const puffs = [0, 1, 2, 3].map(
    place => `
      <circle cx="${176 + place * 16}" cy="120" r="14" fill="#fff" opacity="0">
        <animate attributeName="cy" values="120;20" dur="4s" begin="${place}s" repeatCount="indefinite"/>
        <animate attributeName="opacity" values="0;.8;0" dur="4s" begin="${place}s"
          repeatCount="indefinite"/>
      </circle>`,
  );
  return frame(
    [0, 0, 400, 400],
    `<path d="M0 0h400v400H0z" fill="#ffe3bf"/><path d="M0 330h400v70H0z" fill="#e9b87e"/>
    <path d="M130 130h140l26 200H104z" fill="#c8ccd4"/><path d="M126 112h148v22H126z" fill="#2d3037"/>
    <path d="M276 160q64 10 44 110" fill="none" stroke="#2d3037" stroke-width="16"/>
    ${puffs.join('')}`,
  );
}
