/*
 * Builds the model of a product out of simple shapes. The picture of the product's kind selects a
 * builder, which returns parts that pair a geometry with a colour and surface, and `writeGlb`
 * makes one binary of them. The builders share their axes: metres, the floor at y = 0, the middle
 * at x = 0 and the front towards positive z.
 */
import type { FeatureName } from '../../catalogue/assortment/features.ts';
import type { Product } from '../../catalogue/assortment/product.ts';
import { colors, mix } from '../../catalogue/pictures/colors.ts';
import type { DrawingName } from '../../catalogue/pictures/drawings.ts';
import { box, cylinder, ring, screen } from './shapes.ts';
import { type Part, writeGlb } from './writeGlb.ts';

const black = '#14171d';
const grey = '#8d929d';
const steel = { color: '#c9ced6', metalness: 0.9, roughness: 0.3 };

const builders: Partial<Record<DrawingName, (product: Product) => Part[]>> = {
  tv: buildTv,
  notebook: buildNotebook,
  washingMachine: buildWashingMachine,
  fridge: buildFridge,
  retroFridge: buildRetroFridge,
};

/** The 3D model of a product in its true size, as binary glTF. */
export function createModel(product: Product) {
  const build = builders[product.kind.picture];
  // Undefined for a picture without a builder, which the route answers with "not found".
  return build && writeGlb(build(product));
}

function buildTv(product: Product): Part[] {
  const diagonal = readNumber(product, 'dimDiagonaleSchermo') * 0.0254;
  // The factors are the sides of a 16:9 rectangle with a diagonal of 1. For 65 inches, 1.651 m,
  // they give about 1.44 by 0.81 m.
  const width = diagonal * 0.872;
  const height = diagonal * 0.49;
  // The picture begins at the top of the feet, which are 0.08 high.
  const middle = 0.08 + height / 2;
  const foot = (side: number) => box([0.03, 0.08, 0.26], [side * width * 0.36, 0.04, 0]);
  return [
    { color: black, geometry: box([width + 0.014, height + 0.014, 0.025], [0, middle, 0]) },
    { color: black, geometry: box([width * 0.6, height * 0.5, 0.05], [0, middle - 0.1, -0.03]) },
    ...screen(product.variant, width, height, [0, middle, 0.0135]),
    { color: '#3a3f4a', geometry: foot(-1) },
    { color: '#3a3f4a', geometry: foot(1) },
  ];
}

function buildNotebook(product: Product): Part[] {
  // The height of the kind is skipped, as the body has a fixed thickness and the opened lid makes
  // up the rest.
  const [width, , depth] = getSize(product);
  const body = { color: colors[product.color], metalness: 0.5, roughness: 0.35 };
  const lid = [
    { ...body, geometry: box([width, depth, 0.006], [0, depth / 2, 0], 0.003) },
    { color: black, geometry: box([width - 0.006, depth - 0.006, 0.001], [0, depth / 2, 0.003]) },
    ...screen(product.variant, width - 0.02, depth - 0.024, [0, depth / 2 + 0.002, 0.0037]),
  ];
  // The lid is built upright with its lower edge at y = 0, so this turn tips it backwards about
  // its hinge by some 20 degrees. Moving it to the rear edge first would swing it about the middle
  // of the body instead. Both calls change the geometry in place.
  for (const { geometry } of lid) geometry.rotateX(-0.35).translate(0, 0.014, -depth / 2);
  // Rows of 0.015 at steps of 0.018 leave gaps of 0.003 between them, and lie just above the top
  // of the body at 0.015.
  const rows = [0, 1, 2, 3, 4].map(row => ({
    color: '#23272f',
    geometry: box([width * 0.84, 0.002, 0.015], [0, 0.0155, row * 0.018 - depth * 0.34], 0.001),
  }));
  return [
    { ...body, geometry: box([width, 0.015, depth], [0, 0.0075, 0], 0.006) },
    { ...body, color: grey, geometry: box([0.1, 0.001, 0.06], [0, 0.0153, depth * 0.3]) },
    ...rows,
    ...lid,
  ];
}

function buildWashingMachine(product: Product): Part[] {
  const [width, height, depth] = getSize(product);
  const color = colors[product.color];
  const front = depth / 2;
  const door = height * 0.44;
  // The body leaves the lowest 0.02 to the dark base: at a height of 0.85 it reaches from 0.02 to
  // 0.85.
  return [
    { color, geometry: box([width, height - 0.02, depth], [0, height / 2 + 0.01, 0], 0.015) },
    { color: black, geometry: box([width * 0.9, 0.02, depth * 0.9], [0, 0.01, 0]) },
    { ...steel, geometry: ring(0.185, 0.022, [0, door, front]) },
    { color: '#2a3342', roughness: 0.08, geometry: cylinder(0.175, 0.03, [0, door, front]) },
    { color: '#8fd0ee', roughness: 0.1, geometry: cylinder(0.11, 0.034, [0, door, front]) },
    { color: mix(color, black, 0.1), geometry: panel(-0.17, 0.2) },
    { ...steel, geometry: cylinder(0.032, 0.05, [0.02, height - 0.065, front]) },
    { color: black, geometry: panel(0.19, 0.16) },
    {
      color: '#8fe3ff',
      isLit: true,
      geometry: box([0.05, 0.014, 0.002], [0.19, height - 0.065, front + 0.007]),
    },
  ];

  // Knob and lit display use the same line, 0.065 below the top, so a change of height here has to
  // be made there too.
  function panel(x: number, panelWidth: number) {
    return box([panelWidth, 0.08, 0.012], [x, height - 0.065, front]);
  }
}

function buildFridge(product: Product): Part[] {
  const [width, height, depth] = getSize(product);
  const front = depth / 2;
  const color = colors[product.color];
  // The line between the doors, each of which stops 0.004 short of it. At 1.86 m it lies at 0.744,
  // so the lower door ends at 0.74 and the upper one starts at 0.748.
  const gap = height * 0.4;
  const door = (from: number, to: number) =>
    box([width, to - from, 0.06], [0, (from + to) / 2, front - 0.01], 0.02);
  // `from` is the lower end, and the handle sits 0.07 from the left edge.
  const handle = (from: number, length: number) =>
    box([0.022, length, 0.035], [0.07 - width / 2, from + length / 2, front + 0.035], 0.01);
  return [
    { color: black, geometry: box([width * 0.8, 0.04, depth * 0.8], [0, 0.02, 0]) },
    {
      color: mix(color, black, 0.25),
      geometry: box([width - 0.01, height - 0.045, depth - 0.06], [0, height / 2 + 0.02, -0.03]),
    },
    { color, roughness: 0.25, geometry: door(0.04, gap - 0.004) },
    { color, roughness: 0.25, geometry: door(gap + 0.004, height) },
    { color: grey, metalness: 0.8, geometry: handle(gap - 0.34, 0.26) },
    { color: grey, metalness: 0.8, geometry: handle(gap + 0.1, 0.42) },
    { color: black, geometry: box([0.13, 0.05, 0.004], [0, height - 0.12, front + 0.021]) },
    {
      color: '#8fe3ff',
      isLit: true,
      geometry: box([0.08, 0.012, 0.002], [0, height - 0.12, front + 0.024]),
    },
  ];
}

/** The smallest ones are for a bar. */
function buildRetroFridge(product: Product): Part[] {
  // Below 100 the size of the kind gives way to fixed measures.
  const isSmall = readNumber(product, 'capacitaNettaFrigorifero') < 100;
  const [width, height, depth] = isSmall ? [0.4, 0.72, 0.5] : getSize(product);
  const color = colors[product.color];
  const roughness = 0.15;
  const front = depth / 2;
  const gap = height * 0.72;
  const door = (from: number, to: number) => ({
    color,
    roughness,
    geometry: box([width - 0.02, to - from, 0.12], [0, (from + to) / 2, front - 0.01], 0.05),
  });
  // Here `y` is the middle of the handle, not its lower end as in `buildFridge`.
  const handle = (length: number, y: number) => ({
    ...steel,
    geometry: box([0.03, length, 0.035], [0.05 - width / 2, y, front + 0.06], 0.012),
  });
  // Combines both signs of x and z into four feet. Their middle at half their height makes them
  // stand on the floor.
  const feet = [-1, 1].flatMap(x =>
    [-1, 1].map(z => box([0.04, 0.05, 0.04], [x * width * 0.34, 0.025, z * depth * 0.3])),
  );
  return [
    {
      color,
      roughness,
      geometry: box([width, height - 0.05, depth], [0, height / 2 + 0.025, -0.02], 0.08),
    },
    door(0.06, gap - 0.002),
    door(gap + 0.002, height - 0.015),
    handle(height * 0.13, gap - height * 0.12),
    handle(height * 0.07, gap + height * 0.07),
    { ...steel, geometry: box([width * 0.4, 0.03, 0.01], [0.03, height * 0.86, front + 0.05]) },
    ...feet.map(geometry => ({ ...steel, geometry })),
  ];
}

/** Width, height and depth in metres. */
function getSize({ kind }: Product) {
  const [width, height, depth] = kind.size;
  return [width / 100, height / 100, depth / 100] as const;
}

/**
 * The feature has to exist, or reading its value throws. The text may have a decimal comma, so
 * "80,5" becomes 80.5, but a unit behind the number would give NaN.
 */
function readNumber({ features }: Product, name: FeatureName) {
  const value = features.find(feature => feature.name === name)!.value;
  return Number(value.replace(',', '.'));
}
