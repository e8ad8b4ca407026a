import { __, type AjaxError, ask, type Backbone, context, env } from '#framework';
import { report, writeTimestamp } from '#shell';
import type { HybrisAuth } from '../../account/models/HybrisAuth';
import { leaveByForce } from '../../account/models/loadUser';
import { type BaseProduct, NO_PRICE } from '../../catalogue/models/BaseProduct';
import { Bundle } from '../../catalogue/models/Bundles';
import { Product } from '../../catalogue/models/Product';
import { endLeftOrders } from '../../checkout/models/leftOrders';
import type { StoreRecord } from '../../stores/models/Store';
import { CartEntry } from './CartEntries';
import type { CartAttributes } from './CartRecord';
import { type Choices, listChoices, type Topic, tellLosses } from './losses';
import { ServerCart } from './ServerCart';
import { getGuestCart, shoppersCart } from './shoppersCart';

/** How long a line surely has the number that the server told, in ms. */
const FRESH_TIME = 2000;

/** The number of a line, from 0, or the line itself: a sign-in may give it another number. */
export type LineReference = CartEntry | number | null | undefined;

interface ChangeOptions {
  /**
   * Whether the cart is as it was wanted. Then a change that has failed was done nevertheless: only
   * its answer got lost, or the browser has sent it twice and the second one was refused.
   */
  isDone?(): boolean;
  /** Fails also when the cart can't be read afterwards. */
  mustReload?: boolean;
  /** What the shopper wants changed. They read what else has gone by it. */
  about?: Topic[];
}

interface LineChangeOptions extends Omit<ChangeOptions, 'isDone'> {
  /** Whether the line is as it was wanted. It may have gone. */
  isDone?(line?: CartEntry): boolean;
  /** What the shopper reads when it has. */
  lineMissing?: string;
}

interface AdditionOptions extends Pick<ChangeOptions, 'about'> {
  // Where the product was added, for the trackers:
  screenName?: string;
  fromAR?: boolean;
  itemListName?: string;
}

/** How a cart comes to its shopper. */
export interface Delivery {
  /** Such as "ConsegnaBase". */
  mode: string;
  /** What the server calls that. */
  name?: string;
  /** Where it will be collected. */
  store?: StoreRecord;
}

/** How a cart is found on the server and remembered, in steps of its operations. */
export interface CartFinder {
  /** Reads it, or begins one. */
  find(cart: FillableCart): Promise<void>;
  /** Takes it along into the account of a shopper who has just signed in, to come as they want. */
  join(cart: FillableCart, delivery?: Delivery): Promise<void>;
  remember(cart: FillableCart, code: string | null): Promise<void>;
  /** The server has told what the cart is like. */
  follow(cart: FillableCart): void;
}

/**
 * A cart takes products, services and coupons. Each change is an operation: it waits for its turn,
 * finds the cart, and reads in the end what the server has made of it.
 */
export abstract class FillableCart extends ServerCart {
  private finder: CartFinder;
  /** Tells what has gone by the last change, as soon as the cart was read. */
  private tellNext?: () => void;

  constructor(
    attributes?: Partial<CartAttributes>,
    { finder = shoppersCart, auth }: { finder?: CartFinder; auth?: HybrisAuth } = {},
  ) {
    super(attributes, { auth });
    this.finder = finder;
  }

  /** Whether the server has told all that is in it. Until then it may only seem empty. */
  isRead() {
    if (this.shownFor === env.API_USER_ANONYMOUS) return true;
    // What was chosen before the sign-in may still have to join it.
    return this.shownFor !== undefined && !getGuestCart();
  }

  /** Whether the server was asked in vain what is in it. While it is being asked, nobody knows. */
  isUnreadable() {
    return !this.isRead() && this.operations.areOver;
  }

  /** Finds the cart on the server and reads it, or begins one. */
  open() {
    return this.operate(() => this.find());
  }

  /** What was in it is ordered: from now on nobody knows what the shopper's next cart holds. */
  handOver({ getsNextCart = true } = {}) {
    this.end();
    if (getsNextCart) this.open().catch(() => {});
  }

  /** Leaves the cart at hand as it is and begins another one. */
  beginAnew() {
    return this.operate(() => {
      this.reset();
      return this.replace();
    });
  }

  /** The next cart is another one. Triggers "end". */
  private end() {
    this.clear();
    this.trigger('end');
  }

  clear(...args: Parameters<ServerCart['clear']>) {
    this.tellNext = undefined;
    return super.clear(...args);
  }

  /** Reads the cart again. Everybody hears of it by "cart:reload". */
  readAgain(options?: Backbone.ModelFetchOptions) {
    return this.use(() => this.read(options));
  }

  /**
   * After the sign-in: what was in the cart before joins what the shopper's own cart holds, and comes
   * as they have chosen, or in the given way.
   */
  joinAccount(delivery?: Delivery) {
    return this.operate(async () => {
      if (!this.isLogged()) throw new Error(__('È neccessario essere loggati'));
      await this.finder.join(this, delivery);
    });
  }

  abstract describeDelivery(): Delivery;

  /** Tells how it comes, though the shopper has chosen another way: this one. */
  abstract explainDelivery(chosen: Delivery): string;

  /**
   * Lets a cart that has joined another one come as its shopper has wanted before, unless that can't be
   * or something would be lost by it, and tells what hasn't been kept. A step of that operation.
   */
  abstract keepChoices(choices: Choices): Promise<void>;

  /** Gives the cart up and begins another one. */
  giveUp() {
    return this.use(async () => {
      try {
        await this.remove();
      } catch (failure) {
        await this.find();
        if (this.isEmpty()) return; // Only the answer got lost.
        throw failure;
      }
      this.end();
      await this.replace().catch(() => {}); // The next product begins one.
    });
  }

  /** Gives what the server says to it. */
  addCoupon(code: string) {
    return this.sendCoupon('add', code);
  }

  async removeCoupon(code?: string) {
    return code ? this.sendCoupon('remove', code) : undefined;
  }

  /** Gives the new line as it was sent. */
  add(product: BaseProduct | undefined, quantity = 1, options?: AdditionOptions) {
    return this.putProduct(product, quantity, options).catch(leaveIfBanned);
  }

  /** Adds one of each product that a bundle sells together. */
  addBundledProducts(code: string) {
    return this.operate(async () => {
      await this.find();
      const bundle = new Bundle({ code }, { parent: this });
      return this.addOnce(handlers => bundle.save(null, handlers));
    });
  }

  /** Changes how many there are of a line by so many. Without a rest it goes. */
  changeQuantity(reference: LineReference, delta: number) {
    return this.changePieces(reference, delta, line => line);
  }

  /** Changes how many there are of a product chosen with a line: the first, or that of the code. */
  changeChosenQuantity(reference: LineReference, delta: number, productCode?: string) {
    return this.changePieces(reference, delta, line =>
      line.listChosen().find(({ product }) => !productCode || product.id === productCode),
    );
  }

  /** Takes a service for a line, or changes how many of it the line has. */
  addService(reference: LineReference, code: string, quantity = 1) {
    const isDone = (line?: CartEntry) =>
      (line?.activeServices.get(code)?.get('quantity') ?? 0) === quantity;
    return this.changeLine(reference, line => line.takeService(code, quantity), { isDone });
  }

  /** The service is an entry of the cart: its number there must be known. */
  removeService(
    reference: LineReference,
    serviceEntryNumber: number | null | undefined,
    code: string,
  ) {
    return this.changeLine(reference, async line => {
      if (serviceEntryNumber == null) throw new Error('Service entry number is not passed.');
      return line.takeService(code, 0);
    });
  }

  /** Deletes a line, given as such or by its number. */
  removeLine(reference: LineReference, options: Backbone.Silenceable = {}) {
    const remove = async (line: CartEntry) => {
      await ask(handlers => line.destroy({ wait: true, ...options, ...handlers }));
    };
    const lineMissing = __('Si è verificato un errore durante la cancellazione');
    return this.changeLine(reference, remove, { mustReload: true, lineMissing });
  }

  private async putProduct(
    product: BaseProduct | undefined,
    quantity: number,
    { about, screenName = 'productDetail', fromAR = false, itemListName }: AdditionOptions = {},
  ) {
    if (!product) throw new Error(__('Il prodotto non è stato trovato'));
    await checkForSale(product);

    return this.operate(async () => {
      await this.find();
      const line = new CartEntry({}, { collection: this.entries });
      line.product = Product.from(product); // it gets the cart's record, which is a short one
      const record = { qty: quantity, code: product.id as string, referrerCode: screenName };
      const reportAddition = () => {
        const added = { ...line.toAnalytics(), quantity: 1, screenName };
        report('addToCart', {
          fromAR,
          ecommerce: { add: { products: [added] }, itemListNameToCart: itemListName },
          cartCode: this.get('code') ?? undefined,
          date: writeTimestamp(),
        });
      };

      try {
        await this.addOnce(handlers => line.save(record, handlers), { line, quantity, about });
      } catch (failure) {
        // The server has taken what it could, and says so.
        if (getErrorTypes(failure)[0] === 'CartEntryError') reportAddition();
        throw failure;
      }
      reportAddition();
      return line;
    });
  }

  /**
   * Adds so many pieces of a product, or one of each in a bundle, and sees to it that they are there
   * once. The answer doesn't tell: it may get lost, and then the browser itself sends the request once
   * more. So the cart is compared with what the server told right before: exactly twice as much is
   * the work of one request.
   */
  private async addOnce(
    request: Parameters<typeof this.send>[0],
    { line, quantity = 1, about }: { line?: CartEntry; quantity?: number; about?: Topic[] } = {},
  ) {
    const before = this.entries.countPieces();
    const places = this.entries.countPlaces();
    const listAdded = () =>
      this.entries.listGrowth(before).filter(({ code }) => !line || code === line.product.id);
    const isDone = () => {
      const added = listAdded();
      return added.length > 0 && added.every(({ pieces }) => pieces >= quantity);
    };
    const answer = await this.reloadAfter(() => this.send(request), { isDone, about });

    const added = listAdded();
    const isTwice = added.every(({ pieces }) => pieces === 2 * quantity);
    if (isTwice && !this.hasGrownSince(line)) {
      for (const { code } of added) {
        // One by one: not all of them need have gone to the same place.
        for (let piece = 0; piece < quantity; piece++) await this.takeBack(code, places);
      }
    }
    return answer;
  }

  /** Whether there is more than the answer to an addition has told: that came from another device. */
  private hasGrownSince(line?: CartEntry) {
    if (!line || line.isNew()) return false;
    const entry = this.entries.listProductEntries().find(({ id }) => id === line.id);
    return entry?.get('quantity') !== line.get('quantity');
  }

  private async takeBack(code: string, places: Map<string, number>) {
    const count = () => this.entries.countPieces().get(code);
    const before = count();
    const entry = this.entries.findAddition(code, places)!;
    const change = () => this.go(() => entry.sendQuantity(entry.get('quantity') - 1));
    const options = { isDone: () => count() !== before, about: [code, 'offers'] };
    await this.reloadAfter(change, options).catch(() => {
      throw new Error(
        __('Il collegamento si è interrotto: controlla quanti pezzi hai nel carrello.'),
      );
    });
  }

  private sendCoupon(customAction: 'add' | 'remove', voucher: string) {
    const network = `${this.prefixNetwork}:coupon:${customAction}`;
    let hadIt: boolean;
    const send = async () => {
      hadIt = this.vouchers.hasCode(voucher);
      try {
        return await this.send(handlers =>
          this.voucher.save({ voucher }, { ...handlers, customAction, network }),
        );
      } finally {
        this.set({ voucher: null }, { silent: true });
      }
    };
    const about = customAction === 'remove' ? ['coupons'] : [];
    return this.change(send, { isDone: () => this.vouchers.hasCode(voucher) !== hadIt, about });
  }

  /** Changes how many there are of a line, or of what was chosen with it. */
  private changePieces(
    reference: LineReference,
    delta: number,
    find: (line: CartEntry) => CartEntry | undefined,
  ) {
    let wanted = Math.max(0, delta); // of a line that has gone
    const change = async (line: CartEntry) => {
      const entry = find(line);
      if (!entry) throw new Error(`No product was chosen with ${line.product.id}`);
      wanted = Math.max(0, entry.get('quantity') + delta);
      return entry.changeQuantity(delta);
    };
    const findNow = (line?: CartEntry) => line && find(line);
    const isDone = (line?: CartEntry) => (findNow(line)?.get('quantity') ?? 0) === wanted;
    const about = [String(findNow(this.getLine(reference))?.product.id)];
    if (delta === -Infinity) about.push('offers'); // they have read of them when they were asked
    return this.changeLine(reference, change, { isDone, about });
  }

  private getLine(reference: LineReference) {
    return reference instanceof CartEntry ? reference : this.entries.get(reference!);
  }

  /** Changes a line. It is found by its product, as its number may be that of another one by then. */
  private async changeLine(
    reference: LineReference,
    change: (line: CartEntry) => Promise<unknown>,
    {
      lineMissing = __('Il prodotto non è più nel carrello'),
      isDone,
      ...options
    }: LineChangeOptions = {},
  ) {
    if (reference == null) throw new Error('Entry number is not passed.');
    const code = this.getLine(reference)?.product.id;
    const findLine = () => this.entries.getEntryByProductCode(code);
    const work = async () => {
      const line = findLine();
      if (!line) throw new Error(lineMissing);
      return this.go(() => change(line));
    };
    const about = [String(code)];
    return this.change(work, { about, ...options, isDone: () => Boolean(isDone?.(findLine())) });
  }

  /** Runs a change in its turn, and tells everybody what the cart has become. */
  protected change<Answer>(work: () => Promise<Answer>, options?: ChangeOptions) {
    return this.use(async () => {
      await this.refresh();
      return this.reloadAfter(work, options);
    });
  }

  protected async reloadAfter<Answer>(
    work: () => Promise<Answer>,
    { mustReload = false, isDone = () => false, about }: ChangeOptions = {},
  ) {
    const before = listChoices(this);
    this.tellNext = () => tellLosses(this, before, about);
    const [change] = await Promise.allSettled([work()]);
    this.shownFor = undefined; // when the last line goes, something chosen with it may stay
    const [reload] = await Promise.allSettled([this.read()]);
    if (reload.status === 'fulfilled') this.tellChanges();
    if (change.status === 'fulfilled') {
      if (mustReload && reload.status === 'rejected') throw reload.reason;
      return change.value;
    }
    if (reload.status === 'rejected' || !isDone()) throw change.reason;
    return undefined;
  }

  /** Lets an order be made of it. Whatever is asked of the cart meanwhile waits for the end. */
  becomeOrder<Answer>(work: () => Promise<Answer>) {
    return this.operate(work);
  }

  /**
   * Runs an operation in its turn. It is made of steps, such as `find`, `read` and `send`: another
   * operation would wait for its end.
   */
  protected operate<Answer>(work: () => Promise<Answer>) {
    return this.operations.run(async () => {
      await endLeftOrders(this);
      return work();
    });
  }

  /** Runs an operation that needs the shopper's cart, which is found first unless it is at hand. */
  protected use<Answer>(work: () => Promise<Answer>) {
    return this.operate(async () => {
      if (!this.isTheirs()) await this.find();
      return work();
    });
  }

  private async find() {
    await this.finder.find(this);
    this.tellChanges();
  }

  private tellChanges() {
    this.tellNext?.();
    this.tellNext = undefined;
  }

  /** Other devices may change the cart too, and with it the numbers of its lines. */
  private async refresh() {
    if (Date.now() - this.readTime > FRESH_TIME) await this.find();
  }

  /** Begins another cart in place of the one at hand, whose lines stay until the server has. */
  async replace() {
    await this.begin();
    await this.finder.remember(this, this.getCode());
    this.welcome();
  }

  protected welcome() {
    super.welcome();
    this.finder.follow(this);
  }

  /** Whether this is known to be the cart of the shopper for whom the operation runs. */
  isTheirs() {
    const isMerged = !this.isLogged() || !getGuestCart();
    return isMerged && this.shownFor === this.getUserId();
  }
}

async function checkForSale(product: BaseProduct) {
  const isKnown = product.stock() && (product.hasPrice() || !product.isInStock());
  if (!isKnown) await ask(handlers => product.fetch(handlers)); // not every record tells both
  if (!product.isInStock()) throw new Error('InsufficientStockError');
  if (!product.hasPrice()) throw new Error(__(NO_PRICE));
}

/** The server may want the shopper out, whatever the app was about. */
function leaveIfBanned(failure: unknown): never {
  const ban = 'PswForcedResetError';
  if (getErrorTypes(failure).includes(ban)) leaveByForce(context, ban, context.user);
  throw failure;
}

function getErrorTypes(failure: unknown) {
  const { errors = [] }: Partial<AjaxError> = (failure as JQuery.jqXHR).responseJSON ?? {};
  return errors.map(({ type }) => type);
}
