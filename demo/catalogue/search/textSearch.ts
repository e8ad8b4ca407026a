import MiniSearch, { type Options } from 'minisearch';

interface Entry {
  id: string;
  /** From 0 to 1: decides between entries that fit the words equally well. */
  popularity: number;
}

/**
 * Finds entries by words, as shoppers write them: plurals and accents make no difference, and a word
 * may be unfinished. Typing errors are forgiven when nothing has these words without them.
 */
export function createTextSearch<Item extends Entry>(
  items: Item[],
  boost: Partial<Record<keyof Item, number>>,
) {
  const options: Options<Item> = { fields: Object.keys(boost), processTerm: toStem };
  const index = new MiniSearch<Item>(options);
  index.addAll(items);
  const popularity = new Map(items.map(item => [item.id, item.popularity]));

  /** The ids, the best first. */
  return (query: string) => {
    const search = (allowsErrors: boolean) =>
      index.search(query, {
        combineWith: 'AND',
        boost: boost as Record<string, number>,
        boostDocument: id => 1 + popularity.get(id)!,
        bm25: { k: 1.2, b: 0, d: 0.5 }, // a long title is no worse than a short one
        prefix: true,
        fuzzy: word => allowsErrors && countErrors(word),
      });
    const exact = search(false);
    return (exact.length > 0 ? exact : search(true)).map(({ id }) => id as string);
  };
}

/** A wrong digit is another product. */
function countErrors(word: string) {
  if (/\d/.test(word) || word.length < 4) return 0;
  return word.length < 6 ? 1 : 2;
}

/** "Lavatrici" and "lavatrice" give "lavatric", and "caffè" gives "caff". */
function toStem(word: string) {
  return removeAccents(word.toLowerCase()).replace(/(?<=.{4})h?[aeiou]+$/, '');
}

/** The text keeps its length. */
export function removeAccents(text: string) {
  return text.normalize('NFD').replace(/\p{Mark}/gu, '');
}
