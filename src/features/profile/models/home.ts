import type { User } from '../../account/models/User';
import type { AddressAttributes } from './Address';

/** Where somebody lives, and what the address service has said about it. */
const placeAttributes = [
  'postalCode',
  'district',
  'districtName',
  'town',
  'streetName',
  'streetNumber',
  'normalizeStatus',
  'egonCodeCity',
  'egonCodeCivic',
  'egonCodeDepartment',
  'egonCodeStreet',
  'warnings',
];

/** Where the shopper lives, as a part of an address. */
export function readHome(user: User): Partial<AddressAttributes> {
  return Object.fromEntries(placeAttributes.map(name => [name, user.get(name as 'town')]));
}

export function readPerson(user: User) {
  const { firstName, lastName, phone, taxCode } = user.attributes;
  return { firstName, lastName, phone, taxCode } as Partial<AddressAttributes>;
}
