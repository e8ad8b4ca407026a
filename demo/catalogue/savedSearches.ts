/*
 * Keeps the saved searches of shoppers in memory and lets them be listed, added, replaced and
 * deleted. Each handler first gets the Map of the current shopper, from id to search, so an id is
 * looked up among that shopper's own searches.
 */
import { Hono } from 'hono';
import type { SavedSearch } from '../../src/features/catalogue/models/SavedSearches';
import { fail } from '../errors.ts';
import { ShopperMap } from '../ShopperMap.ts';

type Search = SavedSearch['attributes'];

const firstSearches: Search[] = [
  {
    id: '1',
    title: 'TV grandi in promozione',
    query: 'smart tv',
    filters: { facetPromotion: ['In promozione'], facetPrice: [[500, 2000]] },
    fixedFilters: {},
    sort: 'price_asc',
  },
  {
    id: '2',
    title: 'Notebook da gioco',
    query: '',
    filters: { facetAvailability: ['Disponibili'] },
    fixedFilters: { 'categories.lvl3': ['C1103'] },
    sort: 'relevance',
  },
];

/** By their ids. */
const searches = new ShopperMap(
  username =>
    new Map(
      username === 'giulia@example.com' ? firstSearches.map(search => [search.id, search]) : [],
    ),
);

/** The searches that a shopper has kept in the account. */
export const savedSearches = new Hono()
  .get('/', context => {
    return context.json({ savedSearches: [...searches.get(context.var.shopper).values()] });
  })
  .post('/', async context => {
    // The new id comes after the spread, so it replaces one that the body may carry.
    const search: Search = { ...(await context.req.json()), id: crypto.randomUUID() };
    searches.get(context.var.shopper).set(search.id, search);
    return context.json(search, 201);
  })
  .put('/:id', async context => {
    const id = context.req.param('id');
    const own = searches.get(context.var.shopper);
    if (!own.has(id)) return fail(context, 404, 'UnknownIdentifierError', 'Ricerca non trovata');
    // The id of the path wins over one in the body, which keeps the key and the id equal.
    const search: Search = { ...(await context.req.json()), id };
    // Setting a key that exists keeps its place in the Map, so the list does not change its order.
    own.set(id, search);
    return context.json(search);
  })
  .delete('/:id', context => {
    // An id that is not there is no error: deleting twice gives the same answer.
    searches.get(context.var.shopper).delete(context.req.param('id'));
    return context.json({});
  });
