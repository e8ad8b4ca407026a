/** In metres: to the right, up, and to whoever looks at it. The camera stands above the middle. */
export type Vector = [x: number, y: number, z: number];

/** A box, or the ellipsoid that fits into it. */
export interface Thing {
  from: Vector;
  to: Vector;
  color: Vector;
  isRound?: boolean;
  /** Of its surface, where that has a pattern. */
  paint?(point: Vector): Vector;
  /** That it gives itself. */
  light?: Vector;
  /** What is inside, where the box itself can't be seen. */
  parts?: Thing[];
}

/** The opening in the left wall through which the daylight comes. */
export const window = { x: -2.2, y: [0.85, 2.35], z: [-3.3, -1.3] } as const;

const white: Vector = [0.82, 0.81, 0.78];
const wall: Vector = [0.72, 0.73, 0.69];
const wood: Vector = [0.5, 0.33, 0.2];
const paleWood: Vector = [0.62, 0.47, 0.32];
const dark: Vector = [0.08, 0.08, 0.09];
const [bottom, top] = window.y;
const [back, front] = window.z;

const walls: Thing[] = [
  { from: [-3, -0.2, -5], to: [3, 0, 2], color: paleWood, paint: paintParquet },
  { from: [-3, 2.8, -5], to: [3, 3, 2], color: white },
  { from: [-3, 0, -5], to: [3, 2.8, -4.6], color: wall },
  { from: [-3, 0, 1.4], to: [3, 2.8, 2], color: white },
  { from: [2.2, 0, -5], to: [3, 2.8, 2], color: white },
  // Around the window.
  { from: [-2.5, 0, -5], to: [-2.2, bottom, 2], color: white },
  { from: [-2.5, top, -5], to: [-2.2, 2.8, 2], color: white },
  { from: [-2.5, bottom, -5], to: [-2.2, top, back], color: white },
  { from: [-2.5, bottom, front], to: [-2.2, top, 2], color: white },
  { from: [-2.4, bottom, -2.33], to: [-2.34, top, -2.27], color: white },
  { from: [-2.2, bottom - 0.05, back - 0.1], to: [-2.05, bottom, front + 0.1], color: white },
  // Skirting boards.
  { from: [-2.2, 0, -4.6], to: [2.2, 0.09, -4.58], color: white },
  { from: [2.18, 0, -4.6], to: [2.2, 0.09, 1.4], color: white },
];

const furniture: Thing[] = [
  { from: [-1.15, 0.001, -3.9], to: [1.15, 0.012, -2.1], color: white, paint: paintRug },
  // A sideboard with books and a bowl.
  { from: [-1.95, 0.14, -4.57], to: [-0.55, 0.62, -4.15], color: wood },
  { from: [-1.93, 0.16, -4.15], to: [-1.26, 0.6, -4.13], color: paleWood },
  { from: [-1.24, 0.16, -4.15], to: [-0.57, 0.6, -4.13], color: paleWood },
  { from: [-1.9, 0, -4.5], to: [-1.86, 0.14, -4.2], color: dark },
  { from: [-0.64, 0, -4.5], to: [-0.6, 0.14, -4.2], color: dark },
  { from: [-1.8, 0.62, -4.45], to: [-1.5, 0.66, -4.22], color: [0.6, 0.16, 0.12] },
  { from: [-1.78, 0.66, -4.44], to: [-1.52, 0.69, -4.24], color: [0.12, 0.25, 0.36] },
  { from: [-0.98, 0.6, -4.5], to: [-0.72, 0.8, -4.24], color: [0.85, 0.5, 0.22], isRound: true },
  // Pictures.
  { from: [-1.62, 1.2, -4.6], to: [-1.0, 2.02, -4.575], color: dark },
  { from: [-1.59, 1.23, -4.58], to: [-1.03, 1.99, -4.56], color: white, paint: paintHills },
  { from: [-0.85, 1.2, -4.6], to: [-0.43, 1.74, -4.575], color: paleWood },
  { from: [-0.82, 1.23, -4.58], to: [-0.46, 1.71, -4.56], color: [0.8, 0.42, 0.2] },
  // A lamp on its foot.
  { from: [0.78, 0, -4.42], to: [1.06, 0.02, -4.14], color: dark },
  { from: [0.912, 0, -4.288], to: [0.928, 1.5, -4.272], color: dark },
  {
    from: [0.75, 1.42, -4.45],
    to: [1.09, 1.76, -4.11],
    color: white,
    isRound: true,
    light: [2.2, 2.2, 2.2],
  },
  // The pot of the plant.
  { from: [1.48, 0, -4.4], to: [1.88, 0.4, -4.0], color: [0.78, 0.76, 0.72] },
];

export const things = [...walls, ...furniture, growPlant()];

function growPlant(): Thing {
  const leaves = Array.from({ length: 46 }, (_leaf, index): Thing => {
    const angle = index * 2.4; // as real leaves turn around their stem
    const height = 0.55 + (index / 46) * 0.95;
    const reach = 0.12 + 0.24 * Math.sin((index / 46) * Math.PI);
    const x = 1.68 + Math.cos(angle) * reach;
    const z = -4.2 + Math.sin(angle) * reach;
    const [width, depth] = [
      0.07 + 0.05 * Math.abs(Math.cos(angle)),
      0.07 + 0.05 * Math.abs(Math.sin(angle)),
    ];
    const shade = 0.75 + 0.5 * ((index * 0.37) % 1);
    return {
      from: [x - width, height - 0.03, z - depth],
      to: [x + width, height + 0.03, z + depth],
      color: [0.13 * shade, 0.3 * shade, 0.14 * shade],
      isRound: true,
    };
  });
  return { from: [1.1, 0.4, -4.8], to: [2.2, 1.6, -3.6], color: white, parts: leaves };
}

/** Planks of different shades, with their grain. */
function paintParquet([x, , z]: Vector): Vector {
  const row = Math.floor(x / 0.14);
  const plank = Math.floor((z + row * 0.47) / 1.2);
  const isGap = modulo(x, 0.14) < 0.003 || modulo(z + row * 0.47, 1.2) < 0.003;
  const shade = isGap ? 0.45 : 0.85 + 0.25 * noise(row, plank);
  const grain = 1 + 0.05 * Math.sin(x * 260 + Math.sin(z * 5 + row) * 3);
  return scale(paleWood, shade * grain);
}

function paintRug([x, , z]: Vector): Vector {
  const edge = Math.min(1.15 - Math.abs(x), 0.9 - Math.abs(z + 3));
  const isStripe = edge > 0.08 && edge < 0.11;
  const weave = 0.95 + 0.08 * noise(Math.floor(x * 160), Math.floor(z * 160));
  return scale(isStripe ? [0.55, 0.33, 0.2] : [0.66, 0.64, 0.6], weave);
}

function paintHills([x, y]: Vector): Vector {
  const hill = (height: number, width: number) => y < height + 0.07 * Math.sin(x * width);
  if (hill(1.42, 9)) return [0.1, 0.24, 0.3];
  if (hill(1.58, 13)) return [0.3, 0.46, 0.48];
  return Math.hypot(x + 1.2, y - 1.78) < 0.08 ? [0.9, 0.5, 0.2] : [0.86, 0.8, 0.68];
}

export function scale(vector: Vector, factor: number): Vector {
  return [vector[0] * factor, vector[1] * factor, vector[2] * factor];
}

function modulo(value: number, size: number) {
  return value - Math.floor(value / size) * size;
}

/** From 0 to 1, always the same for the same place. */
function noise(column: number, row: number) {
  return modulo(Math.sin(column * 127.1 + row * 311.7) * 43758.5453, 1);
}
