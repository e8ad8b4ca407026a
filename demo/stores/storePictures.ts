/*
 * Draws the photos of a store as SVG, from random choices that are seeded with the store's code,
 * so that a store looks the same at each request. One function tells which views a store has,
 * another draws the view asked for by name, through a table of scenes. The scenes share one random
 * source with their helpers and paint from back to front. So the order of the calls matters twice:
 * it decides what covers what, and a choice added or moved changes those that come after it.
 */
import type { StoreRecord } from '../../src/features/stores/models/Store';
import { departments } from '../catalogue/assortment/catalogue.ts';
import { createRandom, type Random } from '../catalogue/assortment/random.ts';
import { drawModel, frame } from '../catalogue/pictures/frame.ts';
import { hasFeature } from './chain/stores.ts';

/**
 * One flat list without weights: a group with many kinds turns up more often in the pictures than
 * one with few.
 */
const kinds = departments.flatMap(({ groups }) => groups.flatMap(group => group.kinds));

/** What the photos of a store can show, each drawn into a plane of 800 by 600. */
const views = {
  facciata: drawFront,
  reparto: drawDepartment,
  banco: drawDesk,
  parcheggio: drawCarPark,
};

/**
 * Taken from the table, so a new scene gets its name there; to be offered for a store it must also
 * be added in listViews.
 */
export type View = keyof typeof views;

/** The photos that a store has: none, or several. */
export function listViews(store: StoreRecord): View[] {
  // The word before the code gives this choice a seed of its own, apart from the one that
  // drawStore uses. About 8 stores in 100 have no photos.
  if (createRandom(`photos ${store.code}`).chance(0.08)) return [];
  const common: View[] = ['facciata', 'reparto', 'banco'];
  return hasFeature(store, 'ClickAndDrive') ? [...common, 'parcheggio'] : common;
}

/**
 * The view comes from a path and may be no known one: for a name such as "tetto" the table has no
 * function, and the result is undefined instead of a drawing. The plane of 800 by 600 is shown 400
 * wide, at half its size.
 */
export function drawStore(store: StoreRecord, view: string) {
  const draw = views[view as View];
  return draw && frame([0, 0, 800, 600], draw(createRandom(store.code)), 400);
}

/**
 * Pairs of the colour at the top and the one at the bottom; "as const" keeps them pairs for the
 * type checker.
 */
const skies = [
  ['#bfe0f4', '#eef7fc'],
  ['#a9cdea', '#fdeedd'],
  ['#cfdbe6', '#f3f5f7'],
] as const;
const walls = ['#f4f1ec', '#e6e4ea', '#efe5d8', '#dfe5ea'];
const floors = ['#dcd7d0', '#d5d8de', '#e0d3c3'];

/**
 * The windows are made before the text is put together, so their products are chosen after the
 * wall but before the sky and the tree. Each window is 170 wide: those at 250 and 560 leave 420 to
 * 560 free for the door, which takes 440 to 550.
 */
function drawFront(random: Random) {
  const wall = random.pick(walls);
  const windows = [60, 250, 560].map(x => drawShopWindow(x, random));
  return `
    ${drawSky(random)}
    <path d="M20 180h760v290H20z" fill="${wall}"/>
    <path d="M20 180h760v14H20z" fill="#fff" opacity=".6"/>
    <path d="M20 204h760v76H20z" fill="#f79433"/>
    ${drawSign(400, 242, 52)}
    ${windows.join('')}
    <path d="M440 300h110v170H440z" fill="#50475e"/>
    <path d="M447 307h45v163h-45zM498 307h45v163h-45z" fill="#d8ecf5"/>
    <path d="M486 380v34M504 380v34" stroke="#50475e" stroke-width="5" stroke-linecap="round"/>
    <path d="M0 470h800v130H0z" fill="#cfccd4"/>
    <path d="M0 470h800v26H0z" fill="#e3e1e7"/>
    <path d="M60 548h120M260 548h120M460 548h120M660 548h120" stroke="#fff" stroke-width="7"/>
    ${drawTree(random.pick([30, 770]))}`;
}

/**
 * Shelf boards are 172 wide and 182 apart, so they begin at 40, 222, 404 and 586, and the last
 * ends at 758, inside the white wall unit that ends at 776. Products of size 140 placed at 96 and
 * 240 reach down to 236 and 380, just where the boards begin.
 */
function drawDepartment(random: Random) {
  const shelves = [0, 1, 2, 3].map(place => {
    const x = 40 + place * 182;
    return `
      <path d="M${x} 380h172v10H${x}zM${x} 236h172v10H${x}z" fill="#b9b3c2"/>
      ${drawProduct(random, x + 16, 96, 140)}${drawProduct(random, x + 16, 240, 140)}`;
  });
  return `
    ${drawRoom(random)}
    <path d="M24 70h752v340H24z" fill="#fff"/>
    <path d="M24 70h752v22H24z" fill="#f79433"/>
    ${shelves.join('')}
    <path d="M120 470h560l50 40H70z" fill="#fff"/>
    <path d="M70 510h660v60H70z" fill="#e6e4ea"/>
    ${[120, 290, 460].map(x => drawProduct(random, x, 330, 180)).join('')}`;
}

/**
 * The counter must come after the clerk: its top begins at 400 and hides the lower end of the
 * body, which reaches 420.
 */
function drawDesk(random: Random) {
  return `
    ${drawRoom(random)}
    <path d="M200 90h400v90H200z" fill="#f79433"/>
    <text x="400" y="147" font-size="36" text-anchor="middle" fill="#fff">Ritiro ordini</text>
    <path d="M60 220h150v190H60zM590 220h150v190H590z" fill="#fff"/>
    <path d="M60 312h150v8H60zM590 312h150v8H590z" fill="#b9b3c2"/>
    ${[
      [76, 250],
      [136, 262],
      [84, 350],
      [606, 258],
      [672, 246],
      [630, 346],
    ]
      .map(([x, y]) => drawParcel(x!, y!, random))
      .join('')}
    <circle cx="400" cy="290" r="34" fill="${random.pick(['#e8b999', '#c98f6b', '#8d5b3e'])}"/>
    <path d="M366 286q0-40 34-40t34 40q-14-18-34-18t-34 18" fill="#2b2630"/>
    <path d="M330 420q0-88 70-88t70 88z" fill="#f79433"/>
    <path d="M150 400h500v24H150z" fill="#fff"/>
    <path d="M166 424h468v130H166z" fill="#50475e"/>
    ${drawSign(400, 490, 36)}`;
}

/**
 * The wheels come after the body of the car, or it would cover their upper halves. They reach down
 * to 540, within the shadow that ends at 542.
 */
function drawCarPark(random: Random) {
  const color = random.pick(['#c63a42', '#2f5c9e', '#f1f2f5', '#4f8f72']);
  return `
    ${drawSky(random)}
    <path d="M0 150h800v230H0z" fill="${random.pick(walls)}"/>
    <path d="M0 380h800v220H0z" fill="#a7a3ae"/>
    <path d="M150 380l-90 220M650 380l90 220M0 384h800" stroke="#fff" stroke-width="9"/>
    <path d="M96 150v250" stroke="#50475e" stroke-width="10"/>
    <rect x="26" y="60" width="260" height="120" rx="12" fill="#f79433"/>
    <text x="156" y="112" font-size="30" text-anchor="middle" fill="#fff">Ritiro</text>
    <text x="156" y="150" font-size="30" text-anchor="middle" fill="#fff">in auto</text>
    <ellipse cx="410" cy="520" rx="230" ry="22" fill="#2b2630" opacity=".3"/>
    <path d="M190 500q-8-92 64-100l54-74q10-14 30-14h150q20 0 32 14l56 74q62 8 56 100z" fill="${color}"/>
    <path d="M286 400l42-58q6-8 16-8h56v66zM416 334h64q10 0 16 8l42 58H416z" fill="#d8ecf5"/>
    <path d="M200 440h44M580 440h44" stroke="#fff3dc" stroke-width="16" stroke-linecap="round"/>
    ${[274, 546]
      .map(
        x => `<circle cx="${x}" cy="502" r="38" fill="#2b2630"/>
          <circle cx="${x}" cy="502" r="17" fill="#cfccd4"/>`,
      )
      .join('')}`;
}

/**
 * A gradient runs from left to right by default; x2 and y2 turn it downwards. The id is fixed, so
 * a scene should call this once, and first, as the sky fills the whole plane.
 */
function drawSky(random: Random) {
  const [top, bottom] = random.pick(skies);
  return `
    <linearGradient id="sky" x2="0" y2="1">
      <stop stop-color="${top}"/><stop offset="1" stop-color="${bottom}"/>
    </linearGradient>
    <path d="M0 0h800v600H0z" fill="url(#sky)"/>`;
}

/**
 * The floor begins at 410, where the shelves of both indoor scenes end. This too fills the plane
 * and has to come first.
 */
function drawRoom(random: Random) {
  return `
    <path d="M0 0h800v600H0z" fill="#f3f1f5"/>
    <path d="M0 410h800v190H0z" fill="${random.pick(floors)}"/>
    <path d="M80 30h180M310 30h180M540 30h180" stroke="#fff" stroke-width="14" stroke-linecap="round"/>`;
}

/** The retailer's mark and name. */
function drawSign(x: number, y: number, size: number) {
  // Drawn around its own origin for a text size of 52, then scaled as a whole: size 36 gives a
  // factor of about 0.69, for the mark and its lines as well.
  return `
    <g transform="translate(${x} ${y}) scale(${size / 52})">
      <rect x="-160" y="-26" width="52" height="52" rx="14" fill="#fff"/>
      <path d="M-146-11h24l-24 23h24" fill="none" stroke="#f79433" stroke-width="7"
        stroke-linecap="round" stroke-linejoin="round"/>
      <text x="-92" y="18" font-size="52" fill="#fff">zelvaro</text>
    </g>`;
}

function drawShopWindow(x: number, random: Random) {
  return `
    <path d="M${x} 300h170v150H${x}z" fill="#fffaf2" stroke="#50475e" stroke-width="8"/>
    ${drawProduct(random, x + 20, 312, 130)}`;
}

/**
 * The kind has to be picked first, since the colour is one of its own. The variant is a whole
 * number from 0 to 8.
 */
function drawProduct(random: Random, x: number, y: number, size: number) {
  const kind = random.pick(kinds);
  const model = { kind, color: random.pick(kind.colors), variant: Math.floor(random.draw() * 9) };
  return drawModel(model, x, y, size);
}

/**
 * The lower edge stays at y + 60 whatever the height, which lies between 40 and 57: a higher
 * parcel grows upwards and doesn't sink into its shelf.
 */
function drawParcel(x: number, y: number, random: Random) {
  const height = 40 + Math.floor(random.draw() * 18);
  return `
    <path d="M${x} ${y + 60 - height}h54v${height}h-54z" fill="#d9b98c"/>
    <path d="M${x + 22} ${y + 60 - height}h10v${height}h-10z" fill="#c49d69"/>`;
}

/**
 * The trunk ends at 370, inside the crown that is painted over it and reaches down to 396.
 */
function drawTree(x: number) {
  return `
    <path d="M${x} 490v-120" stroke="#8a6a52" stroke-width="12"/>
    <circle cx="${x}" cy="330" r="66" fill="#6ea981"/>
    <circle cx="${x - 22}" cy="306" r="34" fill="#8cc09b"/>`;
}
