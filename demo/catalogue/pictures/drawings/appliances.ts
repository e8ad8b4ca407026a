/*
 * Builds pictures of large household appliances as strings of SVG markup. Each exported function
 * takes a look and returns sibling elements without an enclosing svg, so whoever uses the string
 * has to supply that, together with the definitions that url(#steel) and url(#glass) refer to. SVG
 * paints in document order, so the shadow comes first, the case next and the details last. The two
 * laundry machines share one front, while fridge, hob and microwave also read variant to choose a
 * model or a colour.
 */
import { type Drawing, type Look, rings, shadow } from '../drawing.ts';

/**
 * The water follows the shared front so that it lies over the drum, and its opacity lets the drum
 * show through. Each t mirrors the curve before it, so three steps of 42 make a wave from x 138 to
 * 264.
 */
export const washingMachine: Drawing = look => `
  ${drawFrontLoader(look)}
  <path d="M138 250q20-16 42 0t42 0 42 0v18a64 64 0 0 1-126 2z" fill="#8fd0ee" opacity=".85"/>
  <path d="M160 292q26 20 78-4" fill="none" stroke="#fff" stroke-width="6" stroke-linecap="round" opacity=".7"/>`;

/**
 * The look is handed on whole. The four curves of the laundry add up to zero (50+54-54-50 across,
 * -44+40+46-42 down), so the outline ends where it began, at 150,272.
 */
export const dryer: Drawing = look => `
  ${drawFrontLoader(look)}
  <path d="M150 272q10-40 50-44t54 40q-10 46-54 46t-50-42z" fill="#f2a7a0"/>
  <path d="M164 262q30 22 76-4M176 292q26 10 50-6" fill="none" stroke="#fff" stroke-width="6"
    stroke-linecap="round" opacity=".8"/>`;

/**
 * Holds what both laundry machines have in common. It leaves the drum empty, and callers append
 * their contents after it, since anything placed before would be covered.
 */
function drawFrontLoader({ body, dark, light }: Look) {
  // The dark case is 260 by 324 and the coloured one 256 by 320, inset by 2, which leaves an edge
  // of 2 at the sides and 4 at the bottom. The door handle at x 292 is 9 wide, so it covers 287.5
  // to 296.5 and stays between the door rings of radius 84 and 100, which end at 284 and 300.
  return `
    ${shadow(200, 366, 300)}
    <path d="M92 354h30v10H92zM278 354h30v10h-30z" fill="#23272f"/>
    <rect x="70" y="34" width="260" height="324" rx="12" fill="${dark}"/>
    <rect x="72" y="34" width="256" height="320" rx="11" fill="${body}"/>
    <path d="M72 100h256" stroke="${dark}" stroke-width="2" opacity=".5"/>
    <rect x="88" y="52" width="74" height="32" rx="5" fill="${light}" stroke="${dark}" stroke-opacity=".4"/>
    ${rings(200, 68, [20, '#8d929d'], [16, '#e9ebef'])}
    <path d="M200 56v8" stroke="#3a3f4a" stroke-width="4" stroke-linecap="round"/>
    <rect x="238" y="54" width="74" height="28" rx="5" fill="#14171d"/>
    <path d="M250 68h14M272 68h26" stroke="#8fe3ff" stroke-width="8"/>
    ${rings(200, 228, [104, '#8d929d'], [100, 'url(#steel)'], [84, '#3a3f4a'], [76, '#5b6473'])}
    <path d="M292 206v44" stroke="#3a3f4a" stroke-width="9" stroke-linecap="round"/>`;
}

/**
 * A line of length .1 with round caps shows as a dot as wide as its stroke, which is how the four
 * buttons are made. The dark line at y 133 runs along the lower edge of the handle, whose stroke
 * of 15 around y 126 ends at 133.5.
 */
export const dishwasher: Drawing = ({ body, dark, light }) => `
  ${shadow(200, 366, 300)}
  <path d="M84 350h232v14H84z" fill="#23272f"/>
  <rect x="70" y="34" width="260" height="318" rx="10" fill="${dark}"/>
  <rect x="72" y="34" width="256" height="314" rx="9" fill="${body}"/>
  <path d="M72 96h256" stroke="${dark}" stroke-width="3"/>
  <rect x="152" y="50" width="96" height="30" rx="5" fill="#14171d"/>
  <path d="M166 65h18M194 65h40" stroke="#8fe3ff" stroke-width="8"/>
  <path d="M96 65v.1M118 65v.1M282 65v.1M304 65v.1" stroke="#8d929d" stroke-width="13" stroke-linecap="round"/>
  <path d="M112 126h176" stroke="url(#steel)" stroke-width="15" stroke-linecap="round"/>
  <path d="M112 133h176" stroke="${dark}" stroke-width="3" stroke-linecap="round"/>
  <g fill="none" stroke="${light}" stroke-width="8" opacity=".9">
    <circle cx="200" cy="240" r="50"/><circle cx="200" cy="240" r="30"/>
  </g>`;

/**
 * An odd variant gives two doors side by side above a drawer, an even one, 0 included, two doors
 * on top of each other. The gaps are not drawn: the dark case shows between the panels, as from
 * 85+113=198 to 202. The handles of the wide model are painted twice, steel first and then a faint
 * dark tint, so both paths have to change together.
 */
export const fridge: Drawing = ({ body, dark, variant }) =>
  variant % 2
    ? `
      ${shadow(200, 378, 250)}
      <path d="M102 366h30v10h-30zM268 366h30v10h-30z" fill="#23272f"/>
      <rect x="84" y="22" width="232" height="348" rx="10" fill="${dark}"/>
      <rect x="85" y="22" width="113" height="230" rx="7" fill="${body}"/>
      <rect x="202" y="22" width="113" height="230" rx="7" fill="${body}"/>
      <rect x="85" y="256" width="230" height="110" rx="7" fill="${body}"/>
      <path d="M184 74v130M216 74v130M146 274h108" stroke="url(#steel)" stroke-width="9" stroke-linecap="round"/>
      <path d="M184 74v130M216 74v130M146 274h108" stroke="#3a3f4a" stroke-width="9" stroke-linecap="round" opacity=".25"/>
      <rect x="106" y="84" width="54" height="82" rx="7" fill="#14171d"/>
      <path d="M122 104h22" stroke="#8fe3ff" stroke-width="7"/>
      <path d="M126 142h14v18h-14z" fill="#bfe6f2"/>`
    : `
      ${shadow(200, 378, 200)}
      <path d="M128 366h26v10h-26zM246 366h26v10h-26z" fill="#23272f"/>
      <rect x="114" y="20" width="172" height="350" rx="12" fill="${dark}"/>
      <rect x="115" y="20" width="170" height="206" rx="10" fill="${body}"/>
      <rect x="115" y="230" width="170" height="136" rx="10" fill="${body}"/>
      <path d="M132 120v84M132 250v60" stroke="#3a3f4a" stroke-width="10" stroke-linecap="round" opacity=".75"/>
      <rect x="180" y="38" width="40" height="13" rx="4" fill="#14171d"/>
      <path d="M188 44h24" stroke="#8fe3ff" stroke-width="4"/>`;

/** Small, round and coloured, as kitchens had them in the fifties. */
export const retroFridge: Drawing = ({ body, dark }) => `
  ${shadow(200, 376, 220)}
  <path d="M128 358h22v16h-22zM250 358h22v16h-22z" fill="url(#steel)"/>
  <rect x="104" y="24" width="192" height="340" rx="44" fill="${dark}"/>
  <rect x="106" y="24" width="188" height="336" rx="42" fill="${body}"/>
  <path d="M106 126h188" stroke="${dark}" stroke-width="4"/>
  <path d="M128 84v24M128 146v62" stroke="url(#steel)" stroke-width="14" stroke-linecap="round"/>
  <path d="M128 84v24M128 146v62" stroke="#8d929d" stroke-width="4" stroke-linecap="round"/>
  <path d="M174 86h78" stroke="#fff" stroke-width="9" stroke-linecap="round" opacity=".95"/>
  <path d="M274 66v32M274 152v130" stroke="#fff" stroke-width="7" stroke-linecap="round" opacity=".3"/>`;

/**
 * The lid is painted after the chest and overlaps it from y 130, so the upper edge of the chest
 * stays hidden, and the grip then covers the seam. The three strokes of the snowflake all have
 * their middle at 200,238.
 */
export const freezer: Drawing = ({ body, dark }) => `
  ${shadow(200, 352, 360)}
  <path d="M62 338h32v12H62zM306 338h32v12h-32z" fill="#23272f"/>
  <rect x="40" y="130" width="320" height="212" rx="10" fill="${dark}"/>
  <rect x="42" y="130" width="316" height="208" rx="9" fill="${body}"/>
  <rect x="34" y="96" width="332" height="46" rx="14" fill="${dark}"/>
  <rect x="34" y="94" width="332" height="42" rx="13" fill="${body}"/>
  <rect x="164" y="126" width="72" height="20" rx="8" fill="#8d929d"/>
  <g stroke="#8fc6e6" stroke-width="7" stroke-linecap="round">
    <path d="M200 196v84M163 217l74 42M237 217l-74 42"/>
  </g>
  <rect x="292" y="296" width="46" height="20" rx="4" fill="#14171d"/>
  <path d="M300 306h30" stroke="#8fe3ff" stroke-width="6"/>`;

/**
 * Each number in the outer list is the top of a shelf: bottles are centred 12 below it and the
 * board 29 below. A bottle of radius 13 thus ends at y+25, just above the board, which starts at
 * y+26. Adding bottle and shelf shifts the colours by one per row: 0,1,2,0,1 and then 1,2,0,1,2.
 * The remainder stays within the three colours, which is what the exclamation mark tells the
 * compiler. Both lists need join(''), or commas would end up in the markup. The glare comes after
 * the shelves to lie over them.
 */
export const wineCooler: Drawing = ({ dark, body }) => `
  ${shadow(200, 374, 220)}
  <rect x="104" y="26" width="192" height="344" rx="10" fill="${dark}"/>
  <rect x="106" y="26" width="188" height="340" rx="9" fill="${body}"/>
  <rect x="122" y="72" width="156" height="280" rx="5" fill="#2a1d22"/>
  <rect x="176" y="42" width="48" height="16" rx="4" fill="#14171d"/>
  <path d="M186 50h28" stroke="#8fe3ff" stroke-width="5"/>
  ${[104, 154, 204, 254, 304]
    .map(
      (y, shelf) => `
        ${[142, 172, 202, 232, 258]
          .map((x, bottle) =>
            rings(
              x,
              y + 12,
              [13, ['#6b2737', '#35563a', '#7c5a2a'][(bottle + shelf) % 3]!],
              [6, '#e6c27a'],
            ),
          )
          .join('')}
        <path d="M124 ${y + 29}h152" stroke="#b98a5a" stroke-width="6"/>`,
    )
    .join('')}
  <path d="M136 338L252 78M160 346l96-210" stroke="#fff" stroke-width="9" opacity=".1"/>
  <path d="M286 150v110" stroke="url(#steel)" stroke-width="8" stroke-linecap="round"/>`;

/**
 * The bread has its base at y 272 and so rests on the rack line at 274. It is painted after the
 * racks and hides the middle of the upper one at 246.
 */
export const oven: Drawing = ({ body, dark }) => `
  ${shadow(200, 350, 330)}
  <rect x="50" y="62" width="300" height="284" rx="10" fill="${dark}"/>
  <rect x="52" y="62" width="296" height="280" rx="9" fill="${body}"/>
  ${rings(94, 98, [20, '#8d929d'], [16, '#e9ebef'])}${rings(306, 98, [20, '#8d929d'], [16, '#e9ebef'])}
  <path d="M94 86v8M306 86v8" stroke="#3a3f4a" stroke-width="4" stroke-linecap="round"/>
  <rect x="146" y="82" width="108" height="32" rx="5" fill="#14171d"/>
  <path d="M164 98h26M200 98h34" stroke="#ffb74d" stroke-width="9"/>
  <path d="M52 132h296" stroke="${dark}" stroke-width="3"/>
  <path d="M76 156h248" stroke="url(#steel)" stroke-width="13" stroke-linecap="round"/>
  <rect x="76" y="180" width="248" height="142" rx="9" fill="#1a1410"/>
  <rect x="86" y="190" width="228" height="122" rx="5" fill="#6e3b1c"/>
  <path d="M86 274h228M86 246h228" stroke="#c8a07c" stroke-width="3"/>
  <path d="M140 272q0-44 60-44t60 44z" fill="#e8b06a"/>
  <path d="M170 240l8 12M200 234v14M230 240l-8 12" stroke="#b5763a" stroke-width="6" stroke-linecap="round"/>
  <path d="M104 306l70-112" stroke="#fff" stroke-width="14" opacity=".1"/>`;

/**
 * Variant is tested twice, for the cooking areas and for the controls, and both tests must agree:
 * odd gives ringed zones with a red bar, even gives burners with four knobs. The two position
 * lists hold the same x, y and size, so moving a place means editing both.
 */
export const hob: Drawing = ({ variant }) => `
  ${shadow(200, 316, 380)}
  <path d="M52 116h296l38 186H14z" fill="url(#glass)"/>
  <path d="M14 302h372v8H14z" fill="#8d929d"/>
  ${
    variant % 2
      ? [
          [130, 166, 40],
          [268, 166, 46],
          [116, 238, 54],
          [284, 238, 44],
        ]
          .map(drawZone)
          .join('')
      : [
          [130, 166, 40],
          [268, 166, 46],
          [116, 238, 54],
          [284, 238, 44],
        ]
          .map(drawBurner)
          .join('')
  }
  ${
    variant % 2
      ? '<path d="M160 286h80" stroke="#ff6b6b" stroke-width="7" stroke-dasharray="7 11" stroke-linecap="round"/>'
      : [150, 184, 218, 252].map(x => rings(x, 288, [11, '#c8ccd4'], [7, '#8d929d'])).join('')
  }`;

/**
 * Expects exactly x, y and size. The type number[] does not enforce that, and a shorter array
 * would put NaN or undefined into the markup without an error.
 */
function drawZone([x, y, size]: number[]) {
  // Circles are flattened to look as if seen at a slant: size 40 gives 40 by 16.8 outside and 24
  // by 10 inside. The inner one overrides only the group's stroke colour.
  return `
    <g fill="none" stroke="#c8ccd4" stroke-width="3">
      <ellipse cx="${x}" cy="${y}" rx="${size}" ry="${size! * 0.42}"/>
      <ellipse cx="${x}" cy="${y}" rx="${size! * 0.6}" ry="${size! * 0.25}" stroke="#ff6b6b"/>
    </g>`;
}

/**
 * Takes the same triple as drawZone, so either can be passed to map over the same positions.
 */
function drawBurner([x, y, size]: number[]) {
  // Half the length of the crossbar, which starts this far left of x and runs twice as far.
  const wide = size! * 0.9;
  // Flame, cap and grate are stacked in this order. For 130,166,40 the bar runs from x 94 to 166
  // at y 158, and the upright from y 148 to 180.
  return `
    <ellipse cx="${x}" cy="${y}" rx="${size! * 0.62}" ry="${size! * 0.28}" fill="#4fa3e3"/>
    <ellipse cx="${x}" cy="${y! - 2}" rx="${size! * 0.46}" ry="${size! * 0.2}" fill="#3a3f4a"/>
    <path d="M${x! - wide} ${y! - 8}h${wide * 2}M${x} ${y! - size! * 0.45}v${size! * 0.8}" stroke="#0c0e12"
      stroke-width="7" stroke-linecap="round"/>`;
}

/**
 * The panel from y 248 covers the lower edge of the canopy, which ends at 252. The light cones
 * come last and are half transparent, so they also tint the shadow below.
 */
export const hood: Drawing = ({ body, dark, light }) => `
  ${shadow(200, 366, 250)}
  <path d="M158 30h84v146h-84z" fill="${dark}"/>
  <path d="M160 30h80v146h-80z" fill="${body}"/>
  <path d="M160 176h80l110 76H50z" fill="${dark}"/>
  <path d="M162 176h76l106 74H56z" fill="${body}"/>
  <rect x="48" y="248" width="304" height="36" rx="4" fill="${light}" stroke="${dark}"/>
  <path d="M168 266v.1M188 266v.1M212 266v.1M232 266v.1" stroke="#3a3f4a" stroke-width="9" stroke-linecap="round"/>
  <path d="M94 286h48l24 76H70zM258 286h48l24 76h-96z" fill="#ffe9a8" opacity=".55"/>`;

/**
 * Variant only picks the colour of the mug, so 4 gives the second one (4 % 3 = 1). Mug and steam
 * follow the plate because they stand on it: the mug ends at y 242, within the plate's 236 to 256.
 */
export const microwave: Drawing = ({ body, dark, variant }) => `
  ${shadow(200, 316, 370)}
  <path d="M60 302h34v10H60zM306 302h34v10h-34z" fill="#23272f"/>
  <rect x="28" y="104" width="344" height="202" rx="14" fill="${dark}"/>
  <rect x="28" y="102" width="344" height="200" rx="13" fill="${body}"/>
  <rect x="46" y="122" width="216" height="160" rx="10" fill="#14171d"/>
  <rect x="64" y="140" width="180" height="124" rx="6" fill="#4b3a22"/>
  <ellipse cx="154" cy="246" rx="66" ry="10" fill="#bfe6f2" opacity=".6"/>
  <path d="M120 196h68l-8 46h-52z" fill="${['#f08fa8', '#8dc1e4', '#a9d9c4'][variant % 3]}"/>
  <path d="M138 186q-7-10 0-20M156 186q-7-10 0-20M174 186q-7-10 0-20" fill="none" stroke="#fff"
    stroke-width="4" stroke-linecap="round" opacity=".8"/>
  <rect x="282" y="124" width="70" height="28" rx="5" fill="#14171d"/>
  <path d="M294 138h14M316 138h22" stroke="#5fd39a" stroke-width="9"/>
  ${rings(317, 192, [26, '#8d929d'], [21, '#e9ebef'])}
  <path d="M317 176v10" stroke="#3a3f4a" stroke-width="5" stroke-linecap="round"/>
  <rect x="286" y="240" width="62" height="36" rx="6" fill="${dark}"/>`;
