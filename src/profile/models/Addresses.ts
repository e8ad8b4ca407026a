/*
 * Loads the addresses of one user and one type from a path below that user's own resource, and
 * unwraps the list from the server's answer.
 */
import { paths } from '../../../config/paths';
import { type OwnedOptions, requireUser } from '../../account/models/requireUser';
import type { User } from '../../account/models/User';
import { AppCollection } from '../../framework';
import { Address, type AddressType } from './Address';

interface AddressesOptions extends OwnedOptions {
  type?: AddressType;
}

/** All addresses of a shopper of one kind. */
export class Addresses extends AppCollection<Address> {
  /**
   * With declare no field is emitted; a real one would reset what preinitialize sets during the
   * base constructor.
   */
  declare parent: User;
  declare type: AddressType;

  preinitialize(_records?: object[], { parent, type = 'shipping' }: AddressesOptions = {}) {
    this.parent = requireUser(parent, 'Addresses');
    this.type = type;
    this.model = Address;
  }

  url() {
    return this.parent.getResourceUrl(`${paths.addresses}/${this.type}`);
  }

  /**
   * An empty list passes; null or an answer without an array doesn't.
   */
  isReadable(answer: unknown) {
    return Array.isArray((answer as { addresses?: object[] } | null)?.addresses);
  }

  parse({ addresses }: { addresses: object[] }) {
    return addresses;
  }

  getDefault() {
    return this.find(address => address.isDefault());
  }
}
