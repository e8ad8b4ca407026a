import { Hono } from 'hono';
import type { AddressType } from '../../src/profile/models/Address';
import { getDefaultAddress } from '../profile/addresses.ts';

/** Where a cart is sent, and its invoice: to the shopper's own address, unless told otherwise. */
export const addresses = new Hono()
  .get('/:kind{shippingaddress|billingaddress}', context => {
    const { cart, shopper } = context.var;
    const kind = context.req.param('kind');
    const type = kind.replace('address', '') as AddressType;
    return context.json(cart.addresses[kind] ?? getDefaultAddress(shopper, type));
  })
  .post('/:kind{shippingaddress|billingaddress}', async context => {
    const address = await context.req.json();
    context.var.cart.addresses[context.req.param('kind')] = address;
    return context.json(address);
  });
