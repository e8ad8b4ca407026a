import type { BufferGeometry } from 'three';

/** A shape in one colour, where it belongs in the model. Lengths are in metres. */
export interface Part {
  geometry: BufferGeometry;
  /** Such as "#c63a42". */
  color: string;
  metalness?: number;
  roughness?: number;
  /** Shines by itself, as screens do. */
  isLit?: boolean;
}

const FLOAT = 5126;
const UNSIGNED_INT = 5125;
const JSON_CHUNK = 0x4e4f534a;
const BINARY_CHUNK = 0x004e4942;

/** Writes a model as binary glTF 2.0. */
export function writeGlb(parts: Part[]) {
  const numbers: (Float32Array | Uint32Array)[] = [];
  const bufferViews: object[] = [];
  const accessors: object[] = [];
  let size = 0;
  const add = (list: Float32Array | Uint32Array, accessor: object) => {
    bufferViews.push({ buffer: 0, byteOffset: size, byteLength: list.byteLength });
    size += list.byteLength;
    numbers.push(list);
    return accessors.push({ bufferView: numbers.length - 1, ...accessor }) - 1;
  };

  const primitives = parts.map(({ geometry }, material) => {
    const addVectors = (name: string, limits?: object) => {
      const { array, count } = geometry.getAttribute(name);
      const vectors = new Float32Array(array);
      return add(vectors, { componentType: FLOAT, count, type: 'VEC3', ...limits });
    };
    geometry.computeBoundingBox();
    const { min, max } = geometry.boundingBox!;
    const corners = new Uint32Array(geometry.index!.array);
    return {
      attributes: {
        POSITION: addVectors('position', { min: min.toArray(), max: max.toArray() }),
        NORMAL: addVectors('normal'),
      },
      indices: add(corners, {
        componentType: UNSIGNED_INT,
        count: corners.length,
        type: 'SCALAR',
      }),
      material,
    };
  });

  const description = {
    asset: { version: '2.0' },
    extensionsUsed: ['KHR_materials_unlit'],
    scene: 0,
    scenes: [{ nodes: [0] }],
    nodes: [{ mesh: 0 }],
    meshes: [{ primitives }],
    materials: parts.map(describeMaterial),
    accessors,
    bufferViews,
    buffers: [{ byteLength: size }],
  };
  return joinChunks(JSON.stringify(description), numbers, size);
}

function describeMaterial({ color, metalness = 0, roughness = 0.4, isLit }: Part) {
  return {
    pbrMetallicRoughness: {
      baseColorFactor: [...readColor(color), 1],
      metallicFactor: metalness,
      roughnessFactor: roughness,
    },
    extensions: isLit ? { KHR_materials_unlit: {} } : undefined,
  };
}

/** The format counts in light, where half as bright is half the number. */
function readColor(color: string) {
  return [1, 3, 5].map(start => (Number.parseInt(color.slice(start, start + 2), 16) / 255) ** 2.2);
}

/** Every chunk begins with its length and its kind, and ends at a multiple of four. */
function joinChunks(json: string, numbers: (Float32Array | Uint32Array)[], size: number) {
  const text = new TextEncoder().encode(json.padEnd(Math.ceil(json.length / 4) * 4));
  const head = [0x46546c67, 2, 12 + 8 + text.length + 8 + size];
  return new Blob([
    new Uint32Array([...head, text.length, JSON_CHUNK]),
    text,
    new Uint32Array([size, BINARY_CHUNK]),
    ...(numbers as BlobPart[]),
  ]);
}
