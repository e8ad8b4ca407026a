/*
 * Draws devices for cleaning, climate and getting about as SVG markup. The functions do not call
 * each other and do not read variant; only the colours of the look change a picture. Parts that
 * repeat, such as blades, ribs and slats, come from short lists of angles or positions that are
 * mapped to elements and joined without a separator.
 */
import { type Drawing, rings, shadow } from '../drawing.ts';

/**
 * The tube is painted twice along the same path, steel first and then a dark tint at .3, so both
 * have to move together. The motor housing comes after it and hides its upper end. The light
 * container shares the lower edge of the housing at y 154.
 */
export const stickVacuum: Drawing = ({ body, dark, light }) => `
  ${shadow(200, 372, 250)}
  <path d="M222 126l-40 214" stroke="url(#steel)" stroke-width="15" stroke-linecap="round"/>
  <path d="M222 126l-40 214" stroke="${dark}" stroke-width="15" stroke-linecap="round" opacity=".3"/>
  <path d="M92 340h156q14 0 14 14v16H80v-16q0-14 12-14z" fill="${body}"/>
  <path d="M84 366h174" stroke="#23272f" stroke-width="7"/>
  <path d="M160 322h48l12 20h-72z" fill="#23272f"/>
  <path d="M218 34q64-26 84 34t-34 70" fill="none" stroke="#23272f" stroke-width="17" stroke-linecap="round"/>
  <path d="M198 48q4-20 24-20h20q18 0 16 20l-14 92q-2 14-18 14h-26q-16 0-14-14z" fill="${body}"/>
  <path d="M188 104q24 10 60 2l-6 34q-2 14-18 14h-26q-16 0-14-14z" fill="${light}" opacity=".75"/>
  ${rings(228, 68, [18, '#23272f'], [11, '#8d929d'])}`;

/**
 * The hose starts at 250,236, inside the outline of the case, and is painted first so that it
 * seems to come out from behind it. The wheels go last, over the lower edge.
 */
export const canisterVacuum: Drawing = ({ body, dark, light }) => `
  ${shadow(236, 348, 280)}
  <path d="M250 236q10-152-76-150-54 2-72 70" fill="none" stroke="#3a3f4a" stroke-width="17"
    stroke-linecap="round" stroke-dasharray="5 3"/>
  <path d="M106 140L66 320" stroke="url(#steel)" stroke-width="13" stroke-linecap="round"/>
  <path d="M24 322h88q10 0 10 10v14H18v-14q0-10 6-10z" fill="#23272f"/>
  <path d="M146 290q0-84 108-84t116 84q0 42-40 42H184q-38 0-38-42z" fill="${dark}"/>
  <path d="M148 288q0-80 106-80t114 80q0 38-38 38H184q-36 0-36-38z" fill="${body}"/>
  <path d="M180 256q20-34 72-34" fill="none" stroke="${light}" stroke-width="8" stroke-linecap="round"/>
  <path d="M222 214q34-34 72 4" fill="none" stroke="#23272f" stroke-width="13" stroke-linecap="round"/>
  ${rings(322, 296, [46, '#23272f'], [32, dark], [14, '#8d929d'])}
  ${rings(190, 326, [19, '#23272f'], [8, '#8d929d'])}`;

/**
 * The dark ellipse and the side wall below it both span 34 to 366, so they join into one disc. The
 * coloured ellipse is 4 smaller and 4 higher: the tops meet at y 138, and a dark rim of 8 remains
 * at the front. The turret works the same way, with wall and lid both from 158 to 242.
 */
export const robotVacuum: Drawing = ({ body, dark, light }) => `
  ${shadow(200, 316, 360)}
  <path d="M34 218v38q24 62 166 62t166-62v-38z" fill="#23272f"/>
  <ellipse cx="200" cy="214" rx="166" ry="76" fill="${dark}"/>
  <ellipse cx="200" cy="210" rx="162" ry="72" fill="${body}"/>
  <ellipse cx="200" cy="210" rx="126" ry="54" fill="none" stroke="${light}" stroke-width="4"/>
  <path d="M158 172v20q42 22 84 0v-20z" fill="#23272f"/>
  <ellipse cx="200" cy="172" rx="42" ry="17" fill="#4b505b"/>
  <path d="M180 246h40" stroke="#5fd39a" stroke-width="9" stroke-linecap="round"/>
  <path d="M100 288h200" stroke="#4b505b" stroke-width="10" stroke-linecap="round"/>
  <path d="M52 284l-26 26M348 284l26 26" stroke="#f2c14e" stroke-width="5" stroke-linecap="round"/>`;

/**
 * The handle is one path stroked twice, 34 wide in the dark colour and then 27 wide, which leaves
 * a border of 3.5 on either side. An edit to one path has to be made to the other.
 */
export const iron: Drawing = ({ body, dark, light }) => `
  ${shadow(204, 318, 360)}
  <path d="M318 150q52-12 50-84" fill="none" stroke="#3a3f4a" stroke-width="9" stroke-linecap="round"/>
  <path d="M28 300q64-92 178-110h124q22 0 26 24l10 86z" fill="${dark}"/>
  <path d="M42 292q62-82 166-98h120q18 0 22 20l8 78z" fill="${body}"/>
  <path d="M24 296h344v10q0 8-8 8H32q-12 0-8-18z" fill="url(#steel)"/>
  <path d="M164 206q10-86 92-86h54q30 0 28 34l-4 44" fill="none" stroke="${dark}" stroke-width="34" stroke-linecap="round"/>
  <path d="M164 206q10-86 92-86h54q30 0 28 34l-4 44" fill="none" stroke="#2d3037" stroke-width="27" stroke-linecap="round"/>
  ${rings(256, 246, [25, light], [17, dark])}
  <path d="M256 232v10" stroke="#fff" stroke-width="5" stroke-linecap="round"/>
  <path d="M108 262q40-32 84-40" fill="none" stroke="#bfe6f2" stroke-width="11" stroke-linecap="round"/>`;

/**
 * Five blades stand 72 degrees apart around the hub at 200,158. Each spoke line crosses the whole
 * guard, from y 32 to 284, so eight angles in steps of 22.5 give sixteen spokes, and 180 would
 * only repeat the first. The guard follows the blades to lie in front of them, and the hub covers
 * the point where everything meets.
 */
export const fan: Drawing = ({ body, dark, light }) => `
  ${shadow(200, 376, 220)}
  <path d="M190 240h20v116h-20z" fill="${dark}"/>
  <path d="M112 372q0-20 50-20h76q50 0 50 20z" fill="${body}"/>
  ${rings(200, 158, [134, dark], [127, '#fbfbfd'])}
  ${[0, 72, 144, 216, 288]
    .map(
      angle => `
        <path d="M200 158q-6-66 34-104 40 32 22 74-18 30-56 30z" fill="${body}" opacity=".88"
          transform="rotate(${angle} 200 158)"/>`,
    )
    .join('')}
  <g fill="none" stroke="${dark}" stroke-width="2" opacity=".55">
    <circle cx="200" cy="158" r="104"/><circle cx="200" cy="158" r="78"/><circle cx="200" cy="158" r="54"/>
    ${[0, 22.5, 45, 67.5, 90, 112.5, 135, 157.5]
      .map(angle => `<path d="M200 32v252" transform="rotate(${angle} 200 158)"/>`)
      .join('')}
  </g>
  ${rings(200, 158, [28, dark], [22, light])}`;

/**
 * The only picture in this group without a shadow. The streams of air mirror each other around x
 * 200: those at 104 and 168 bend left first, those at 232 and 296 right.
 */
export const airConditioner: Drawing = ({ body, dark }) => `
  <rect x="20" y="92" width="360" height="126" rx="22" fill="${dark}"/>
  <rect x="20" y="90" width="360" height="122" rx="21" fill="${body}"/>
  <path d="M34 178h332" stroke="${dark}" stroke-width="2" opacity=".6"/>
  <path d="M52 192h296l-12 18H64z" fill="#3a3f4a"/>
  <path d="M300 140h20M328 140h14" stroke="#4fc3f7" stroke-width="10" stroke-linecap="round"/>
  <g fill="none" stroke="#9fd3ec" stroke-width="9" stroke-linecap="round" opacity=".85">
    <path d="M104 240q-20 34 0 62t-6 48M168 240q-16 34 2 62t-4 48M232 240q16 34-2 62t4 48M296 240q20 34 0 62t6 48"/>
  </g>`;

/**
 * The castors are painted before the case, so only the part below its edge at y 364 shows, down to
 * 373.
 */
export const portableAirConditioner: Drawing = ({ body, dark, light }) => `
  ${shadow(200, 374, 250)}
  ${rings(134, 364, [9, '#23272f'])}${rings(266, 364, [9, '#23272f'])}
  <rect x="106" y="40" width="188" height="324" rx="34" fill="${dark}"/>
  <rect x="108" y="40" width="184" height="318" rx="33" fill="${body}"/>
  <path d="M128 84h144v54H128z" fill="#3a3f4a"/>
  <path d="M132 98h136M132 111h136M132 124h136" stroke="#8d929d" stroke-width="5"/>
  <rect x="166" y="156" width="68" height="30" rx="8" fill="#14171d"/>
  <path d="M180 171h16M206 171h16" stroke="#4fc3f7" stroke-width="11"/>
  <g stroke="${dark}" stroke-width="5" stroke-linecap="round" opacity=".6">
    ${[226, 242, 258, 274, 290, 306, 322].map(y => `<path d="M140 ${y}h120"/>`).join('')}
  </g>
  <path d="M124 70v238" stroke="${light}" stroke-width="5" stroke-linecap="round"/>`;

/**
 * The lid ellipse is centred on the flat top edge of the case at y 74 and makes it look round. The
 * rows of holes are sagging curves with dashes of .1 and round caps, which turn into dots.
 */
export const purifier: Drawing = ({ body, dark, light }) => `
  ${shadow(200, 370, 230)}
  <path d="M110 74v262q0 32 90 32t90-32V74z" fill="${dark}"/>
  <path d="M112 74v258q0 32 88 32t88-32V74z" fill="${body}"/>
  <ellipse cx="200" cy="74" rx="89" ry="28" fill="${light}"/>
  <ellipse cx="200" cy="74" rx="64" ry="18" fill="#3a3f4a"/>
  <ellipse cx="200" cy="74" rx="36" ry="9" fill="#8d929d"/>
  <path d="M166 146q34 12 68 0v26q-34 12-68 0z" fill="#14171d"/>
  <path d="M184 164h32" stroke="#5fd39a" stroke-width="8"/>
  <g fill="none" stroke="${dark}" stroke-width="6" stroke-dasharray=".1 13" stroke-linecap="round">
    ${[214, 230, 246, 262, 278, 294, 310].map(y => `<path d="M130 ${y}q70 24 142 0"/>`).join('')}
  </g>`;

/**
 * Ribs are 42 wide and 44 apart, so a gap of 2 stays open between them. The coloured part is 4
 * narrower and shorter, which leaves a dark edge at the right and below. The control panel starts
 * at 318 and overlaps the last rib, which ends at 324, so it has to follow the ribs.
 */
export const heater: Drawing = ({ body, dark }) => `
  ${shadow(200, 348, 340)}
  <path d="M84 330l-22 16M96 330l22 16M316 330l22 16M304 330l-22 16" stroke="#23272f" stroke-width="11" stroke-linecap="round"/>
  ${[62, 106, 150, 194, 238, 282]
    .map(
      x => `
        <rect x="${x}" y="82" width="42" height="250" rx="19" fill="${dark}"/>
        <rect x="${x}" y="82" width="38" height="246" rx="18" fill="${body}"/>`,
    )
    .join('')}
  <rect x="318" y="96" width="38" height="222" rx="9" fill="#2d3037"/>
  ${rings(337, 146, [13, '#e9ebef'])}${rings(337, 192, [13, '#ee8a3f'])}
  <path d="M330 262h14" stroke="#ff7b7b" stroke-width="8" stroke-linecap="round"/>`;

/**
 * The stem is stroked 19 wide and then 13 wide along one path, for an edge of 3 on each side. The
 * wheels come last and cover the ends of the mudguards. With a radius of 37 around y 324 they
 * reach 361, just above the shadow at 364.
 */
export const scooter: Drawing = ({ body, dark, light }) => `
  ${shadow(200, 364, 370)}
  <path d="M300 62l26 236" stroke="${dark}" stroke-width="19" stroke-linecap="round"/>
  <path d="M300 62l26 236" stroke="${body}" stroke-width="13" stroke-linecap="round"/>
  <path d="M256 70q42-22 78-4" fill="none" stroke="#23272f" stroke-width="13" stroke-linecap="round"/>
  <path d="M292 48h22v16h-22z" fill="#14171d"/>
  <path d="M306 108h18" stroke="#ffe9a8" stroke-width="13" stroke-linecap="round"/>
  <path d="M74 318h214l40-46" fill="none" stroke="${dark}" stroke-width="25" stroke-linejoin="round" stroke-linecap="round"/>
  <path d="M88 312h186" stroke="#2d3037" stroke-width="10" stroke-linecap="round"/>
  <path d="M98 326h172" stroke="${light}" stroke-width="4" stroke-linecap="round"/>
  <path d="M36 306q6-40 48-32M300 306q6-44 56-30" fill="none" stroke="${dark}" stroke-width="9" stroke-linecap="round"/>
  ${rings(70, 324, [37, '#14171d'], [24, '#8d929d'], [9, '#23272f'])}
  ${rings(334, 324, [37, '#14171d'], [24, '#8d929d'], [9, '#23272f'])}`;
