import type { User } from '../../account/models/User';
import type { AddressAttributes } from './Address';

const placeAttributes = [
  'postalCode',
  'district',
  'districtName',
  'town',
  'streetName',
  'streetNumber',
];

const verdictAttributes = [
  'normalizeStatus',
  'egonCodeCity',
  'egonCodeCivic',
  'egonCodeDepartment',
  'egonCodeStreet',
  'warnings',
];

/** Where the shopper lives, as a part of an address, and what the address service has said about it. */
export function readHome(user: User) {
  return read(user, [...placeAttributes, ...verdictAttributes]);
}

export function readPerson(user: User) {
  return read(user, ['firstName', 'lastName', 'phone', 'taxCode']);
}

/** What an address has in common with the profile if it is the shopper's home. */
export function readResident(user: User) {
  return read(user, [...placeAttributes, 'firstName', 'lastName', 'phone']);
}

function read(user: User, names: string[]): Partial<AddressAttributes> {
  return Object.fromEntries(names.map(name => [name, user.get(name as 'town')]));
}
