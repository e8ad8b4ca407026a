/*
 * Draws computer equipment as SVG markup, each function on its own. Desktop and printer read
 * variant, for a light and for what the screens show, while router and mesh repeat one part over a
 * list of positions.
 */
import { type Drawing, rings, screen, shadow } from '../drawing.ts';

/**
 * The front covers 96 to 256, and what remains of the dark outline forms the top and the side. The
 * side is darkened once more to set it apart.
 */
export const desktop: Drawing = ({ body, dark, variant }) => `
  ${shadow(206, 360, 260)}
  <path d="M96 62l40-22h160v296l-40 22H96z" fill="${dark}"/>
  <path d="M256 62l40-22v296l-40 22z" fill="#14171d" opacity=".35"/>
  <rect x="96" y="62" width="160" height="296" rx="5" fill="${body}"/>
  <path d="M116 84h120M116 96h120" stroke="#14171d" stroke-width="4" stroke-linecap="round" opacity=".45"/>
  ${rings(176, 128, [10, '#14171d'], [6, ['#5fd39a', '#4fc3f7', '#ff7b7b'][variant % 3]!])}
  <g stroke="#14171d" stroke-width="6" stroke-linecap="round" opacity=".35">
    ${[172, 188, 204, 220, 236, 252, 268, 284, 300, 316].map(y => `<path d="M122 ${y}h108"/>`).join('')}
  </g>`;

/**
 * The blank sheet goes before the case, which hides its lower end. The printed one comes after the
 * slot and starts inside it, at y 256. Adding 2 to variant gives its picture a different number
 * from the display's.
 */
export const printer: Drawing = ({ body, dark, light, variant }) => `
  ${shadow(200, 340, 340)}
  <path d="M112 56h176v100H112z" fill="#fff" stroke="#d9dce3" stroke-width="3"/>
  <path d="M52 168q0-28 28-28h240q28 0 28 28v118q0 14-14 14H66q-14 0-14-14z" fill="${dark}"/>
  <path d="M54 168q0-26 26-26h240q26 0 26 26v114q0 12-12 12H66q-12 0-12-12z" fill="${body}"/>
  <path d="M72 158h256" stroke="${light}" stroke-width="5" stroke-linecap="round"/>
  ${screen(variant, 82, 178, 74, 44, { corner: 5 })}
  <path d="M296 200v.1M320 200v.1" stroke="#5fd39a" stroke-width="12" stroke-linecap="round"/>
  <path d="M92 246h216v20H92z" fill="#14171d"/>
  <path d="M110 256h180l22 78H88z" fill="#fff" stroke="#d9dce3" stroke-width="3"/>
  ${screen(variant + 2, 124, 270, 152, 50, { rim: 0 })}`;

/**
 * Antennas lean outwards by a ninth of their distance from the middle: -12, -4, 4 and 12. The
 * minus of -148 also separates the two numbers. Their feet at y 236 vanish behind the case.
 */
export const router: Drawing = ({ body, dark }) => `
  ${shadow(200, 330, 330)}
  ${[92, 164, 236, 308]
    .map(
      x =>
        `<path d="M${x} 236l${(x - 200) / 9}-148" stroke="#2d3037" stroke-width="15" stroke-linecap="round"/>`,
    )
    .join('')}
  <path d="M50 302q0-74 42-84h216q42 10 42 84 0 20-20 20H70q-20 0-20-20z" fill="${dark}"/>
  <path d="M52 296q2-66 42-76h212q40 10 42 76 0 18-18 18H70q-18 0-18-18z" fill="${body}"/>
  <path d="M128 288v.1M152 288v.1M176 288v.1M200 288v.1M224 288v.1" stroke="#5fd39a" stroke-width="9"
    stroke-linecap="round"/>
  <path d="M266 288v.1" stroke="#ffb74d" stroke-width="9" stroke-linecap="round"/>`;

/**
 * Each unit is drawn around 0,0 and then moved and scaled, its shadow included. The large one must
 * stay last: it begins at x 142, where the left one still reaches about 156.
 */
export const mesh: Drawing = ({ body, dark }) => `
  ${[
    [108, 0.82],
    [292, 0.82],
    [200, 1],
  ]
    .map(
      ([x, scale]) => `
        <g transform="translate(${x} 326) scale(${scale})">
          ${shadow(0, 4, 150)}
          <rect x="-58" y="-176" width="116" height="180" rx="38" fill="${dark}"/>
          <rect x="-56" y="-176" width="112" height="174" rx="36" fill="${body}"/>
          <g fill="none" stroke="${dark}" stroke-width="7" stroke-linecap="round">
            <path d="M-26-112q26-24 52 0M-14-96q14-12 28 0"/>
          </g>
          <circle cy="-82" r="5" fill="#4fc3f7"/>
        </g>`,
    )
    .join('')}`;
