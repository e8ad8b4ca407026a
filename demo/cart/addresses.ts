import { Hono } from 'hono';
import { ownAddresses } from '../profile/defaultAddresses.ts';

/** Where a cart is sent, and its invoice: to the shopper's own address, unless told otherwise. */
export const addresses = new Hono()
  .get('/:kind{shippingaddress|billingaddress}', context => {
    const { cart, shopper } = context.var;
    const kind = context.req.param('kind');
    return context.json(cart.addresses[kind] ?? ownAddresses.get(shopper)[kind] ?? {});
  })
  .post('/:kind{shippingaddress|billingaddress}', async context => {
    const address = await context.req.json();
    context.var.cart.addresses[context.req.param('kind')] = address;
    return context.json(address);
  });
