/*
 * Draws small devices for personal care as SVG markup, one independent function per picture. Each
 * puts the shadow first and then layers a dark outline, a slightly smaller shape in the body
 * colour and the details. Variant is not read here, so looks that differ only in it give the same
 * shapes and colours.
 */
import { type Drawing, rings, shadow } from '../drawing.ts';

/**
 * The three heads share one set of rings. The lower one is about 55 from each upper one, less than
 * twice the radius of 29, so it overlaps them and has to come last. The dash pattern of .1 and 14
 * turns the 42 long line into three round dots.
 */
export const shaver: Drawing = ({ body, dark, light }) => `
  ${shadow(200, 376, 130)}
  <path d="M146 146q-4 22 8 56l10 150q2 22 36 22t36-22l10-150q12-34 8-56z" fill="${dark}"/>
  <path d="M148 146q-4 20 8 54l10 148q2 20 34 20t34-20l10-148q12-34 8-54z" fill="${body}"/>
  <path d="M126 78q0-16 20-20h108q20 4 20 20v44q0 26-30 26h-88q-30 0-30-26z" fill="#23272f"/>
  ${rings(160, 74, [29, 'url(#steel)'], [20, '#4b505b'], [12, '#c8ccd4'])}
  ${rings(240, 74, [29, 'url(#steel)'], [20, '#4b505b'], [12, '#c8ccd4'])}
  ${rings(200, 112, [29, 'url(#steel)'], [20, '#4b505b'], [12, '#c8ccd4'])}
  ${rings(200, 222, [18, '#23272f'], [12, light])}
  <path d="M200 272v42" stroke="#5fd39a" stroke-width="7" stroke-dasharray=".1 14" stroke-linecap="round"/>`;

/**
 * The barrel is painted after the handle and hides its top, which starts at y 196 while the barrel
 * reaches down to 214.
 */
export const hairDryer: Drawing = ({ body, dark, light }) => `
  ${shadow(236, 370, 170)}
  <path d="M210 196h62l-14 146q-2 18-24 18t-22-18z" fill="${dark}"/>
  <path d="M212 196h56l-14 142q-2 16-20 16t-20-16z" fill="${body}"/>
  <path d="M232 358q-2 18-40 14t-74 0" fill="none" stroke="#3a3f4a" stroke-width="8" stroke-linecap="round"/>
  <path d="M112 82h144q88 0 88 66t-88 66H112z" fill="${dark}"/>
  <path d="M112 84h144q84 0 84 62t-84 62H112z" fill="${body}"/>
  <path d="M56 96l60-16v134l-60-16z" fill="#23272f"/>
  <path d="M136 104h118q34 0 50 14" fill="none" stroke="${light}" stroke-width="7" stroke-linecap="round"/>
  ${rings(284, 148, [32, dark], [25, '#23272f'], [8, '#8d929d'])}
  <path d="M238 238v38" stroke="#23272f" stroke-width="13" stroke-linecap="round"/>
  <path d="M14 116q14 8 28 0M6 146q18 8 36 0M14 176q14 8 28 0" fill="none" stroke="#9fd3ec" stroke-width="6"
    stroke-linecap="round"/>`;

/**
 * Both arms turn around 200,360, the hinge, by 14 and -10 degrees, so they open by 24. The pivot
 * must stay the same in both groups. The plates sit on the edges that face each other.
 */
export const straightener: Drawing = ({ body, dark, light }) => `
  ${shadow(200, 368, 240)}
  <g transform="rotate(14 200 360)">
    <path d="M184 40q18-8 24 8l-4 300q-6 16-24 10z" fill="${dark}"/>
    <path d="M182 52h9v122h-9z" fill="#d8bd8d"/>
  </g>
  <g transform="rotate(-10 200 360)">
    <path d="M184 36q24-10 34 8l4 300q-4 22-40 14z" fill="${dark}"/>
    <path d="M186 38q20-8 28 8l4 296q-4 18-34 12z" fill="${body}"/>
    <path d="M216 52h9v122h-9z" fill="#d8bd8d"/>
    <path d="M200 216v.1" stroke="#5fd39a" stroke-width="11" stroke-linecap="round"/>
    <path d="M200 244v46" stroke="${light}" stroke-width="9" stroke-linecap="round"/>
  </g>`;

/**
 * Blue and white tufts follow one another without a gap from y 38 to 90. The handle hides the
 * lower end of the stem, and the stand hides the foot of the handle.
 */
export const toothbrush: Drawing = ({ body, dark, light }) => `
  ${shadow(200, 374, 150)}
  <path d="M190 96h18v78h-18z" fill="#e9ebef"/>
  <rect x="182" y="30" width="26" height="72" rx="11" fill="#e9ebef"/>
  <path d="M208 38h24v12h-24zM208 54h24v12h-24zM208 70h24v12h-24z" fill="#4fa3e3"/>
  <path d="M208 50h20v4h-20zM208 66h20v4h-20zM208 82h20v8h-20z" fill="#fff" stroke="#c8ccd4"/>
  <path d="M180 172h38q14 0 16 20l6 136q0 22-40 22t-42-22l6-136q2-20 16-20z" fill="${dark}"/>
  <path d="M182 172h34q12 0 14 20l6 132q0 20-36 20t-38-20l6-132q2-20 14-20z" fill="${body}"/>
  ${rings(199, 222, [15, light], [8, dark])}
  <path d="M199 262v34" stroke="#5fd39a" stroke-width="6" stroke-dasharray=".1 14" stroke-linecap="round"/>
  <path d="M146 346h108q10 0 10 12v14H136v-14q0-12 10-12z" fill="#e3e5ea"/>`;
