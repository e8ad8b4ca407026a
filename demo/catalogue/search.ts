import { Hono } from 'hono';
import config from '../../config/config.json' with { type: 'json' };
import { paths } from '../../config/paths.ts';
import type { SearchQuery } from '../../src/features/catalogue/models/Algolia';
import settings from '../settings.json' with { type: 'json' };
import { searchProducts } from './search/searchIndex.ts';
import { suggest } from './search/suggestions.ts';

/** The hosted search: one request carries several queries, and is answered by as many results. */
export const search = new Hono().post(paths.searchQueries, async context => {
  const { req } = context;
  if (
    req.header('x-search-application-id') !== config.ALGOLIA_APPLICATION_ID ||
    req.header('x-search-api-key') !== settings.secrets.ALGOLIA_API_KEY
  ) {
    return context.json({ message: 'Invalid Application-ID or API key' }, 403);
  }
  const { requests }: { requests: SearchQuery[] } = await req.json();
  try {
    return context.json({ results: requests.map(answerQuery) });
  } catch (error) {
    if (!(error instanceof SyntaxError)) throw error;
    return context.json({ message: error.message }, 400);
  }
});

/** Every environment has its own indexes. Those of products have names of one kind. */
function answerQuery(query: SearchQuery) {
  const isForProducts = query.indexName.startsWith(`${config.ALGOLIA_INDEX}_`);
  return isForProducts ? searchProducts(query) : suggest(query);
}
