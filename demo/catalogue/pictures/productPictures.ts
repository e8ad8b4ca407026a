/*
 * Makes the complete SVG pictures of a product, one function per picture name. An entry composes a
 * scene from markup strings and hands it to frame, which sets the visible part of the plane and
 * the shown size. Scenes reuse drawModel at different positions and sizes, and the room, the
 * package and the presentation page take their colour from the same department lookup.
 */
import config from '../../../config/config.json' with { type: 'json' };
import type { PictureName } from '../assortment/baseRecord.ts';
import { getEnergyClass, type Product } from '../assortment/product.ts';
import { mix } from './colors.ts';
import { drawModel, frame } from './frame.ts';
import { drawBrand, energyClasses } from './marks.ts';

/** The pictures of a product, by the names that its record gives them. */
export const productPictures: Record<PictureName, (product: Product) => string> = {
  fronte: product => frame([0, 0, 400, 400], drawModel(product)),
  // The room must come first, as it fills the whole square. At size 300 the model is scaled by
  // 0.75, so a phone's shadow at y = 360 lands at 68 + 270 = 338, on the floor that starts at 318.
  ambiente: product => frame([0, 0, 400, 400], drawRoom(product) + drawModel(product, 50, 68, 300)),
  // Crops to 200 of the 400 units and shows them 400 wide, which enlarges the drawing twice.
  dettaglio: product =>
    frame(
      [95, 105, 200, 200],
      `<path d="M0 0h400v400H0z" fill="#f4f4f7"/>${drawModel(product)}`,
      400,
    ),
  confezione: product => frame([0, 0, 400, 400], drawPackage(product)),
  miniatura: product => frame([0, 0, 400, 400], drawModel(product), 146),
  /** As narrow as a coupon's picture. */
  coupon: product => frame([-15, -135, 430, 670], drawModel(product), 231),
  energia: product => frame([0, 0, 300, 560], drawEnergyLabel(product)),
};

/** The light colour of the product's department. */
export function getDepartmentColor({ department }: Product) {
  const colors: Record<string, string> = config.CATEGORIES_COLORS;
  // The department's code has to be a key of CATEGORIES_COLORS in the config; the exclamation mark
  // is for the type checker and tests nothing at run time.
  return colors[department.code]!;
}

/**
 * The pot is last because it covers the foot of the plant.
 */
function drawRoom(product: Product) {
  const color = getDepartmentColor(product);
  return `
    <path d="M0 0h400v400H0z" fill="${mix(color, '#ffffff', 0.72)}"/>
    <circle cx="200" cy="180" r="150" fill="${mix(color, '#ffffff', 0.5)}"/>
    <path d="M0 318h400v82H0z" fill="${mix(color, '#ffffff', 0.35)}"/>
    <path d="M330 318q-8-60 6-96M336 262q24-2 30-30-26 0-30 30M334 282q-26-2-32-32 28 2 32 32" fill="#5c9c78"
      stroke="#3f7d5c" stroke-width="3"/>
    <path d="M308 300h50l-7 46h-36z" fill="#fff"/>`;
}

/**
 * The model fills 108 to 280 across and 128 to 300 down, which keeps it on the front face and
 * above the coloured strip at 306.
 */
function drawPackage(product: Product) {
  const color = getDepartmentColor(product);
  return `
    <ellipse cx="200" cy="352" rx="170" ry="14" fill="#1d2230" opacity=".14"/>
    <path d="M60 92l32-30h268l-30 30z" fill="#e9ebef"/>
    <path d="M330 92l30-30v260l-30 28z" fill="#cfd3db"/>
    <path d="M60 92h270v258H60z" fill="#fff" stroke="#dcdfe6" stroke-width="2"/>
    <path d="M61 306h268v43H61z" fill="${color}"/>
    ${drawBrand(product.brand, 78, 106, 130)}
    ${drawModel(product, 108, 128, 172)}
    <text x="195" y="335" font-size="18" text-anchor="middle" fill="#fff">${product.kind.name}</text>`;
}

function drawEnergyLabel(product: Product) {
  const own = getEnergyClass(product);
  // Entries come in the order in which marks.ts declares the letters, and the place sets both
  // height and length: C, at place 2, gets y = 264 and width 102. The black pointer appears in the
  // row whose letter equals the product's class, with its tip level with the arrow's, at y + 17.
  const arrows = Object.entries(energyClasses).map(([letter, color], place) => {
    const y = 176 + place * 44;
    const width = 66 + place * 18;
    return `
      <path d="M24 ${y}h${width}l17 17-17 17H24z" fill="${color}"/>
      <text x="36" y="${y + 26}" font-size="25" fill="#fff">${letter}</text>
      ${
        letter === own
          ? `<path d="M276 ${y - 8}h-56l-22 25 22 25h56z" fill="#14171d"/>
            <text x="244" y="${y + 30}" font-size="36" text-anchor="middle" fill="#fff">${letter}</text>`
          : ''
      }`;
  });
  return `
    <rect x="2" y="2" width="296" height="556" rx="12" fill="#fff" stroke="#0061af" stroke-width="4"/>
    <path d="M4 14q0-10 10-10h272q10 0 10 10v66H4z" fill="#0061af"/>
    <text x="24" y="55" font-size="36" fill="#fff">ENERGIA</text>
    <text x="24" y="116" font-size="20" fill="#14171d">${product.brand}</text>
    <text x="276" y="116" font-size="15" text-anchor="end" fill="#50475e">${product.code}</text>
    <path d="M24 132h252" stroke="#dcdfe6" stroke-width="2"/>
    ${arrows.join('')}
    <text x="24" y="526" font-size="16" fill="#50475e">${product.kind.name}</text>`;
}
