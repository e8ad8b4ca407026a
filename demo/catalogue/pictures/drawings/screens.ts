/*
 * Builds SVG fragments for devices with a display, from phones and computers to televisions and
 * wrist wear. A drawing takes colours and a variant number from a look and returns bare markup
 * without an svg root, on a plane that drawModel in frame.ts treats as 400 units wide. SVG paints
 * in document order, so shadow, case, screen and details must keep their sequence or they hide one
 * another. Fills such as url(#steel) and url(#glass) are references by id, so the fragment needs
 * those paints defined in the surrounding picture. The helpers at the end are hoisted function
 * declarations, which lets the constants above call them.
 */
import { type Drawing, type Look, rings, screen, shadow } from '../drawing.ts';

/**
 * Shows the back of the phone and, painted over its right part, the front. The dark rectangle is 2
 * units larger on all sides than the body, which leaves a thin outline. Odd variants get a tall
 * camera strip with three lenses in a column, even ones a square with the lenses in a triangle.
 * Camera positions have to stay left of x = 176, where the front begins. The clock lines centre on
 * x = 247, the middle of the front: 176 + 142 / 2.
 */
export const phone: Drawing = ({ body, dark, light, variant }) => `
  ${shadow(204, 360, 280)}
  <rect x="84" y="42" width="150" height="312" rx="27" fill="${dark}"/>
  <rect x="86" y="44" width="146" height="308" rx="25" fill="${body}"/>
  ${
    variant % 2
      ? `<rect x="96" y="56" width="38" height="104" rx="19" fill="${light}" opacity=".5"/>
        ${[76, 108, 140].map(y => lens(115, y, 13)).join('')}`
      : `<rect x="96" y="54" width="74" height="74" rx="20" fill="${light}" opacity=".5"/>
        ${lens(116, 74, 14)}${lens(150, 91, 14)}${lens(116, 108, 14)}`
  }
  ${screen(variant, 176, 49, 142, 304, { rim: 9, corner: 24 })}
  <circle cx="247" cy="64" r="4.5" fill="#14171d"/>
  <path d="M218 110h58" stroke="#fff" stroke-width="13" stroke-linecap="round" opacity=".9"/>
  <path d="M230 130h34" stroke="#fff" stroke-width="5" stroke-linecap="round" opacity=".7"/>
  ${drawIcons(196, 308)}`;

/**
 * The dark shell shows 3 units at the sides, 2 at the top and 4 at the bottom, which makes the
 * lower edge look thicker. The keypad starts at 150, 244 and is 100 by 97 units, so it ends at
 * 250, 341, still inside the body.
 */
export const cellphone: Drawing = ({ body, dark, variant }) => `
  ${shadow(200, 362, 170)}
  <rect x="130" y="40" width="140" height="318" rx="30" fill="${dark}"/>
  <rect x="133" y="42" width="134" height="312" rx="28" fill="${body}"/>
  <path d="M184 58h32" stroke="#14171d" stroke-width="5" stroke-linecap="round" opacity=".6"/>
  ${screen(variant, 148, 74, 104, 112, { corner: 6 })}
  <path d="M178 104h44" stroke="#fff" stroke-width="11" stroke-linecap="round"/>
  <rect x="177" y="200" width="46" height="30" rx="13" fill="#e9ebef"/>
  <path d="M148 215h18" stroke="#4caf7a" stroke-width="9" stroke-linecap="round"/>
  <path d="M234 215h18" stroke="#d9534f" stroke-width="9" stroke-linecap="round"/>
  ${drawKeys(150, 244)}`;

/**
 * The base comes first so that the handset stands in front of it. The nested svg shrinks the
 * cellphone's keypad instead of drawing a second one: its viewBox frames the keys with 4 units to
 * spare at the left and top. The scale is the smaller of 78 / 108 and 90 / 108, about 0.72, and
 * the rest of the height is split above and below. Arguments of drawKeys and viewBox must change
 * together, because a nested svg clips what falls outside.
 */
export const cordless: Drawing = ({ body, dark, light, variant }) => `
  ${shadow(200, 356, 230)}
  <path d="M108 352q-6-62 42-66h100q48 4 42 66z" fill="${dark}"/>
  <path d="M116 346q-2-48 38-52h92q40 4 38 52z" fill="${light}"/>
  <rect x="150" y="44" width="100" height="276" rx="30" fill="${dark}"/>
  <rect x="153" y="46" width="94" height="270" rx="28" fill="${body}"/>
  <path d="M184 62h32" stroke="#14171d" stroke-width="5" stroke-linecap="round" opacity=".6"/>
  ${screen(variant, 166, 80, 68, 70, { corner: 6 })}
  <svg x="161" y="164" width="78" height="90" viewBox="146 240 108 108">${drawKeys(150, 244)}</svg>`;

/**
 * The back lies behind the front, as with the phone. The lens reaches from x = 72 to 92 and so
 * stays visible beside the screen, which begins at 102. The group's shift adds to the arguments of
 * drawIcons, so the row really starts at 156, 304. The last two strokes form a pen, a thick shaft
 * and a thinner tip that continues it from y = 324.
 */
export const tablet: Drawing = ({ body, dark, variant }) => `
  ${shadow(200, 354, 320)}
  <rect x="58" y="54" width="210" height="290" rx="20" fill="${dark}"/>
  <rect x="60" y="56" width="206" height="286" rx="18" fill="${body}"/>
  ${lens(82, 78, 10)}
  ${screen(variant, 102, 60, 224, 284, { rim: 14, corner: 14 })}
  <path d="M176 118h76" stroke="#fff" stroke-width="17" stroke-linecap="round" opacity=".9"/>
  <path d="M192 144h44" stroke="#fff" stroke-width="6" stroke-linecap="round" opacity=".7"/>
  <g transform="translate(52 -2)">${drawIcons(104, 306)}</g>
  <path d="M344 74v250" stroke="#e4e6eb" stroke-width="9" stroke-linecap="round"/>
  <path d="M344 324v12" stroke="#9aa0ac" stroke-width="5" stroke-linecap="round"/>`;

/**
 * Text lines are strokes at listed heights. Their length depends on the place in the list: places
 * 3 and 7, at y = 166 and 232, are 84 units long, the others 144. A height inserted earlier
 * therefore moves the short lines. The variant plays no part here.
 */
export const reader: Drawing = ({ body, dark }) => `
  ${shadow(200, 358, 250)}
  <rect x="92" y="44" width="216" height="310" rx="18" fill="${dark}"/>
  <rect x="95" y="46" width="210" height="304" rx="16" fill="${body}"/>
  <path d="M112 66h176v244H112z" fill="#ecebe4"/>
  <path d="M150 94h100" stroke="#3a3a38" stroke-width="10" stroke-linecap="round"/>
  <g stroke="#8b8a84" stroke-width="4" stroke-linecap="round">
    ${[124, 138, 152, 166, 190, 204, 218, 232, 246, 270, 284]
      .map((y, line) => `<path d="M128 ${y}h${line % 4 === 3 ? 84 : 144}"/>`)
      .join('')}
  </g>`;

/**
 * The second argument colours the rows of keys; here it is a fixed pale grey.
 */
export const notebook: Drawing = look => drawNotebook(look, '#dfe2e8');

/**
 * The remainder picks the key colour, so variant 6 gives place 2, '#a58bff'. Variants must be
 * whole numbers from 0 up, since another index would put the word undefined into the stroke.
 */
export const gamingNotebook: Drawing = look =>
  drawNotebook(look, ['#ff5d73', '#54e0a6', '#a58bff', '#4fc3f7'][look.variant % 4]!);

/** A notebook that is also written on. */
export const convertible: Drawing = look => `
  ${drawNotebook(look, '#dfe2e8')}
  <path d="M318 128l48 132" stroke="#3b4049" stroke-width="9" stroke-linecap="round"/>
  <path d="M318 128l-4-11" stroke="#aeb3bc" stroke-width="5" stroke-linecap="round"/>`;

/**
 * The stand is painted before the panel, which hides its top from y = 258 to 270. The panel leaves
 * 8 units beside the screen and 14 below it, and the small stroke at y = 263 sits in that lower
 * strip.
 */
export const monitor: Drawing = ({ variant }) => `
  ${shadow(200, 342, 220)}
  <path d="M180 258h40l6 70h-52z" fill="url(#steel)"/>
  <path d="M122 340q0-14 30-14h96q30 0 30 14z" fill="#8d929d"/>
  <rect x="36" y="66" width="328" height="204" rx="9" fill="#14171d"/>
  ${screen(variant, 44, 74, 312, 182, { rim: 4, corner: 3 })}
  <path d="M190 263h20" stroke="#6b7280" stroke-width="3" stroke-linecap="round"/>`;

/**
 * The body continues below the screen, from y = 228 to 270, as a chin in the product's colour. The
 * icons end at y = 226, just inside the screen, and have to follow it to be seen. Keyboard and
 * mouse come last, in front of the foot.
 */
export const allInOne: Drawing = ({ body, dark, variant }) => `
  ${shadow(200, 350, 320)}
  <path d="M176 262h48l10 62h-68z" fill="${dark}"/>
  <path d="M136 328q0-10 22-10h84q22 0 22 10z" fill="${body}"/>
  <rect x="50" y="48" width="300" height="222" rx="12" fill="${body}"/>
  ${screen(variant, 58, 56, 284, 172, { rim: 6, corner: 5 })}
  ${drawIcons(140, 206)}
  <path d="M78 336h216l10 16H68z" fill="#e3e5ea"/>
  <path d="M86 341h200M82 347h208" stroke="#b6bbc5" stroke-width="2.500" stroke-dasharray="9 3"/>
  <ellipse cx="332" cy="344" rx="15" ry="9" fill="#e3e5ea"/>`;

/**
 * Odd variants stand on two splayed legs, even ones on a central foot. Both start above y = 286,
 * the panel's lower edge, and are painted before it, so the panel covers the joints.
 */
export const tv: Drawing = ({ variant }) => `
  ${shadow(200, 322, 330)}
  ${
    variant % 2
      ? `<path d="M92 282l-26 36M308 282l26 36" stroke="#3a3f4a" stroke-width="8" stroke-linecap="round"/>
        <path d="M92 282l18 36M308 282l-18 36" stroke="#2a2e37" stroke-width="8" stroke-linecap="round"/>`
      : `<path d="M176 280h48v30h-48z" fill="#3a3f4a"/>
        <path d="M112 320q0-12 20-12h136q20 0 20 12z" fill="url(#steel)"/>`
  }
  <rect x="16" y="72" width="368" height="214" rx="5" fill="#14171d"/>
  ${screen(variant, 20, 76, 360, 202, { rim: 3, corner: 2 })}
  <path d="M190 282h20" stroke="#8d929d" stroke-width="2.500" stroke-linecap="round"/>`;

/**
 * The rings share one centre and are listed from the largest to the smallest, as elsewhere in
 * these drawings. The outermost reaches left to x = 200, clear of the vent lines, which end near
 * 169.
 */
export const projector: Drawing = ({ body, dark, light }) => `
  ${shadow(200, 312, 310)}
  <path d="M92 300h26v10H92zM282 300h26v10h-26z" fill="#3a3f4a"/>
  <rect x="52" y="158" width="296" height="146" rx="26" fill="${dark}"/>
  <rect x="54" y="158" width="292" height="138" rx="24" fill="${body}"/>
  <path d="M70 172h260" stroke="${light}" stroke-width="5" stroke-linecap="round"/>
  ${rings(256, 228, [56, dark], [48, '#191d25'], [36, 'url(#glass)'], [20, '#2d4a73'], [8, '#8db7e8'])}
  <g stroke="${dark}" stroke-width="6" stroke-linecap="round">
    <path d="M84 206h82M84 222h82M84 238h82M84 254h82"/>
  </g>`;

/**
 * Odd variants have a rectangular case, even ones a round case. Both centre on 200, 199, so the
 * same dial fits either; move one and the dial must follow. The crown precedes the case, which
 * hides its inner end. The two coloured arcs start at the top of their grey circles and run
 * clockwise: the outer covers about four fifths, the inner ends at 200, 250, exactly half. Strokes
 * of length .1 with round caps appear as dots, here the holes of the strap.
 */
export const watch: Drawing = ({ body, dark, variant }) => `
  ${shadow(200, 372, 130)}
  <path d="M158 118l10-82q2-12 14-12h36q12 0 14 12l10 82z" fill="${body}"/>
  <path d="M158 280l10 76q2 12 14 12h36q12 0 14-12l10-76z" fill="${body}"/>
  <path d="M200 332v.1M200 346v.1M200 318v.1" stroke="${dark}" stroke-width="7" stroke-linecap="round"/>
  ${
    variant % 2
      ? `<rect x="282" y="176" width="14" height="30" rx="5" fill="#8d929d"/>
        <rect x="112" y="104" width="176" height="190" rx="48" fill="url(#steel)"/>
        <rect x="121" y="113" width="158" height="172" rx="40" fill="#14171d"/>`
      : `<rect x="288" y="186" width="16" height="26" rx="5" fill="#8d929d"/>
        ${rings(200, 199, [98, 'url(#steel)'], [88, '#14171d'])}`
  }
  <g fill="none" stroke-width="10" stroke-linecap="round">
    <circle cx="200" cy="199" r="66" stroke="#2b303b"/>
    <path d="M200 133a66 66 0 1 1-62 44" stroke="#ff6b6b"/>
    <circle cx="200" cy="199" r="51" stroke="#2b303b"/>
    <path d="M200 148a51 51 0 0 1 0 102" stroke="#5fd39a"/>
  </g>
  <path d="M182 192h36" stroke="#fff" stroke-width="12" stroke-linecap="round"/>
  <path d="M188 212h24" stroke="#9aa3b2" stroke-width="6" stroke-linecap="round"/>`;

/**
 * The progress bar is two strokes from the same start: a grey track of 36 units and a green part
 * of 22 over it, about 61 percent. Reversing them would hide the green.
 */
export const band: Drawing = ({ body, dark }) => `
  ${shadow(200, 372, 110)}
  <rect x="160" y="28" width="80" height="342" rx="34" fill="${dark}"/>
  <rect x="163" y="28" width="74" height="336" rx="32" fill="${body}"/>
  <path d="M200 306v.1M200 322v.1M200 338v.1" stroke="${dark}" stroke-width="8" stroke-linecap="round"/>
  <rect x="156" y="100" width="88" height="184" rx="38" fill="#14171d"/>
  <path d="M180 144h40M186 166h28" stroke="#fff" stroke-width="12" stroke-linecap="round"/>
  <path d="M176 206h12l7-15 10 30 7-15h12" fill="none" stroke="#ff6b6b" stroke-width="5"
    stroke-linecap="round" stroke-linejoin="round"/>
  <path d="M182 246h36" stroke="#2b303b" stroke-width="7" stroke-linecap="round"/>
  <path d="M182 246h22" stroke="#5fd39a" stroke-width="7" stroke-linecap="round"/>`;

/** The lens of a small camera. */
function lens(x: number, y: number, radius: number) {
  // One number serves as both the size of the glint and its offset up and to the left. For
  // lens(116, 74, 14) it is 3.5, so the glint sits at 112.5, 70.5.
  const highlight = radius / 4;
  return `
    ${rings(x, y, [radius, '#14171d'], [radius * 0.7, '#2a3342'], [radius * 0.4, '#0d0f14'])}
    <circle cx="${x - highlight}" cy="${y - highlight}" r="${highlight}" fill="#9fb9dd" opacity=".8"/>`;
}

/**
 * Takes the top left corner of the first icon. The row is 3 * 27 + 20 = 101 units wide, and
 * callers draw it after the screen it lies on.
 */
function drawIcons(x: number, y: number) {
  return ['#ffffff', '#ffcf5c', '#5fd39a', '#ff7b7b']
    .map((color, index) => {
      // A step of 27 is an icon of 20 and a gap of 7.
      const left = x + index * 27;
      return `<rect x="${left}" y="${y}" width="20" height="20" rx="6" fill="${color}" opacity=".92"/>`;
    })
    .join('');
}

/**
 * Lays out twelve keys in three columns and four rows from the given top left corner. The cordless
 * phone's viewBox depends on the size of this block, 100 by 97 units.
 */
function drawKeys(x: number, y: number) {
  return Array.from({ length: 12 }, (_key, index) => {
    // Remainder gives the column, whole quotient the row. From 150, 244, index 7 is column 1 and
    // row 2, which puts the key at 185, 296.
    const left = x + (index % 3) * 35;
    const top = y + Math.floor(index / 3) * 26;
    return `<rect x="${left}" y="${top}" width="30" height="19" rx="8" fill="#e9ebef"/>`;
  }).join('');
}

/**
 * Shared by the three kinds of notebook, which differ in the colour of the keys and in what they
 * add on top. The lid reaches down to y = 252 and the base starts at 248, so the base must come
 * later to cover the hinge. Keys are dashed strokes, 14 units on and 3.5 off; the rows grow from
 * 230 to 256 units to follow the slant of the keyboard.
 */
function drawNotebook({ body, dark, light, variant }: Look, keys: string) {
  return `
    ${shadow(200, 322, 380)}
    <rect x="72" y="76" width="256" height="176" rx="11" fill="${dark}"/>
    ${screen(variant, 79, 83, 242, 158, { rim: 7, corner: 5 })}
    <path d="M72 248h256l42 62H30z" fill="${body}"/>
    <path d="M30 310h340v3q0 9-12 9H42q-12 0-12-9z" fill="${dark}"/>
    <path d="M84 254h232l22 32H62z" fill="#23272f"/>
    <g stroke="${keys}" stroke-width="5.500" stroke-dasharray="14 3.500" opacity=".9">
      <path d="M86 260h230M80 269h242M73 279h256"/>
    </g>
    <path d="M160 291h80l6 15h-92z" fill="${light}" opacity=".8"/>`;
}
