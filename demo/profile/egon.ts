import { Hono } from 'hono';
import type { SearchType } from '../../src/features/profile/models/EgonAddresses';
import { fail } from '../errors.ts';
import { autocomplete } from './autocomplete.ts';
import { normalize, type TypedAddress } from './normalize.ts';

/** Whoever lives here finds the service out of order. */
const brokenStreet = 'Via Guasta';

/** The outside service that knows the addresses of Italy. */
export const egon = new Hono()
  .get('/autocomplete', context => {
    const { searchType, digit = '', egonCode } = context.req.query();
    return context.json(autocomplete({ searchType: searchType as SearchType, digit, egonCode }));
  })
  .post('/normalize', context => {
    const address = context.req.query() as unknown as TypedAddress;
    if (address.street === brokenStreet) {
      return fail(context, 503, 'ServiceUnavailable', 'Il servizio degli indirizzi non risponde');
    }
    return context.json(normalize(address));
  });
