/*
 * Draws cameras, a drone and things for gaming as SVG markup. The controller is shared: one
 * picture shows it at full size, another places it at half size beside a console. The cover of a
 * game combines a screen with a hero, and both are chosen by the same variant. Body and dark shape
 * most of the cases, while color is used for the handheld's grips and the flag on one cover.
 */
import { type Drawing, rings, screen, shadow } from '../drawing.ts';

/**
 * Odd variants get a red arc on the lens. It starts 76 left of the centre at 200,220 and has a
 * radius of 76, so it runs concentric with the rings. The empty string in the other case matters,
 * since a bare variant % 2 && would print a 0 into the markup.
 */
export const camera: Drawing = ({ body, dark, light, variant }) => `
  ${shadow(200, 330, 340)}
  <path d="M92 110h44v16H92zM274 106h54v20h-54z" fill="#8d929d"/>
  <path d="M146 122l18-44h72l18 44z" fill="${dark}"/>
  <rect x="44" y="116" width="312" height="210" rx="26" fill="${dark}"/>
  <rect x="44" y="114" width="312" height="206" rx="25" fill="${body}"/>
  <path d="M44 166h312v104H44z" fill="#23272f"/>
  <rect x="64" y="132" width="38" height="16" rx="5" fill="${light}"/>
  <circle cx="316" cy="142" r="7" fill="#ff7b7b"/>
  ${rings(200, 220, [98, '#14171d'], [90, '#3a3f4a'], [84, '#1a1e26'])}
  ${rings(200, 220, [66, 'url(#glass)'], [44, '#27406a'], [24, '#131a28'])}
  <path d="M164 192q12-22 34-26" fill="none" stroke="#bcd7f5" stroke-width="8" stroke-linecap="round"/>
  ${variant % 2 ? '<path d="M124 220a76 76 0 0 1 8-34" fill="none" stroke="#c63a42" stroke-width="5"/>' : ''}`;

/**
 * One call lists all five lens rings from the largest to the smallest, and the bright reflection
 * follows so that the glass does not cover it.
 */
export const compactCamera: Drawing = ({ body, dark, light }) => `
  ${shadow(200, 308, 330)}
  <path d="M266 112h50v16h-50z" fill="#8d929d"/>
  <rect x="50" y="122" width="300" height="184" rx="24" fill="${dark}"/>
  <rect x="50" y="120" width="300" height="180" rx="23" fill="${body}"/>
  <rect x="76" y="142" width="46" height="24" rx="6" fill="#fff" opacity=".9"/>
  <path d="M80 200v64" stroke="${light}" stroke-width="9" stroke-linecap="round"/>
  ${rings(214, 212, [76, 'url(#steel)'], [66, '#1a1e26'], [50, 'url(#glass)'], [30, '#27406a'], [15, '#131a28'])}
  <path d="M186 190q8-14 24-18" fill="none" stroke="#bcd7f5" stroke-width="6" stroke-linecap="round"/>`;

/**
 * The mount goes before the case, which hides its upper end. The lens is centred in its block
 * (206+52=258, 122+52=174), so moving one means moving the other.
 */
export const actionCamera: Drawing = ({ body, dark, variant }) => `
  ${shadow(200, 352, 230)}
  <path d="M176 300h48v40h-48z" fill="#3a3f4a"/>
  <path d="M140 342h120l10 10H130z" fill="#23272f"/>
  <rect x="70" y="102" width="260" height="204" rx="30" fill="${dark}"/>
  <rect x="70" y="100" width="260" height="200" rx="29" fill="${body}"/>
  <path d="M180 88h44v14h-44z" fill="#c63a42"/>
  ${screen(variant, 92, 168, 92, 104, { corner: 8 })}
  <rect x="206" y="122" width="104" height="104" rx="24" fill="#14171d"/>
  ${rings(258, 174, [40, '#2b303b'], [32, 'url(#glass)'], [18, '#27406a'], [8, '#0d0f14'])}
  <circle cx="112" cy="132" r="7" fill="#ff5d5d"/>`;

/**
 * Every arm starts at 200,194, and the body is painted afterwards to hide that joint. Motor and
 * rotor are placed relative to the arm's end: for 62,140 the motor rises to y 122 and the rotor
 * lies at 112. Only y needs the exclamation mark, as it is used in a subtraction.
 */
export const drone: Drawing = ({ body, dark, light }) => `
  ${shadow(200, 322, 260)}
  ${[
    [62, 140],
    [338, 140],
    [96, 232],
    [304, 232],
  ]
    .map(
      ([x, y]) => `
        <path d="M200 194L${x} ${y}" stroke="${dark}" stroke-width="17" stroke-linecap="round"/>
        <path d="M${x} ${y}v-18" stroke="#3a3f4a" stroke-width="15" stroke-linecap="round"/>
        <ellipse cx="${x}" cy="${y! - 28}" rx="60" ry="8" fill="#8d929d" opacity=".55"/>`,
    )
    .join('')}
  <path d="M128 196q0-42 72-42t72 42l-14 44q-58 22-116 0z" fill="${dark}"/>
  <path d="M130 194q0-38 70-38t70 38l-14 40q-56 20-112 0z" fill="${body}"/>
  <path d="M156 178q44-16 88 0" fill="none" stroke="${light}" stroke-width="7" stroke-linecap="round"/>
  <rect x="170" y="232" width="60" height="44" rx="14" fill="#23272f"/>
  ${rings(200, 254, [16, '#14171d'], [10, '#2d4a73'], [4, '#8db7e8'])}`;

/**
 * Within this module the name hides the global console, so console.log cannot be used here. The
 * controller is halved and then moved, which takes its middle at x 200 to 290 and makes it overlap
 * the right side of the device.
 */
export const console: Drawing = ({ body, dark, variant }) => `
  ${shadow(196, 356, 320)}
  <path d="M96 340h92v14H96z" fill="#14171d"/>
  <path d="M84 44q58-14 116 0v302H84z" fill="#14171d"/>
  <path d="M70 40q24-8 34 6v296q-16 10-34 2z" fill="${body}"/>
  <path d="M214 40q-24-8-34 6v296q16 10 34 2z" fill="${body}"/>
  <path d="M142 60v150" stroke="${['#4fc3f7', '#5fd39a', '#ff7b7b'][variant % 3]}" stroke-width="5" stroke-linecap="round"/>
  <path d="M142 240v70" stroke="#3a3f4a" stroke-width="5" stroke-linecap="round"/>
  <g transform="translate(190 196) scale(.5)">${drawController(body, dark)}</g>`;

/**
 * The grips use color, and body and dark are not read. The stick sits above the four buttons on
 * the left and below them on the right. The screen fills 78 to 322, between the grips that end at
 * 76 and begin at 324.
 */
export const handheldConsole: Drawing = ({ color, variant }) => `
  ${shadow(200, 294, 380)}
  <path d="M14 156q0-36 36-36h26v160H50q-36 0-36-36z" fill="${color}"/>
  <path d="M386 156q0-36-36-36h-26v160h26q36 0 36-36z" fill="${color}"/>
  ${screen(variant, 78, 123, 244, 154, { rim: 13, corner: 6 })}
  ${rings(45, 164, [17, '#14171d'], [12, '#3a3f4a'])}
  ${rings(355, 232, [17, '#14171d'], [12, '#3a3f4a'])}
  <g stroke="#14171d" stroke-width="11" stroke-linecap="round">
    <path d="M45 210v.1M45 238v.1M31 224v.1M59 224v.1M355 150v.1M355 178v.1M341 164v.1M369 164v.1"/>
  </g>`;

/**
 * Adds the shadow itself, because the shared helper draws none.
 */
export const controller: Drawing = ({ body, dark }) =>
  `${shadow(200, 316, 300)}${drawController(body, dark)}`;

/**
 * The dark case is 6 wider and 4 taller than the cover, which leaves an edge at the right and
 * below. The screen serves as the background, so hero, title lines and badge have to follow it.
 */
export const game: Drawing = ({ body, dark, color, variant }) => `
  ${shadow(200, 366, 230)}
  <rect x="94" y="34" width="212" height="330" rx="9" fill="${dark}"/>
  <rect x="94" y="34" width="206" height="326" rx="8" fill="${body}"/>
  ${screen(variant, 108, 76, 180, 272, { rim: 0 })}
  <path d="M112 55h60" stroke="#fff" stroke-width="9" stroke-linecap="round"/>
  ${drawHero(variant, color)}
  <path d="M130 104h136M156 126h84" stroke="#fff" stroke-width="13" stroke-linecap="round"/>
  <rect x="114" y="316" width="26" height="26" rx="4" fill="#fff"/>
  <path d="M127 322v14M120 329h14" stroke="#2d3037" stroke-width="4"/>`;

/**
 * Works in fixed coordinates, about 28 to 372 across and 104 to 310 down. A caller that wants it
 * elsewhere or smaller wraps it in a group with a transform.
 */
function drawController(body: string, dark: string) {
  // Kept in one place because it is painted twice, and edge and surface have to keep the same
  // shape.
  const outline =
    'M116 104q-46 0-62 62l-26 92q-6 52 34 52 26 0 56-52h164q30 52 56 52 40 0 34-52l-26-92q-16-62-62-62z';
  // Scaling by .99 and moving by 2 keeps x 200 in place (198+2) but lifts the lower edge from 310
  // to about 307, so the dark copy shows as a rim below. The four coloured buttons lie 22 from
  // their common centre at 296,166.
  return `
    <path d="${outline}" fill="${dark}"/>
    <path d="${outline}" fill="${body}" transform="translate(2 0) scale(.99)"/>
    <path d="M150 104h100l-12 64h-76z" fill="#23272f"/>
    ${rings(152, 216, [27, '#14171d'], [19, '#4b505b'])}
    ${rings(248, 216, [27, '#14171d'], [19, '#4b505b'])}
    <path d="M104 146v40M84 166h40" stroke="#14171d" stroke-width="15" stroke-linecap="round"/>
    <g stroke-width="17" stroke-linecap="round">
      <path d="M296 144v.1" stroke="#5fd39a"/><path d="M296 188v.1" stroke="#4fa3e3"/>
      <path d="M274 166v.1" stroke="#f08fa8"/><path d="M318 166v.1" stroke="#ff6b6b"/>
    </g>`;
}

/** What the cover of a game promises: a race, a castle, a star ship or a ball. */
function drawHero(variant: number, color: string) {
  // The position in this list decides which variant gets which cover, so reordering changes
  // existing pictures. All four strings are built on each call, and only the castle uses color,
  // for its flag.
  const heroes = [
    `<path d="M128 282l26-34h72l34 34 18 4v24H118v-24z" fill="#c63a42"/>
      <path d="M160 256h28v22h-46zM196 256h26l22 22h-48z" fill="#cfe6f5"/>
      ${rings(152, 310, [17, '#14171d'], [8, '#c8ccd4'])}${rings(246, 310, [17, '#14171d'], [8, '#c8ccd4'])}`,
    `<path d="M142 312V200h16v14h16v-14h16v14h20v-14h16v14h16v-14h16v112z" fill="#3b3558"/>
      <path d="M186 312v-40q14-20 28 0v40z" fill="#f7e7b5"/>
      <path d="M200 200v-34l28 10-28 10" fill="${color}" stroke="#fff" stroke-width="3"/>`,
    `<path d="M200 164q40 44 30 118h-60q-10-74 30-118z" fill="#e9ebef"/>
      <path d="M170 246l-28 50h30zM230 246l28 50h-30z" fill="#c63a42"/>
      ${rings(200, 222, [15, '#14171d'], [10, '#4fc3f7'])}<path d="M182 286h36l-18 38z" fill="#ffb74d"/>`,
    `${rings(200, 250, [56, '#fff'])}
      <path d="M200 226l24 17-9 28h-30l-9-28z" fill="#14171d"/>
      <path d="M200 226v-32M224 243l30-10M215 271l18 26M185 271l-18 26M176 243l-30-10" stroke="#14171d" stroke-width="5"/>`,
  ];
  // Variant 6 gives the star ship (6 % 4 = 2). Using the length lets a new hero join without a
  // change here, but it also shifts the others: with five, 6 would give the castle. Variant has to
  // be a whole number from 0 up, as -1 would find no entry.
  return heroes[variant % heroes.length];
}
