/*
 * Gathers the routers for stores under the paths that they answer to: three share the commerce
 * address as their prefix, the other three have fixed paths of their own.
 */
import { Hono } from 'hono';
import { commerce } from '../addresses.ts';
import { clickAndDrive } from './clickAndDrive.ts';
import { locator } from './locator.ts';
import { maps } from './maps.ts';
import { nearestStores } from './nearestStores.ts';
import { pictures } from './pictures.ts';
import { socialPages } from './socialPages.ts';

export const stores = new Hono()
  .route(commerce, locator)
  .route(`${commerce}/products`, nearestStores)
  .route(`${commerce}/clickanddrive`, clickAndDrive)
  .route('/services/maps', maps)
  .route('/services/social', socialPages)
  .route('/online/_ui/stores', pictures);
