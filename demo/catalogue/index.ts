/*
 * Joins the parts of the catalogue into one app by giving each a prefix. The parts know only the
 * rest of their paths: "/:code/:name" of the documents answers at
 * "/online/_ui/documents/:code/:name".
 */
import { Hono } from 'hono';
import { paths } from '../../config/paths.ts';
import { commerce } from '../addresses.ts';
import { adServer } from './adServer.ts';
import { algolia } from './algolia.ts';
import { catalogs } from './catalogs.ts';
import { documents } from './documents.ts';
import { pictures } from './pictures.ts';
import { presentations } from './presentations.ts';
import { products } from './products.ts';
import { prudsys } from './prudsys.ts';
import { reviews } from './reviews.ts';
import { savedSearches } from './savedSearches.ts';
import { search } from './search.ts';

/**
 * The prefix of the saved searches contains a parameter, :user, so these are addressed per user.
 */
export const catalogue = new Hono()
  .route(`${commerce}/products`, products)
  .route(`${commerce}/catalogs`, catalogs)
  .route(`${commerce}/algolia`, algolia)
  .route(`${commerce}/adServer`, adServer)
  .route(`${commerce}/prudsys`, prudsys)
  .route(`${commerce}/users/:user/${paths.savedSearches}`, savedSearches)
  .route('/services/search', search)
  .route('/services/reviews', reviews)
  .route('/services/flixmedia', presentations)
  .route('/online/_ui/documents', documents)
  .route('/online/_ui', pictures);
