/*
 * Builds SVG fragments for audio devices from a look, on the same plane as the other drawings.
 * Shapes are layered from back to front, mostly a dark copy under a slightly smaller or shifted
 * body, so that the dark shows as an edge. Two dash patterns with a tiny dash and round caps turn
 * plain lines into rows of dots for the grilles. One drawing embeds another by passing its look
 * on, so a change to the soundbar also alters the home cinema.
 */
import { type Drawing, rings, shadow } from '../drawing.ts';

/**
 * The band is one curve stroked twice, 25 units dark and then 19 in the body colour, which leaves
 * a 3 unit edge on both sides. Both paths must stay equal. The cushions precede the cups, which
 * cover all but their inner 22 units.
 */
export const headphones: Drawing = ({ body, dark, light }) => `
  ${shadow(200, 356, 280)}
  <path d="M92 228q-12-176 108-176t108 176" fill="none" stroke="${dark}" stroke-width="25"/>
  <path d="M92 228q-12-176 108-176t108 176" fill="none" stroke="${body}" stroke-width="19"/>
  <path d="M128 98q32-34 72-34t72 34" fill="none" stroke="${light}" stroke-width="6" stroke-linecap="round"/>
  <rect x="100" y="204" width="40" height="142" rx="20" fill="#23272f"/>
  <rect x="260" y="204" width="40" height="142" rx="20" fill="#23272f"/>
  <rect x="60" y="200" width="58" height="150" rx="28" fill="${body}"/>
  <rect x="282" y="200" width="58" height="150" rx="28" fill="${body}"/>
  <path d="M74 236v64M326 236v64" stroke="${light}" stroke-width="6" stroke-linecap="round"/>`;

/**
 * One bud is drawn to the right of x = 0 and repeated with a negative horizontal scale, so both
 * stay mirror images. The shift to 200 makes the picture's middle the axis: a point at x = 74
 * lands at 274 and 126.
 */
export const earbuds: Drawing = ({ body, dark, light }) => `
  ${shadow(200, 352, 240)}
  ${[1, -1]
    .map(
      side => `
        <g transform="translate(200 0) scale(${side} 1)">
          <path d="M26 62q30-30 62 0t8 62l-12 74q-2 12-14 12t-14-12l-4-68q-40-26-26-68z" fill="${dark}"/>
          <path d="M28 62q28-26 58 0t8 60l-12 74q-2 10-12 10t-12-10l-4-68q-38-24-26-66z" fill="${body}"/>
          <ellipse cx="36" cy="96" rx="16" ry="22" fill="#3a3f4a" transform="rotate(-20 36 96)"/>
          <path d="M74 70v.1" stroke="${light}" stroke-width="10" stroke-linecap="round"/>
        </g>`,
    )
    .join('')}
  <rect x="98" y="226" width="204" height="124" rx="54" fill="${dark}"/>
  <rect x="100" y="226" width="200" height="118" rx="52" fill="${body}"/>
  <path d="M100 264h200" stroke="${dark}" stroke-width="3"/>
  <circle cx="200" cy="294" r="5" fill="#5fd39a"/>`;

/**
 * Odd variants stand upright, even ones lie flat with two cones 64 units either side of the
 * middle. The shadow belongs to the branch because the outlines differ in height and width. A
 * grille line repeats every 10.1 units, so 136 units hold 14 dots.
 */
export const speaker: Drawing = ({ body, dark, light, variant }) =>
  variant % 2
    ? `
      ${shadow(200, 350, 200)}
      <rect x="116" y="54" width="168" height="296" rx="62" fill="${dark}"/>
      <rect x="118" y="54" width="164" height="290" rx="60" fill="${body}"/>
      <ellipse cx="200" cy="82" rx="58" ry="20" fill="#23272f"/>
      <path d="M184 82h12M190 76v12M210 82h10" stroke="#fff" stroke-width="4" stroke-linecap="round"/>
      <g stroke="${dark}" stroke-width="4" stroke-dasharray=".1 10" stroke-linecap="round">
        ${[134, 144, 154, 164, 174, 184, 194, 204, 214, 224, 234, 244, 254, 264, 274]
          .map(y => `<path d="M134 ${y}h136"/>`)
          .join('')}
      </g>
      <rect x="172" y="292" width="56" height="15" rx="7" fill="${light}"/>`
    : `
      ${shadow(200, 306, 340)}
      <rect x="40" y="128" width="320" height="176" rx="82" fill="${dark}"/>
      <rect x="42" y="128" width="316" height="170" rx="80" fill="${body}"/>
      <rect x="70" y="146" width="260" height="134" rx="62" fill="${dark}" opacity=".75"/>
      ${rings(136, 213, [46, '#191d25'], [38, '#3a3f4a'], [14, light])}
      ${rings(264, 213, [46, '#191d25'], [38, '#3a3f4a'], [14, light])}
      <path d="M176 138h48" stroke="#fff" stroke-width="7" stroke-dasharray="7 13" stroke-linecap="round"/>`;

/**
 * The display follows the grille and covers the dots behind it.
 */
export const soundbar: Drawing = ({ body, dark }) => `
  ${shadow(200, 268, 390)}
  <rect x="12" y="188" width="376" height="74" rx="22" fill="${dark}"/>
  <rect x="12" y="186" width="376" height="72" rx="21" fill="${body}"/>
  <g stroke="#0f1217" stroke-width="3.500" stroke-dasharray=".1 8" stroke-linecap="round" opacity=".6">
    ${[202, 211, 220, 229, 238, 246].map(y => `<path d="M30 ${y}h342"/>`).join('')}
  </g>
  <rect x="162" y="212" width="76" height="22" rx="6" fill="#14171d"/>
  <path d="M176 223h24M210 223h16" stroke="#8fe3ff" stroke-width="6" stroke-linecap="round"/>`;

/**
 * Keeps the look whole because soundbar needs it too. The shift of 76 moves the bar's body from y
 * = 186 to 262, in front of the box's lower part and just below the cone, which ends at 258. The
 * bar brings its own shadow.
 */
export const homeCinema: Drawing = look => `
  ${shadow(290, 316, 150)}
  <rect x="232" y="84" width="124" height="230" rx="14" fill="${look.dark}"/>
  <rect x="234" y="84" width="120" height="224" rx="12" fill="${look.body}"/>
  ${rings(294, 212, [46, '#14171d'], [38, '#3a3f4a'], [18, '#14171d'])}
  <path d="M262 112h64" stroke="${look.light}" stroke-width="5" stroke-linecap="round"/>
  <g transform="translate(0 76)">${soundbar(look)}</g>`;

/**
 * The body has the same width as the dark shape but ends 4 units higher, so the dark shows only
 * along the bottom. The feet are painted first and stick out 6 units below it.
 */
export const player: Drawing = ({ body, dark }) => `
  ${shadow(200, 274, 380)}
  <path d="M52 262h36v10H52zM312 262h36v10h-36z" fill="#3a3f4a"/>
  <rect x="22" y="180" width="356" height="86" rx="10" fill="${dark}"/>
  <rect x="22" y="178" width="356" height="84" rx="9" fill="${body}"/>
  <rect x="44" y="198" width="170" height="20" rx="4" fill="#14171d"/>
  <rect x="232" y="196" width="84" height="30" rx="5" fill="#14171d"/>
  <path d="M244 211h12M262 211h12M284 211h20" stroke="#8fe3ff" stroke-width="10"/>
  ${rings(346, 211, [14, '#14171d'], [10, '#8d929d'])}
  <path d="M48 240h60" stroke="#14171d" stroke-width="5" stroke-linecap="round" opacity=".5"/>`;

/**
 * The record and its label are two sets of rings on one centre, and the label has to come second
 * to stay visible. Its colour follows the variant: 5 % 3 is 2, hence '#4f8f72'. Pairs such as 74
 * and 71 leave grooves 3 units wide. The arm is painted over record and pivot.
 */
export const turntable: Drawing = ({ body, dark, variant }) => `
  ${shadow(200, 336, 370)}
  <path d="M66 318h32v14H66zM302 318h32v14h-32z" fill="#23272f"/>
  <rect x="28" y="82" width="344" height="240" rx="14" fill="${dark}"/>
  <rect x="28" y="80" width="344" height="234" rx="13" fill="${body}"/>
  ${rings(164, 196, [102, '#c8ccd4'], [97, '#14171d'], [74, '#23272f'], [71, '#14171d'], [52, '#23272f'], [49, '#14171d'])}
  ${rings(164, 196, [32, ['#ee8a3f', '#c63a42', '#4f8f72'][variant % 3]!], [5, '#fff'])}
  ${rings(318, 124, [23, '#8d929d'], [15, '#e9ebef'])}
  <path d="M318 124l-6 108-58 40" fill="none" stroke="url(#steel)" stroke-width="8" stroke-linejoin="round"/>
  <path d="M262 262l-20 16" stroke="#14171d" stroke-width="14"/>
  ${rings(326, 284, [12, '#14171d'])}`;
