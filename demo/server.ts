import { Hono } from 'hono';
import { requireOwner, requireToken } from './account/access.ts';
import { account } from './account/index.ts';
import { commerce, findFolder } from './addresses.ts';
import { analytics } from './analytics/index.ts';
import { cart } from './cart/index.ts';
import { catalogue } from './catalogue/index.ts';
import { checkout } from './checkout/index.ts';
import { engagement } from './engagement/index.ts';
import { fail } from './errors.ts';
import { home } from './home/index.ts';
import { loyalty } from './loyalty/index.ts';
import { orders } from './orders/index.ts';
import { writeOrigin } from './origin.ts';
import { profile } from './profile/index.ts';
import { shell } from './shell/index.ts';
import { webSite } from './shell/webSite.ts';
import { stores } from './stores/index.ts';
import { applySwitches, switches } from './switches.ts';

/**
 * Stands in for the retailer's servers and the outside services. Its state lives in memory: every
 * start begins with the same shop.
 *
 * To add an endpoint, ask for it: the answer names the folder it belongs to. Write it there, in a
 * file for each resource, and mount it in the folder's `index.ts`. A new folder joins below, above
 * those that answer shorter beginnings of its addresses.
 */
export const shop = new Hono()
  .route('/demo/switches', switches)
  .use(applySwitches)
  .use(writeOrigin)
  .use(`${commerce}/*`, requireToken)
  .use(`${commerce}/users/:user/*`, requireOwner)
  .route('/', shell)
  .route('/', profile)
  .route('/', account)
  .route('/', loyalty)
  .route('/', home)
  .route('/', stores)
  .route('/', catalogue)
  .route('/', checkout)
  .route('/', orders)
  .route('/', analytics)
  .route('/', cart)
  .route('/', engagement)
  .route('/online', webSite)
  .all('*', context => {
    const { method, path } = context.req;
    const folder = findFolder(path) ?? '?';
    const advice = `demo/${folder}/ should answer ${method} ${path}, or name its folder in addresses.ts`;
    return fail(context, 501, 'NotBuiltYet', advice);
  })
  .onError((error, context) => {
    console.error(error);
    return fail(context, 500, 'UnknownError');
  });
