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
  digitalReceiptEnabled: false,
  bestBuyThreshold: 4,
};

/** What the retailer can change without a new app. */
export const configuration = new Hono().get('/', context => context.json(values));
