import { Hono } from 'hono';
import type { ConfigurationAttributes } from '../../src/shell/models/Configuration';

const values: ConfigurationAttributes = {
  storePickupEnabled: true,
  voucherEnabled: true,
  chatEnabled: true,
  chatTimeStart: '09:00',
  chatTimeEnd: '21:00',
  chatOfflineMessage: null,
  paypalExpressEnabled: true,
  digitalReceiptEnabled: true,
  klarnaClientId: 'demo',
  bestBuyThreshold: 8,
};

/**
 * What the retailer can change without a new app. A switch tries out other values (those that it
 * leaves out stay as they are), before a start of the app:
 *
 *     curl localhost:5173/demo/switches \
 *       -d '{ "path": "/zel", "body": { "digitalReceiptEnabled": false }, "times": 100 }'
 */
export const configuration = new Hono().get('/', context => context.json(values));
