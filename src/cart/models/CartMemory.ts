import { getUser } from '../../account/models/getUser';
import type { HybrisAuth } from '../../account/models/HybrisAuth';
import { call, calledOff, context } from '../../framework';
import type { Operations } from './Operations';

/** Where the device keeps the cart of a shopper who isn't signed in. */
const guidKey = 'cart:guid';

/** Knows which cart is the shopper's: for who is signed in the account remembers it. */
export class CartMemory {
  constructor(
    private auth: HybrisAuth,
    private operations: Operations,
  ) {}

  /** The cart that was begun on this device without an account. */
  getGuid() {
    return context.settings.get<string>(guidKey);
  }

  forgetGuid() {
    context.settings.remove(guidKey);
  }

  async recall() {
    if (!this.operations.isLogged()) return this.getGuid();
    return (await this.loadUser()).getPreference('cartCode');
  }

  /** Asks the server: another device of the shopper may have begun the next cart. */
  async recallAnew() {
    const { preference } = await this.loadUser();
    const network = 'user:preference:read';
    await this.operations.send(handlers => preference.fetch({ network, ...handlers }));
    return preference.get('cartCode');
  }

  async remember(cartCode: string | null) {
    if (!this.operations.isLogged()) return context.settings.set(guidKey, cartCode);
    const user = await this.loadUser();
    try {
      await this.operations.go(() => call(done => user.setPreference({ cartCode }, done)));
    } catch (failure) {
      user.preference.unset('cartCode'); // Only the server knows now.
      throw failure;
    }
  }

  private loadUser() {
    return this.operations.go(async () => {
      const user = await getUser(this.auth);
      if (!user) throw calledOff; // left meanwhile
      return user;
    });
  }
}
