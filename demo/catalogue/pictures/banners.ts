import { departments, listProducts } from '../assortment/catalogue.ts';
import { mix } from './colors.ts';
import { drawModel, frame } from './frame.ts';
import { getDepartmentColor } from './productPictures.ts';

/** Where so many products stand: their left and upper edges, and their sizes. */
const arrangements: Record<number, [x: number, y: number, size: number][]> = {
  1: [[50, 0, 300]],
  2: [
    [0, 30, 240],
    [160, 30, 240],
  ],
  3: [
    [0, 0, 215],
    [185, 0, 215],
    [85, 70, 230],
  ],
};

/** What a category of the first or second level has to offer, in front of nothing. */
export function drawCategory(code: string) {
  const kinds = listKinds(code).slice(0, 3);
  if (kinds.length === 0) return undefined;
  const places = arrangements[kinds.length]!;
  const models = kinds.map((kind, index) =>
    drawModel(
      { kind, color: kind.colors[index] ?? kind.colors[0]!, variant: index },
      ...places[index]!,
    ),
  );
  return frame([0, 0, 400, 300], models.join(''), 160);
}

/** From a department one kind of each group. */
function listKinds(code: string) {
  const department = departments.find(({ code: own }) => own === code);
  if (department) return department.groups.map(({ kinds }) => kinds[0]!);
  const groups = departments.flatMap(({ groups }) => groups);
  return groups.find(({ code: own }) => own === code)?.kinds ?? [];
}

/**
 * The most wanted products of a category or a promotion, if possible of several kinds. On the left
 * there is room for a text.
 */
export function drawBanner(code: string) {
  const [front, left, right] = chooseShowpieces(code);
  if (!front || !left || !right) return undefined;
  const color = getDepartmentColor(front);
  return frame(
    [0, 0, 800, 400],
    `<path d="M0 0h800v400H0z" fill="${mix(color, '#ffffff', 0.45)}"/>
    <circle cx="600" cy="170" r="230" fill="${mix(color, '#ffffff', 0.62)}"/>
    <path d="M0 330h800v70H0z" fill="${mix(color, '#ffffff', 0.2)}"/>
    ${drawModel(left, 380, 62, 240)}${drawModel(right, 570, 62, 240)}${drawModel(front, 460, 110, 270)}`,
    400,
  );
}

/** The most wanted products of a category or a promotion: first one of each kind, then the others. */
export function chooseShowpieces(code: string) {
  const products = listProducts(code);
  const kinds = [...new Set(products.map(({ kind }) => kind))];
  const firstOfEach = kinds.map(kind => products.find(product => product.kind === kind)!);
  return new Set([...firstOfEach, ...products]);
}
