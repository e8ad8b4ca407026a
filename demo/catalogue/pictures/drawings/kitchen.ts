/*
 * Draws small kitchen appliances as SVG markup, layered from the shadow up to lights and knobs.
 * Variant switches the coffee machine between two models and picks the colour of the drink in the
 * blender; the other pictures ignore it. Both coffee machines place the same cup through a shared
 * helper, which needs only a position.
 */
import { type Drawing, rings, screen, shadow } from '../drawing.ts';

/**
 * An odd variant gives the wide machine with a screen, an even one the slim machine with two
 * lights. The cup must fit its surroundings: it is centred between the two jets (188 and 212
 * around 200, or 142 and 154 around 148), and its height of 72 sets it down on the tray, as
 * 216+72=288 in the wide model.
 */
export const coffeeMachine: Drawing = ({ body, dark, light, variant }) =>
  variant % 2
    ? `
      ${shadow(200, 362, 260)}
      <path d="M92 72q0-26 26-26h164q26 0 26 26v68H92z" fill="${body}"/>
      <path d="M112 140h176v148H112z" fill="#23272f"/>
      <path d="M92 288h216v50q0 20-20 20H112q-20 0-20-20z" fill="${body}"/>
      <path d="M112 296h176" stroke="${dark}" stroke-width="7" stroke-dasharray="11 5"/>
      ${screen(variant, 158, 66, 84, 46, { corner: 5 })}
      <path d="M124 90v.1M276 90v.1" stroke="#fff" stroke-width="15" stroke-linecap="round"/>
      <path d="M170 140h60v26h-60z" fill="#8d929d"/>
      <path d="M188 166v52M212 166v52" stroke="#7a4a2b" stroke-width="5"/>
      ${drawCup(200, 216)}`
    : `
      ${shadow(200, 362, 250)}
      <path d="M96 92q0-44 60-44h96q44 0 44 40v266h-76V164h-80q-44 0-44-36z" fill="${dark}"/>
      <path d="M98 92q0-42 58-42h94q42 0 42 38v262h-70V162h-82q-42 0-42-34z" fill="${body}"/>
      <path d="M116 96q2-28 44-28" fill="none" stroke="${light}" stroke-width="7" stroke-linecap="round"/>
      <path d="M124 162h48v22h-48z" fill="#23272f"/>
      <path d="M142 184v40M154 184v40" stroke="#7a4a2b" stroke-width="4"/>
      <path d="M90 314h206v44H90q-10 0-10-10v-24q0-10 10-10z" fill="#23272f"/>
      ${drawCup(148, 240)}
      <path d="M262 92v.1M262 116v.1" stroke="#5fd39a" stroke-width="10" stroke-linecap="round"/>`;

/**
 * The lid spans 116 to 272, just like the upper edge of the coloured body, so the two must be
 * resized together. Handle and spout go first to be partly hidden by the body. The base goes near
 * the end and covers the lower edge of the jug.
 */
export const kettle: Drawing = ({ body, dark, light }) => `
  ${shadow(192, 362, 260)}
  <path d="M288 128q72-8 66 74t-64 92" fill="none" stroke="#23272f" stroke-width="23" stroke-linecap="round"/>
  <path d="M112 112l-40-22q4 46 34 82z" fill="${dark}"/>
  <path d="M114 92h160l24 226q2 20-18 20H106q-20 0-18-20z" fill="${dark}"/>
  <path d="M116 92h156l22 222q2 18-16 18H108q-18 0-16-18z" fill="${body}"/>
  <path d="M116 92q8-34 78-34t78 34z" fill="${light}"/>
  ${rings(194, 50, [14, '#23272f'])}
  <path d="M134 124l-14 176" stroke="#fff" stroke-width="9" stroke-linecap="round" opacity=".35"/>
  <rect x="78" y="334" width="230" height="24" rx="11" fill="#23272f"/>
  <circle cx="194" cy="346" r="5" fill="#4fc3f7"/>`;

/**
 * The coloured shape is inset by 2 at the top and sides but by 6 at the bottom, from y 358 to 352,
 * and the dark rest reads as depth.
 */
export const airFryer: Drawing = ({ body, dark, light }) => `
  ${shadow(200, 362, 280)}
  <path d="M88 132q0-86 112-86t112 86v174q0 52-52 52H140q-52 0-52-52z" fill="${dark}"/>
  <path d="M90 132q0-84 110-84t110 84v170q0 50-50 50H140q-50 0-50-50z" fill="${body}"/>
  <path d="M132 92q16-26 68-26t68 26l-8 50H140z" fill="#14171d"/>
  <path d="M168 112h22M204 112h28" stroke="#ffb74d" stroke-width="13"/>
  <path d="M90 186h220" stroke="${dark}" stroke-width="4"/>
  <path d="M160 222h80v34q0 32-40 32t-40-32z" fill="#23272f"/>
  <path d="M176 232h48v22q0 18-24 18t-24-18z" fill="${light}"/>
  <path d="M108 138q2-36 22-52" fill="none" stroke="${light}" stroke-width="7" stroke-linecap="round"/>`;

/**
 * Drink and jar share their lower edge, 140 to 270 at y 252, so the drink fills the bottom
 * exactly. It is painted over the jar, then foam hides its straight upper edge. Variant 4 gives
 * the second colour (4 % 3 = 1).
 */
export const blender: Drawing = ({ body, dark, variant }) => `
  ${shadow(200, 370, 220)}
  <path d="M288 92q54 4 46 66t-56 50" fill="none" stroke="#8d929d" stroke-width="13" stroke-linecap="round"/>
  <path d="M116 66h178l-24 186H140z" fill="#dfeef5" opacity=".9" stroke="#a9c3d1" stroke-width="3"/>
  <path d="M124 126h162l-16 126H140z" fill="${['#f08fa8', '#f2b35e', '#8fcf8b'][variant % 3]}"/>
  <path d="M124 126q40-16 80 0t82 0v10H126z" fill="#fff" opacity=".55"/>
  <path d="M262 96l-5 40M258 156l-5 40" stroke="#fff" stroke-width="5" stroke-linecap="round"/>
  <rect x="108" y="42" width="194" height="26" rx="10" fill="#23272f"/>
  <rect x="180" y="28" width="48" height="18" rx="7" fill="#3a3f4a"/>
  <path d="M136 252h138l28 92q6 22-18 22H126q-24 0-18-22z" fill="${dark}"/>
  <path d="M138 254h134l26 88q4 18-16 18H128q-20 0-16-18z" fill="${body}"/>
  ${rings(205, 310, [27, '#23272f'], [20, '#e9ebef'])}
  <path d="M205 294v10" stroke="#3a3f4a" stroke-width="5" stroke-linecap="round"/>`;

/**
 * The bowl is painted after the whisk, which reaches down to y 234, and hides the part below its
 * rim at 194. The base follows the bowl and covers its foot, which ends at 324, 2 below the top of
 * the base.
 */
export const mixer: Drawing = ({ body, dark, light }) => `
  ${shadow(200, 362, 320)}
  <path d="M250 128h68v190h-68z" fill="${dark}"/>
  <path d="M252 128h62v190h-62z" fill="${body}"/>
  <path d="M64 110q0-46 60-46h152q50 0 50 44t-50 44H124q-60 0-60-42z" fill="${dark}"/>
  <path d="M66 108q0-42 58-42h150q48 0 48 40t-48 40H124q-58 0-58-38z" fill="${body}"/>
  <path d="M92 92q12-10 40-10h96" fill="none" stroke="${light}" stroke-width="7" stroke-linecap="round"/>
  ${rings(282, 107, [18, '#8d929d'], [13, '#e9ebef'])}
  <path d="M126 148h32v22h-32z" fill="#8d929d"/>
  <path d="M142 170v64M120 188q22 60 44 0" fill="none" stroke="#8d929d" stroke-width="5"/>
  <path d="M64 198h158q-2 116-52 126h-54q-50-10-52-126z" fill="url(#steel)"/>
  <path d="M60 194h166v11H60z" fill="#eef0f3" stroke="#a2a7b1" stroke-width="2"/>
  <path d="M66 322h254q20 0 20 20v16H46v-16q0-20 20-20z" fill="${body}"/>
  <path d="M46 352h294v8H46z" fill="${dark}"/>`;

/**
 * The bread comes before the case, whose top at y 140 hides the lower end of the slices at 156.
 * The second slice begins at x 190 and overlaps the first, which extends to 218.
 */
export const toaster: Drawing = ({ body, dark, light }) => `
  ${shadow(200, 338, 330)}
  <path d="M106 156v-66q0-26 34-26h44q34 0 34 26v66z" fill="#b5763a"/>
  <path d="M114 156V92q0-20 28-20h40q28 0 28 20v64z" fill="#eac68c"/>
  <path d="M190 156V98q0-26 34-26h44q34 0 34 26v58z" fill="#b5763a"/>
  <path d="M198 156v-56q0-20 28-20h40q28 0 28 20v56z" fill="#f0d09c"/>
  <path d="M52 194q0-54 54-54h188q54 0 54 54v114q0 26-26 26H78q-26 0-26-26z" fill="${dark}"/>
  <path d="M54 194q0-52 52-52h188q52 0 52 52v110q0 24-24 24H78q-24 0-24-24z" fill="${body}"/>
  <path d="M98 147h204" stroke="#14171d" stroke-width="9" stroke-linecap="round"/>
  <path d="M80 200q0-30 30-32" fill="none" stroke="${light}" stroke-width="8" stroke-linecap="round"/>
  <path d="M316 206v74" stroke="#14171d" stroke-width="9" stroke-linecap="round"/>
  <rect x="300" y="206" width="32" height="20" rx="7" fill="#e9ebef"/>
  ${rings(120, 274, [21, '#8d929d'], [16, '#e9ebef'])}
  <path d="M166 274v.1M190 274v.1M214 274v.1" stroke="#14171d" stroke-width="13" stroke-linecap="round"/>`;

/**
 * Here x is the middle of the cup and y its rim, so the cup grows downwards from the given point.
 * The handle sticks out to the right of the 72 wide cup and needs room there.
 */
function drawCup(x: number, y: number) {
  // The handle is painted first because both its ends lie inside the cup: at y+18 it starts at
  // x+32, while the wall is at about x+34. The coffee comes last, and its sides slope in by 1 over
  // 9 to follow the wall.
  return `
    <path d="M${x + 32} ${y + 18}q26-4 24 16t-30 16" fill="none" stroke="#cdd1d9" stroke-width="8"/>
    <path d="M${x - 36} ${y}h72l-7 56q-3 16-18 16h-22q-15 0-18-16z" fill="#fff" stroke="#cdd1d9" stroke-width="3"/>
    <path d="M${x - 36} ${y}h72l-1 9h-70z" fill="#7a4a2b"/>`;
}
