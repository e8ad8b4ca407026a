import type { Model } from '../../backbone';
import type { ListView } from './ListView';

/** Where an item stands. Its column needs no pixels: it is as wide as the list makes it. */
export interface Position<Item extends Model = Model> {
  model: Item;
  index: number;
  column: number;
  /** Pixels from the start of the list's content. */
  start: number;
}

export interface Group {
  group: unknown;
  /** Pixels from the end of the header before it. */
  margin: number;
  size: number;
}

/** The places of all items and group headers of a list, and the length of its content. */
export interface ListLayout<Item extends Model = Model> {
  positions: Position<Item>[];
  groups: Group[];
  containerSize: number;
}

/** Places the items row after row. A row is as long as its longest item; a group starts a new one. */
export function calculateLayout<Item extends Model>(list: ListView<Item>): ListLayout<Item> {
  const { options, state } = list;
  const { groupBy, itemsPerRow, headerSize } = options;
  const isVertical = list.isVertical();
  const itemSize = isVertical ? options.itemHeight : options.itemWidth;
  const groupSize = isVertical ? options.groupHeight : options.groupWidth;

  const positions: Position<Item>[] = [];
  const groups: Group[] = [];
  let rowStart = headerSize;
  let rowSize = 0;
  let column = 0;
  let headerEnd = 0;

  const closeRow = () => {
    rowStart += rowSize;
    rowSize = 0;
    column = 0;
  };

  list.collection.models.forEach((model, index) => {
    const group = typeof groupBy === 'string' ? model.get(groupBy) : groupBy?.(model);
    if (group !== undefined && group !== null && group !== groups.at(-1)?.group) {
      closeRow();
      const size = getSize(list.getListGroupSizeWithOptions({ group, state }), groupSize);
      groups.push({ group, margin: rowStart - headerEnd, size });
      rowStart += size;
      headerEnd = rowStart;
    }

    positions.push({ model, index, column, start: rowStart });
    const size = list.getListItemSizeAtIndexWithOptions(index, { model, state });
    rowSize = Math.max(rowSize, getSize(size, itemSize));
    column += 1;
    if (column === itemsPerRow) closeRow();
  });
  closeRow();

  return { positions, groups, containerSize: rowStart };
}

/** The last item that starts at an offset or before it, or else the first one. Without items -1. */
export function findItemAt(positions: Position[], offset: number) {
  let low = 0;
  let high = positions.length - 1;
  while (low < high) {
    const middle = Math.ceil((low + high) / 2);
    if (positions[middle]!.start <= offset) low = middle;
    else high = middle - 1;
  }
  return Math.min(low, positions.length - 1);
}

/** Lists that work out their sizes from a model may find none, or NaN. */
function getSize(size: number | undefined, standard: number) {
  return size !== undefined && size >= 0 ? size : standard;
}
