import { endLeftOrders } from '../../checkout/models/leftOrders';
import { __, type Backbone, context, env, pubsub } from '../../framework';
import { CartMemory } from './CartMemory';
import type { Operations } from './Operations';
import { ServerCart } from './ServerCart';

/** How long a line surely has the number that the server told, in ms. */
const FRESH_TIME = 2000;

/** A cart that is somebody's: how it is found, read, begun and given up, each in its turn. */
export class ShopperCart extends ServerCart {
  private memory = new CartMemory(this.auth, this.operations);
  private readTime = 0;

  /** Whether the server has told all that is in it. Until then it may only seem empty. */
  isRead() {
    if (this.shownFor === env.API_USER_ANONYMOUS) return true;
    // What was chosen before the sign-in may still have to join it.
    return this.shownFor !== undefined && !this.memory.getGuid();
  }

  /** Finds the shopper's cart on the server and reads it, or begins one. */
  open() {
    return this.operate(this.find);
  }

  /** Leaves the cart at hand as it is and begins another one. */
  beginAnew() {
    return this.operate(() => {
      this.reset();
      return this.replace();
    });
  }

  /** Reads the cart again. Everybody hears of it by "cart:reload". */
  readAgain(options?: Backbone.ModelFetchOptions) {
    return this.use(() => this.read(options));
  }

  /** After the sign-in: what was in the cart before joins what the shopper's own cart holds. */
  joinAccount() {
    return this.operate(async () => {
      if (!this.isLogged()) throw new Error(__('È neccessario essere loggati'));
      if (this.isTheirs()) return; // a purchase by the wallet has seen to it
      const { configuration } = context;
      const isOrdered = !this.isEmpty() && configuration.get('removeOldAnonymousCartFlag');
      if (isOrdered) configuration.set('removeOldAnonymousCartFlag', false);
      if (isOrdered || (this.isRead() && this.isEmpty())) {
        this.memory.forgetGuid();
        this.clear();
      }
      await this.find();
    });
  }

  /** Gives the cart up and begins another one. */
  giveUp() {
    return this.use(async () => {
      const options = { customAction: 'delete', network: `${this.prefixNetwork}:delete` };
      try {
        await this.send(handlers => super.fetch({ ...options, ...handlers }));
      } catch (failure) {
        await this.find();
        if (this.isEmpty()) return; // Only the answer got lost.
        throw failure;
      }
      this.clear();
      await this.replace().catch(() => {}); // The next product begins one.
    });
  }

  /** Tells the id under which the shopper's cart is remembered. */
  recallCode() {
    return this.operate(() => this.memory.recall());
  }

  /** Remembers a cart as the shopper's: the one at hand, unless another id is given. */
  rememberCode(code?: string | null) {
    return this.operate(() => this.remember(code ?? this.getCode()));
  }

  fetch(options: Backbone.ModelFetchOptions = {}) {
    return super.fetch({
      ...options,
      success: (cart, answer, request) => {
        this.productsReferences.update();
        options.success?.(cart, answer, request);
      },
    });
  }

  /** Lets an order be made of it. Whatever is asked of the cart meanwhile waits for the end. */
  becomeOrder<Answer>(work: () => Promise<Answer>) {
    return this.operate(work);
  }

  /** Runs an operation in its turn. It takes its steps by `go` and `send`. */
  protected operate<Answer>(work: () => Promise<Answer>) {
    return this.operations.run(async () => {
      await endLeftOrders(this);
      return work.call(this);
    });
  }

  /** The same for what needs the shopper's cart, which is found first unless it is at hand. */
  protected use<Answer>(work: () => Promise<Answer>) {
    return this.operate(async () => {
      if (!this.isTheirs()) await this.find();
      return work();
    });
  }

  /** Takes a step, unless the shopper has left meanwhile. */
  protected go<Answer>(step: () => Promise<Answer>) {
    return this.operations.go(step);
  }

  /** Takes a step of an operation that asks the server, and gives what it answers. */
  send(request: Parameters<Operations['send']>[0]) {
    return this.operations.send(request);
  }

  /** Whoever has just signed in may still have another one, from before. */
  protected async find() {
    await this.findOwn();
    const guid = this.isLogged() && this.memory.getGuid();
    if (guid) await this.merge(guid);
  }

  /** Other devices may change the cart too, and with it the numbers of its lines. */
  protected async refresh() {
    if (Date.now() - this.readTime > FRESH_TIME) await this.find();
  }

  /** Reads the cart as a step of an operation. Others `readAgain`. */
  async read(options: Backbone.ModelFetchOptions = {}) {
    const network = `${this.prefixNetwork}:reload`;
    try {
      await this.send(handlers => this.fetch({ network, ...options, ...handlers }));
    } catch (failure) {
      this.shownFor = undefined;
      throw failure;
    }
    this.welcome();
  }

  /** Begins another cart in place of the one at hand, whose lines stay until the server has. */
  private async replace() {
    await this.begin();
    await this.remember(this.getCode());
    this.welcome();
  }

  /** From now on this is the shopper's cart as the server has it. */
  private welcome() {
    this.shownFor = this.getUserId();
    this.readTime = Date.now();
    pubsub.trigger('cart:reload', this);
  }

  /** Whether this is known to be the cart of the shopper for whom the operation runs. */
  private isTheirs() {
    const isMerged = !this.isLogged() || !this.memory.getGuid();
    return isMerged && this.shownFor === this.getUserId();
  }

  private async findOwn() {
    const id = await this.memory.recall();
    if (id && (await this.openById(id))) return;
    const newerId = this.isLogged() && (await this.memory.recallAnew());
    if (newerId && newerId !== id && (await this.openById(newerId))) return;

    await this.replace();
    if (!id) await this.read();
  }

  /** Reads the cart of an id, if the server has one. After any other failure nobody knows. */
  private async openById(id: string) {
    this.set(this.isLogged() ? { code: id } : { guid: id });
    try {
      await this.read();
      return true;
    } catch (failure) {
      if (isRefused(failure)) return false;
      throw failure;
    }
  }

  /**
   * Adds what was in a cart before the sign-in. The server does that only once, however often it is
   * asked: so the other cart is remembered until the end.
   */
  private async merge(oldAnonymousCart: string) {
    const { code } = this.attributes;
    try {
      await this.begin({ oldAnonymousCart });
    } catch (failure) {
      if (!isRefused(failure)) throw failure;
      return this.memory.forgetGuid(); // It is gone.
    }
    await this.read();
    if (this.get('code') !== code) await this.remember(this.getCode());
    this.memory.forgetGuid();
  }

  protected begin(customParams?: Backbone.PersistenceOptions['customParams']) {
    return this.send(handlers => this.save(null, { ...handlers, customParams }));
  }

  protected remember(code: string | null) {
    return this.memory.remember(code);
  }
}

/** The server has no such cart, or not for this shopper. */
function isRefused(failure: unknown) {
  return [400, 403, 404].includes((failure as JQuery.jqXHR).status);
}
