import { AppModel, ask, context } from '#framework';

export interface AlgoliaQueryAttributes {
  /** The code of a canvas: a set of products that the retailer has put together. */
  id?: string;
  /** By which the search knows the rules of the canvas. */
  pk?: string;

  /** Of a page of the web site that shows a search: the search part of its address. */
  queryAlgolia?: string;
  title?: string;
}

/** What the server knows about a canvas or, without an id, about a page of the web site. */
export class AlgoliaQuery extends AppModel<AlgoliaQueryAttributes> {
  url() {
    const catalogs = `${this.composeBaseURL()}/catalogs`;
    if (!this.id) return `${catalogs}/zelContentCatalog/Staged/pages`;
    return `${catalogs}/tvkProductCatalog/Staged/categories/${encodeURIComponent(this.id)}`;
  }

  params() {
    return { fields: 'FULL' };
  }
}

/** Reads a canvas, once in every run of the app. Answers nothing when that fails. */
export async function algoliaInfoByCanvasCode(code: string) {
  const key = `algoliaInfoByCanvasCode:${code}`;
  const known = context.cache.get<AlgoliaQueryAttributes>(key);
  if (known) return known;

  const canvas = new AlgoliaQuery({ id: code });
  try {
    await ask(options => canvas.fetch({ ...options, network: `algolia:query:${code}` }));
  } catch {
    return undefined;
  }
  context.cache.set(key, canvas.attributes);
  return canvas.attributes;
}
