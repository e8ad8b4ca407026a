/*
 * Keeps one address for parcels and one for invoices for each shopper, under the same word that
 * ends the path. Reading gives an empty record where there is none. Saving changes the object that
 * ownAddresses.get returns, so the map has to hand back the same one next time.
 */
import { Hono } from 'hono';
import type { AddressAttributes } from '../../src/profile/models/Address';
import { ShopperMap } from '../ShopperMap.ts';

export type AddressRecord = Partial<AddressAttributes>;

const home: AddressRecord = {
  phone: '3331234567',
  streetName: 'Via Torino',
  streetNumber: '21',
  postalCode: '20123',
  town: 'Milano',
  district: 'MI',
  districtName: 'Milano',
  countryIso: 'it',
  defaultAddress: true,
};

/** Where each shopper gets parcels and invoices, by the last part of its address on the server. */
export const ownAddresses = new ShopperMap((username): Record<string, AddressRecord> => {
  if (username !== 'giulia@example.com') return {};
  return {
    shippingaddress: {
      ...home,
      addressId: '1',
      firstName: 'Giulia',
      lastName: 'Ferretti',
      shippingAddress: true,
    },
    billingaddress: {
      ...home,
      addressId: '2',
      companyName: 'Giulia Ferretti',
      taxCode: 'FRRGLI88E49F205K',
      billingAddress: true,
    },
  };
});

export const defaultAddresses = new Hono()
  .get('/:kind{shippingaddress|billingaddress}', context => {
    return context.json(ownAddresses.get(context.var.shopper)[context.req.param('kind')] ?? {});
  })
  .post('/:kind{shippingaddress|billingaddress}', async context => {
    const known = ownAddresses.get(context.var.shopper);
    const kind = context.req.param('kind');
    const changes: AddressRecord = await context.req.json();
    // The order of the spreads matters: old fields stay unless the request has them, and the fresh
    // id yields to one that is sent. Posting only a town keeps the street but changes the id.
    known[kind] = { ...known[kind], addressId: crypto.randomUUID(), ...changes };
    return context.json(known[kind]);
  });
