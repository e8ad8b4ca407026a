import type { SearchQuery } from '../../../src/features/catalogue/models/Algolia';
import { departments } from '../assortment/catalogue.ts';
import { createTextSearch, removeAccents } from './textSearch.ts';

/** What shoppers may want to search for: a kind of product, alone or by one maker. */
const texts = departments
  .flatMap(({ groups }) => groups.flatMap(({ kinds }) => kinds))
  .flatMap(({ name, brands }) => [name, ...brands.map(brand => `${name} ${brand}`)])
  .map(text => text.toLowerCase());

const findTexts = createTextSearch(
  texts.map(text => ({ id: text, text, popularity: 1 / text.length })),
  { text: 1 },
);

/** Completes what a shopper is typing. */
export function suggest({ query, params }: SearchQuery) {
  const { page = 0, hitsPerPage = 20 } = params;
  const found = findTexts(query);
  const hits = found
    .slice(page * hitsPerPage, (page + 1) * hitsPerPage)
    .map(text => ({ objectID: text, query: text, highlight: highlight(text, query) }));
  return { hits, nbHits: found.length, facets: {} };
}

/** Marks what has been typed: "lava" and "lavatrici samondo" give "<em>lava</em>trici samondo". */
function highlight(text: string, query: string) {
  const typed = removeAccents(query.toLowerCase()).split(/\s+/);
  return text.replace(/\S+/g, word => {
    const letters = removeAccents(word);
    const start = typed.find(part => part && letters.startsWith(part)) ?? '';
    return start ? `<em>${word.slice(0, start.length)}</em>${word.slice(start.length)}` : word;
  });
}
