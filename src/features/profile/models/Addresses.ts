import { AppCollection, ask } from '#framework';
import { paths } from '../../../../config/paths';
import { type OwnedOptions, requireUser } from '../../account/models/requireUser';
import type { User } from '../../account/models/User';
import { Address, type AddressType } from './Address';

interface AddressesOptions extends OwnedOptions {
  type?: AddressType;
}

/** All addresses of a shopper of one kind. */
export class Addresses extends AppCollection<Address> {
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

  isReadable(answer: unknown) {
    return Array.isArray((answer as { addresses?: object[] } | null)?.addresses);
  }

  parse({ addresses }: { addresses: object[] }) {
    return addresses;
  }

  /** Finds an address on the server by its `getTypedText`. Of several that are alike one stays. */
  async findSaved(text: string) {
    const alike = (await this.readAgain()).filter(address => address.getTypedText() === text);
    const saved = alike.find(address => address.isDefault()) ?? alike[0];
    const twins = alike.filter(address => address !== saved);
    for (const twin of twins) await ask(handlers => twin.destroy(handlers)).catch(() => {});
    return saved?.attributes;
  }

  /** Whether the server has it no more. */
  async isGone(address: Address) {
    return !(await this.readAgain()).get(address.id);
  }

  /** What stands on the server now. The addresses on show stay as they are. */
  private async readAgain() {
    const { parent, type } = this;
    const book = new Addresses([], { parent, type });
    await ask(handlers => book.fetch(handlers));
    return book;
  }

  getDefault() {
    return this.find(address => address.isDefault());
  }
}
