import { Hono } from 'hono';
import { paths } from '../config/paths.ts';
import { adServer } from './adServer.ts';
import { algolia } from './algolia.ts';
import { catalogs } from './catalogs.ts';
import { documents } from './catalogue/documents.ts';
import { configuration } from './configuration.ts';
import { fail } from './errors.ts';
import { leadtime } from './leadtime.ts';
import { onBoarding } from './onBoarding.ts';
import { writeOrigin } from './origin.ts';
import { cmsPages, pagePictures } from './pages.ts';
import { pictures } from './pictures/routes.ts';
import { products } from './products.ts';
import { profileEnums } from './profileEnums.ts';
import { prudsys } from './prudsys.ts';
import { search } from './search.ts';
import { applySwitches, switches } from './switches.ts';
import { textDataBlock } from './textDataBlock.ts';
import { requireToken, token } from './token.ts';

const commerce = new Hono()
  .use(requireToken)
  .route('/', configuration)
  .route('/onBoarding', onBoarding)
  .route(paths.pages, cmsPages)
  .route('/textDataBlock', textDataBlock)
  .route('/leadtime', leadtime)
  .route(paths.profileEnums, profileEnums)
  .route('/products', products)
  .route('/catalogs', catalogs)
  .route('/algolia', algolia)
  .route('/adServer', adServer)
  .route('/prudsys', prudsys);

/**
 * Stands in for the retailer's servers and the outside services. Its state lives in memory: every
 * start begins with the same shop.
 */
export const shop = new Hono()
  .route('/demo/switches', switches)
  .use(applySwitches)
  .use(writeOrigin)
  .route('/b2ccommercews/oauth/token', token)
  .route('/b2ccommercews/v2/zel', commerce)
  .route('/services/search', search)
  .route('/online/_ui/pages', pagePictures)
  .route('/online/_ui/documents', documents)
  .route('/online/_ui', pictures)
  .all('*', context => {
    const { method, path } = context.req;
    return fail(context, 501, 'NotBuiltYet', `${findFile(path)} should answer ${method} ${path}`);
  });

/** `/stores` belongs in `demo/stores.ts`, `/users/anonymous/carts/17` in `demo/carts.ts`. */
function findFile(path: string) {
  const [first, , third] = path.replace(/^\/(b2ccommercews\/v2\/zel|services)\//, '').split('/');
  return `demo/${first === 'users' && third ? third : first}.ts`;
}
