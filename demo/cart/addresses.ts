/*
 * Reads and replaces the shipping or billing address of the cart in the request's context. What is
 * posted is stored on the cart as it comes and from then on hides the shopper's default address.
 */
import { Hono } from 'hono';
import type { AddressType } from '../../src/features/profile/models/Address';
import { getDefaultAddress } from '../profile/addresses.ts';
import type { Cart } from './carts.ts';

/** Where a cart is sent, and its invoice: to the shopper's own address, unless told otherwise. */
export function getCartAddress(shopper: string, cart: Cart, type: AddressType) {
  return cart.addresses[`${type}address`] ?? getDefaultAddress(shopper, type);
}

export const addresses = new Hono()
  .get('/:kind{shippingaddress|billingaddress}', context => {
    const { cart, shopper } = context.var;
    // Turns `shippingaddress` into `shipping`; `getCartAddress` puts the ending back to find the
    // key under which the other route stores.
    const type = context.req.param('kind').replace('address', '') as AddressType;
    return context.json(getCartAddress(shopper, cart, type));
  })
  .post('/:kind{shippingaddress|billingaddress}', async context => {
    const address = await context.req.json();
    context.var.cart.addresses[context.req.param('kind')] = address;
    return context.json(address);
  });
