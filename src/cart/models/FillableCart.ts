import { leaveByForce } from '../../account/controllers/loadUser';
import type { BaseProduct } from '../../catalogue/models/BaseProduct';
import { Bundle } from '../../catalogue/models/Bundles';
import type { Product } from '../../catalogue/models/Product';
import { __, type AjaxError, ask, type Backbone, call, context, isAnswered } from '../../framework';
import { report, writeTimestamp } from '../../shell';
import { CartEntry, type EntryCallback } from './CartEntries';
import { type CartCallback, tell } from './Operations';
import { ShopperCart } from './ShopperCart';

type AddCallback = CartCallback<CartEntry>;

/** The number of a line, from 0, or the line itself: a sign-in may give it another number. */
type LineReference = CartEntry | number | null | undefined;

interface ChangeOptions {
  /** Fails also when the cart can't be read afterwards. */
  mustReload?: boolean;
  /** What the shopper reads when the line has gone. */
  lineMissing?: string;
}

interface Addition {
  screenName: string;
  fromAR: boolean;
  itemListName?: string;
}

/** A cart takes products, services and coupons. After each change the server tells the rest. */
export class FillableCart extends ShopperCart {
  addVoucher(code: string, callback?: CartCallback) {
    tell(this.sendVoucher('add', code), callback);
  }

  removeVoucher(code: string | undefined, callback: CartCallback = () => {}) {
    if (code) tell(this.sendVoucher('remove', code), callback);
    else callback();
    return this;
  }

  /** Does nothing: coupons are added and removed. */
  toggleVoucher() {}

  /** Calls back with the new line as it was sent. */
  addProduct(
    product: BaseProduct | undefined,
    quantity: number,
    screenName: string | AddCallback = 'productDetail',
    fromAR: boolean | AddCallback = false,
    callback?: AddCallback,
    itemListName?: string,
  ): this {
    if (typeof screenName === 'function') {
      return this.addProduct(product, quantity, undefined, undefined, screenName);
    }
    if (typeof fromAR === 'function') {
      return this.addProduct(product, quantity, screenName, undefined, fromAR);
    }
    const add = this.putProduct(product, quantity, { screenName, fromAR, itemListName });
    tell(add.catch(leaveIfBanned), callback);
    return this;
  }

  addBundle(code: string, callback?: CartCallback) {
    const add = async () => {
      await this.find();
      const bundle = new Bundle({ code }, { parent: this });
      const countPieces = () => this.get('totalUnitCount');
      const answer = await this.put(handlers => bundle.save(null, handlers), countPieces);
      await this.readIfPossible();
      return answer;
    };
    tell(this.operate(add), callback);
    return this;
  }

  /** Without a rest the line goes. */
  addQuantityToEntry(
    reference: LineReference,
    delta: number | CartCallback = 1,
    callback?: CartCallback,
  ): this {
    if (typeof delta === 'function') return this.addQuantityToEntry(reference, 1, delta);
    const change = (line: CartEntry, done: EntryCallback) => line.addQuantity(delta, done);
    tell(this.changeLine(reference, change), callback);
    return this;
  }

  /** The same for a product that was chosen with a line: the first one, or that of the given code. */
  addQuantityToBundleEntry(
    reference: LineReference,
    delta: number | CartCallback = 1,
    callback?: CartCallback,
    productCode?: string,
  ): this {
    if (typeof delta === 'function') return this.addQuantityToBundleEntry(reference, 1, delta);
    const change = (line: CartEntry, done: EntryCallback) => {
      const items = line.get('accordionEntries') ?? [];
      const record = items.find(item => !productCode || item.product.code === productCode);
      if (!record) return done(new Error(`No product was chosen with ${line.product.id}`));
      const item = new CartEntry(record, { collection: this.entries, parse: true });
      item.addQuantity(delta, done);
    };
    tell(this.changeLine(reference, change), callback);
    return this;
  }

  /** Takes a service for a line, or changes how many of it the line has. */
  addServiceToEntry(
    reference: LineReference,
    code: string,
    quantity: number | CartCallback = 1,
    callback?: CartCallback,
  ): this {
    if (typeof quantity === 'function') {
      return this.addServiceToEntry(reference, code, 1, quantity);
    }
    const add = (line: CartEntry, done: EntryCallback) => {
      if (code) line.addService(code, quantity, done);
      else done(new Error('Service code is not passed.'));
    };
    tell(this.changeLine(reference, add), callback);
    return this;
  }

  removeServiceFromEntry(
    reference: LineReference,
    serviceEntryNumber: number | null | undefined,
    code: string,
    callback?: CartCallback,
  ) {
    const remove = (line: CartEntry, done: EntryCallback) => {
      if (serviceEntryNumber == null) done(new Error('Service entry number is not passed.'));
      else if (!code) done(new Error('Service code is not passed.'));
      else line.removeService(serviceEntryNumber, code, done);
    };
    tell(this.changeLine(reference, remove), callback);
  }

  /** Deletes a line, given as such or by its number. */
  removeEntry(
    reference: LineReference,
    options: Backbone.Silenceable | CartCallback = {},
    callback?: CartCallback,
  ): this {
    if (typeof options === 'function') return this.removeEntry(reference, {}, options);
    const remove = (line: CartEntry, done: EntryCallback) =>
      line.destroy({
        wait: true,
        ...options,
        success: () => done(null),
        error: (_line, failure) => done(failure),
      });
    const lineMissing = __('Si è verificato un errore durante la cancellazione');
    tell(this.changeLine(reference, remove, { mustReload: true, lineMissing }), callback);
    return this;
  }

  private async putProduct(
    product: BaseProduct | undefined,
    quantity: number,
    { screenName, fromAR, itemListName }: Addition,
  ) {
    if (!product) throw new Error(__('Il prodotto non è stato trovato'));
    if (!product.stock()) await ask(handlers => product.fetch(handlers));
    if (!product.isInStock()) throw new Error('InsufficientStockError');

    return this.operate(async () => {
      await this.find();
      const line = new CartEntry({}, { collection: this.entries });
      line.product = product as Product;
      const record = { qty: quantity, code: product.id as string, referrerCode: screenName };
      const countPieces = () =>
        this.entries.getEntryByProductCode(product.id)?.get('quantity') ?? 0;
      const finish = () => {
        const added = { ...line.toAnalytics(), quantity: 1, screenName };
        report('addToCart', {
          fromAR,
          ecommerce: { add: { products: [added] }, itemListNameToCart: itemListName },
          cartCode: this.get('code') ?? undefined,
          date: writeTimestamp(),
        });
        return this.readIfPossible();
      };

      try {
        await this.put(handlers => line.save(record, handlers), countPieces, quantity);
      } catch (failure) {
        // The server has taken what it could, and says so.
        if (getErrorTypes(failure)[0] === 'CartEntryError') await finish();
        throw failure;
      }
      await finish();
      return line;
    });
  }

  /** Sends something for the cart. Without an answer the cart itself tells whether it has arrived. */
  private async put(
    request: Parameters<typeof this.send>[0],
    countPieces: () => number,
    quantity = 1,
  ) {
    const before = countPieces();
    try {
      return await this.send(request);
    } catch (failure) {
      if (isAnswered(failure) || !(await this.readIfPossible())) throw failure;
      if (countPieces() < before + quantity) throw failure;
      return undefined;
    }
  }

  private sendVoucher(customAction: 'add' | 'remove', voucher: string) {
    const network = `${this.prefixNetwork}:coupon:${customAction}`;
    return this.change(async () => {
      try {
        return await this.send(handlers =>
          this.voucher.save({ voucher }, { ...handlers, customAction, network }),
        );
      } finally {
        this.set({ voucher: null }, { silent: true });
      }
    });
  }

  /** Changes a line. It is found by its product, as its number may be that of another one by then. */
  private async changeLine(
    reference: LineReference,
    change: (line: CartEntry, done: EntryCallback) => unknown,
    options: ChangeOptions = {},
  ) {
    if (reference == null) throw new Error('Entry number is not passed.');
    const known = reference instanceof CartEntry ? reference : this.entries.get(reference);
    const code = known?.product.id;
    const number = reference instanceof CartEntry ? reference.id : reference;
    const { lineMissing = `Entry not found at ${number}` } = options;
    return this.change(async () => {
      const line = this.entries.getEntryByProductCode(code);
      if (!line) throw new Error(lineMissing);
      return this.go(() => call(done => change(line, done)));
    }, options);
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
    { mustReload = false }: ChangeOptions = {},
  ) {
    const [change] = await Promise.allSettled([work()]);
    const [reload] = await Promise.allSettled([this.read()]);
    if (change.status === 'rejected') throw change.reason;
    if (mustReload && reload.status === 'rejected') throw reload.reason;
    return change.value;
  }

  private readIfPossible() {
    return this.read().then(
      () => true,
      () => false,
    );
  }
}

/** The server may want the shopper out, whatever the app was about. */
function leaveIfBanned(failure: unknown): never {
  if (getErrorTypes(failure).includes('PswForcedResetError')) leaveByForce(context, context.user);
  throw failure;
}

function getErrorTypes(failure: unknown) {
  const { errors = [] }: Partial<AjaxError> = (failure as JQuery.jqXHR).responseJSON ?? {};
  return errors.map(({ type }) => type);
}
