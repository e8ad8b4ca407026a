/*
 * Draws accessories as SVG fragments for a square of 400 by 400. Later shapes cover earlier ones,
 * so each drawing begins with its shadow and ends with the details. Most lay a body over a
 * slightly larger dark shape, which shows as an edge at the sides and below. Paints such as
 * url(#steel) are only references: the picture around the fragment has to contain what
 * definePaints returns.
 */
import { type Drawing, rings, shadow } from '../drawing.ts';

/**
 * The dark shape reaches down to 372 and the body to 366, which leaves an edge of 6. Lines of
 * length .1 with round caps become dots as wide as their stroke, here the six small buttons.
 */
export const remote: Drawing = ({ body, dark, light }) => `
  ${shadow(200, 372, 130)}
  <rect x="150" y="24" width="100" height="348" rx="34" fill="${dark}"/>
  <rect x="152" y="24" width="96" height="342" rx="32" fill="${body}"/>
  <circle cx="178" cy="54" r="9" fill="#ff5d5d"/>
  ${rings(200, 122, [38, light], [29, dark], [17, light])}
  <g stroke="${light}" stroke-width="17" stroke-linecap="round">
    <path d="M174 188v34M226 188v34"/>
    <path d="M174 254v.1M200 254v.1M226 254v.1M174 282v.1M200 282v.1M226 282v.1"/>
  </g>
  <rect x="168" y="306" width="64" height="15" rx="7" fill="#c63a42"/>
  <rect x="168" y="328" width="64" height="15" rx="7" fill="#2f86ab"/>`;

/**
 * The four dots stand 22 apart, three of them green and the last one dark, like a charge level of
 * three quarters.
 */
export const powerBank: Drawing = ({ body, dark, light }) => `
  ${shadow(200, 346, 220)}
  <rect x="112" y="52" width="176" height="294" rx="28" fill="${dark}"/>
  <rect x="114" y="52" width="172" height="288" rx="26" fill="${body}"/>
  <rect x="152" y="66" width="30" height="13" rx="4" fill="#14171d"/>
  <rect x="206" y="67" width="42" height="11" rx="5" fill="#14171d"/>
  <path d="M212 142l-42 62h28l-12 48 44-64h-28z" fill="${light}"/>
  <path d="M166 306v.1M188 306v.1M210 306v.1" stroke="#5fd39a" stroke-width="10" stroke-linecap="round"/>
  <path d="M232 306v.1" stroke="${dark}" stroke-width="10" stroke-linecap="round"/>`;

/**
 * The cable comes before the body and the plug, which hide its two ends. The pins reach down to
 * 108 while the body begins at 96, so no gap shows between them.
 */
export const charger: Drawing = ({ body, dark, light }) => `
  ${shadow(190, 332, 290)}
  <path d="M206 200q96-4 96 62t-96 58" fill="none" stroke="${dark}" stroke-width="11" stroke-linecap="round"/>
  <path d="M128 62v46M176 62v46" stroke="url(#steel)" stroke-width="15" stroke-linecap="round"/>
  <rect x="82" y="96" width="140" height="168" rx="28" fill="${dark}"/>
  <rect x="82" y="96" width="138" height="162" rx="27" fill="${body}"/>
  <rect x="122" y="210" width="58" height="18" rx="9" fill="#14171d"/>
  <path d="M158 120l-24 38h17l-8 30 28-40h-18z" fill="${light}"/>
  <rect x="148" y="306" width="66" height="28" rx="10" fill="${body}"/>
  <rect x="122" y="312" width="28" height="16" rx="5" fill="#8d929d"/>`;

/**
 * An odd variant gets three waves, an even one a ring with a short line below it, so covers of the
 * same colour can still differ.
 */
export const cover: Drawing = ({ body, dark, light, variant }) => `
  ${shadow(200, 364, 210)}
  <rect x="116" y="36" width="168" height="326" rx="32" fill="${dark}"/>
  <rect x="119" y="38" width="162" height="320" rx="30" fill="${body}"/>
  <rect x="132" y="52" width="66" height="72" rx="20" fill="#14171d"/>
  ${rings(150, 72, [11, '#3a4456'])}${rings(180, 88, [11, '#3a4456'])}${rings(150, 104, [11, '#3a4456'])}
  ${
    variant % 2
      ? `<path d="M119 250q80-60 162 0M119 280q80-60 162 0M119 310q80-60 162 0" fill="none"
          stroke="${light}" stroke-width="9" opacity=".7"/>`
      : `<circle cx="200" cy="232" r="44" fill="none" stroke="${light}" stroke-width="8"/>
        <path d="M200 292v30" stroke="${light}" stroke-width="8" stroke-linecap="round"/>`
  }`;

/**
 * The inks are the same for every colour of the product; only the caps take the look's dark shade.
 * Each cartridge is 68 wide and they start 80 apart, at 46, 126, 206 and 286, so the last ends at
 * 354 and leaves 46 free on both sides.
 */
export const cartridge: Drawing = ({ dark }) => `
  ${shadow(200, 330, 340)}
  ${['#22262e', '#21a5d8', '#d8408c', '#f3c534']
    .map((ink, index) => {
      const x = 46 + index * 80;
      return `
        <path d="M${x} 150q0-10 10-10h6v-18h36v18h6q10 0 10 10v164q0 10-10 10H${x + 10}q-10 0-10-10z"
          fill="${ink}"/>
        <path d="M${x + 16} 112h36v14H${x + 16}z" fill="${dark}"/>
        <rect x="${x + 8}" y="186" width="52" height="92" rx="5" fill="#fff" opacity=".92"/>
        <path d="M${x + 34} 206q17 24 17 37a17 17 0 0 1-34 0q0-13 17-37z" fill="${ink}"/>
        <path d="M${x + 7} 156v16" stroke="#fff" stroke-width="4" stroke-linecap="round" opacity=".5"/>`;
    })
    .join('')}`;

/**
 * The connector comes last and covers the place where the cable meets the case at 66. The light
 * band follows the lower left corner of the body, so its curve of 22 has to change together with
 * the body's rx.
 */
export const drive: Drawing = ({ body, dark, light }) => `
  ${shadow(200, 344, 250)}
  <path d="M200 66q2-46 60-40t76-6" fill="none" stroke="#3a3f4a" stroke-width="9" stroke-linecap="round"/>
  <rect x="92" y="66" width="216" height="276" rx="24" fill="${dark}"/>
  <rect x="94" y="66" width="212" height="270" rx="22" fill="${body}"/>
  <path d="M94 236l212-120v104L150 336h-34q-22 0-22-22z" fill="${light}" opacity=".28"/>
  <circle cx="276" cy="308" r="5" fill="#8fe3ff"/>
  <path d="M186 62h28v12h-28z" fill="#14171d"/>`;

/**
 * The case stays dark whatever the colour, which shows only on the label and the flash. The dashes
 * cut one line into contacts 7 wide with gaps of 4.
 */
export const ssd: Drawing = ({ body, light }) => `
  ${shadow(200, 330, 300)}
  <rect x="66" y="112" width="268" height="206" rx="14" fill="#20242c"/>
  <rect x="68" y="112" width="264" height="200" rx="12" fill="url(#glass)"/>
  <path d="M88 132h224v84H88z" fill="${body}"/>
  <path d="M106 158h88M106 176h56" stroke="#fff" stroke-width="8" stroke-linecap="round"/>
  <path d="M268 148l-24 30h18l-8 24 26-32h-18z" fill="${light}"/>
  <path d="M106 290h188" stroke="#d8bd8d" stroke-width="14" stroke-dasharray="7 4"/>`;

/**
 * A stick on the left and a card with a cut corner on the right. The card's contacts are 11 wide
 * and 20 apart; the last ends at 299.5, just before the cut begins at 302.
 */
export const memory: Drawing = ({ body, dark }) => `
  ${shadow(196, 336, 310)}
  <path d="M76 100h64v62H76z" fill="url(#steel)"/>
  <path d="M90 118h12v18H90zM114 118h12v18h-12z" fill="#4b505b"/>
  <rect x="60" y="156" width="96" height="176" rx="16" fill="${dark}"/>
  <rect x="62" y="156" width="92" height="170" rx="14" fill="${body}"/>
  <circle cx="108" cy="302" r="9" fill="#fff" opacity=".85"/>
  <path d="M196 128q0-14 14-14h92l40 40v164q0 14-14 14H210q-14 0-14-14z" fill="#20242c"/>
  <path d="M210 196h118v92H210z" fill="${body}"/>
  <path d="M224 222h70M224 242h44" stroke="#fff" stroke-width="8" stroke-linecap="round"/>
  <path d="M214 126v40M234 126v40M254 126v40M274 126v40M294 126v40" stroke="#e0c98f" stroke-width="11"/>`;

/**
 * In both outlines the "t" mirrors the curve before it, which keeps the lower end symmetrical. The
 * wheel is drawn after the seam between the buttons and interrupts it.
 */
export const mouse: Drawing = ({ body, dark, light }) => `
  ${shadow(200, 350, 210)}
  <path d="M200 46q76 0 84 84l8 124q0 92-92 92t-92-92l8-124q8-84 84-84z" fill="${dark}"/>
  <path d="M200 48q72 0 80 82l8 120q0 88-88 88t-88-88l8-120q8-82 80-82z" fill="${body}"/>
  <path d="M200 48v116M116 172q84 24 168 0" fill="none" stroke="${dark}" stroke-width="4"/>
  <rect x="188" y="82" width="24" height="56" rx="12" fill="#14171d"/>
  <rect x="193" y="92" width="14" height="34" rx="7" fill="#5a616e"/>
  <path d="M136 128q6-46 32-58" fill="none" stroke="${light}" stroke-width="7" stroke-linecap="round"/>`;

/**
 * The keys are dashes 21 long on a stroke 21 wide, thus squares. Thirteen of them with twelve gaps
 * of 4.9 take 331.8 of the first row's 332. Each further row starts 4 later and is 4 shorter, so
 * all rows end at 366 and the last key is cut narrower. The orange key at 345 covers the last one
 * of the first row, which starts at 34 + 12 * 25.9 = 344.8.
 */
export const keyboard: Drawing = ({ body, dark, light }) => `
  ${shadow(200, 290, 380)}
  <rect x="18" y="136" width="364" height="152" rx="16" fill="${dark}"/>
  <rect x="20" y="136" width="360" height="146" rx="14" fill="${body}"/>
  <g stroke="${light}" stroke-width="21">
    ${[160, 185, 210, 235].map((y, row) => `<path d="M${34 + row * 4} ${y}h${332 - row * 4}" stroke-dasharray="21 4.900"/>`).join('')}
    <path d="M34 260h60M104 260h160M274 260h92"/>
  </g>
  <path d="M345 160h21" stroke="#ee8a3f" stroke-width="21"/>`;
