import { Hono } from 'hono';
import { fail } from '../errors.ts';
import { findCategory } from './assortment/categories.ts';

/** Paths of the web site that show a search, which "queryAlgolia" writes as their address does. */
const searchPages: Record<string, { title: string; queryAlgolia: string }> = {
  '/smart-tv-55-pollici': {
    title: 'Smart TV da 55 pollici',
    queryAlgolia: 'q=smart tv&dFR[dimDiagonaleSchermo][0]=55 pollici',
  },
  '/notebook-sotto-500-euro': {
    title: 'Notebook sotto i 500 euro',
    queryAlgolia: 'q=notebook&nR[facetPrice][<=][0]=500',
  },
  '/super-sconti': {
    title: 'Super sconti',
    queryAlgolia: 'nR[discountPercentage][>=][0]=40',
  },
};

/** The products' categories, and the pages of the web site. */
export const catalogs = new Hono()
  .get('/tvkProductCatalog/Staged/categories/:code', context => {
    const code = context.req.param('code');
    const category = findCategory(code);
    if (category) return context.json(category);
    return fail(context, 404, 'UnknownIdentifierError', `There is no category ${code}`);
  })
  .get('/zelContentCatalog/Staged/pages', context => {
    const path = context.req.query('label') ?? '';
    if (Object.hasOwn(searchPages, path)) return context.json(searchPages[path]);
    return fail(context, 404, 'UnknownIdentifierError', `There is no page ${path}`);
  });
