/*
 * Joins the routers of this folder into one. `shop` mounts it at the root, so the addresses given
 * here are complete. Those under `commerce` first pass the token check that `shop` puts before
 * that prefix.
 */
import { Hono } from 'hono';
import { paths } from '../../config/paths.ts';
import { commerce } from '../addresses.ts';
import { configuration } from './configuration.ts';
import { instalments } from './instalments.ts';
import { leadtime } from './leadtime.ts';
import { cmsPages, pagePictures } from './pages.ts';
import { profileEnums } from './profileEnums.ts';
import { textDataBlock } from './textDataBlock.ts';

export const shell = new Hono()
  .route(commerce, configuration)
  .route(commerce + paths.pages, cmsPages)
  .route(commerce + paths.profileEnums, profileEnums)
  .route(`${commerce}/textDataBlock`, textDataBlock)
  .route(`${commerce}/leadtime`, leadtime)
  .route('/services/instalments', instalments)
  .route('/online/_ui/pages', pagePictures);
