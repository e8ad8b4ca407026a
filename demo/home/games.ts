/*
 * Builds the SVG pictures for the game banners of the home page. The drawings are put together
 * once, when the module loads, and drawGame wraps the chosen one in a frame on each call. A name
 * without a drawing gives undefined, which the picture route hands on to sendDrawing.
 */
import { mix } from '../catalogue/pictures/colors.ts';
import { frame } from '../catalogue/pictures/frame.ts';

const orange = '#f79433';
const purple = '#784190';

/** A paper bag on a string that reaches the upper edge. */
const drawBag = (color: string, x: number, y: number, size: number, angle: number) => `
  <g transform="rotate(${angle} ${x} -200) translate(${x} ${y}) scale(${size})">
    <path d="M0-900V-62" stroke="${mix(purple, '#ffffff', 0.5)}" stroke-width="2"/>
    <path d="M-18-30c0-42 36-42 36 0" fill="none" stroke="${mix(color, '#000000', 0.5)}" stroke-width="5"/>
    <path d="M-46-32h92l6 104H-52z" fill="${mix(color, '#000000', 0.18)}"/>
    <path d="M-46-32h74l4 104H-52z" fill="${color}"/>
    <path d="M-46-32h92v6h-92z" fill="#fff" opacity=".35"/>
  </g>`;

/**
 * Later shapes cover earlier ones, so the background comes first. In both drawings the circle
 * spans x from 370 to 750 of 780, which leaves the left side plain.
 */
const drawings: Record<string, string> = {
  shake: `
    <path d="M0 0h780v420H0z" fill="${mix(purple, '#ffffff', 0.84)}"/>
    <circle cx="560" cy="210" r="190" fill="${mix(purple, '#ffffff', 0.72)}"/>
    ${drawBag('#0061af', 420, 120, 0.9, 6)}${drawBag('#2e7d4f', 700, 150, 0.9, -7)}
    ${drawBag(orange, 560, 230, 1.5, -3)}${drawBag('#c62f38', 445, 300, 1, 5)}
    ${drawBag('#f2c14e', 675, 310, 1, -6)}`,
  promoscanner: `
    <path d="M0 0h780v420H0z" fill="${mix(orange, '#ffffff', 0.8)}"/>
    <circle cx="560" cy="210" r="190" fill="${mix(orange, '#ffffff', 0.62)}"/>
    <g transform="rotate(8 560 210)">
      <rect x="465" y="30" width="190" height="360" rx="26" fill="#2b2630"/>
      <rect x="477" y="48" width="166" height="324" rx="14" fill="#fff"/>
      <path d="M500 150h12v110h-12zM520 150h6v110h-6zM536 150h14v110h-14zM558 150h6v110h-6zM572 150h6v110h-6zM588 150h14v110h-14zM610 150h6v110h-6z" fill="#2b2630"/>
      <path d="M486 205h148" stroke="#c62f38" stroke-width="5"/>
      <path d="M500 300h120v26H500z" fill="${orange}"/>
    </g>`,
};

/** What invites to a game. On the left there is room for a text. */
export function drawGame(name: string) {
  // The own-key check matters because the name comes from the request: a plain lookup of
  // "constructor" would find an inherited function.
  return Object.hasOwn(drawings, name) ? frame([0, 0, 780, 420], drawings[name]!, 390) : undefined;
}
