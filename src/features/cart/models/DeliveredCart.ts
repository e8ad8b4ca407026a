import { __, call, context, isAnswered } from '#framework';
import type { Address, AddressType } from '../../profile/models/Address';
import { awaitDistricts } from '../../stores/models/loadDistricts';
import { Store, type StoreRecord } from '../../stores/models/Store';
import { CartAddress } from './CartAddress';
import { CartDeliveryMethod } from './CartDeliveryMethods';
import { CartZelvaroPoint } from './CartZelvaroPoint';
import { type Delivery, FillableCart } from './FillableCart';
import { type Choices, isSameDelivery, tellLosses } from './losses';

export interface HomeDeliveryOptions {
  /** Asks first how the cart can be delivered. */
  reload?: boolean;
  /** Asks at the end how it can be paid then. */
  reloadPaymentMethods?: boolean;
  /** Tells the shopper, who hasn't asked for it. */
  isUnasked?: boolean;
}

const noDelivery = "Errore durante l'assegnazione del metodo di spedizione";

/** How a cart gets to the shopper, and how it can be paid. */
export class DeliveredCart extends FillableCart {
  // Agreed names:
  static readonly PAYMENT_METHOD_IN_STORE = 'PagamentoCassa';
  static readonly DELIVERY_MODE_IN_STORE = 'RitiroInNegozio';
  static readonly DELIVERY_MODE_SHIP_BASE = 'ConsegnaBase';

  /** Its shopper looks at where it goes, and agrees to that by paying. */
  isAtCheckout = false;
  private homeDeliveryTimer?: ReturnType<typeof setTimeout>;

  constructor(...args: ConstructorParameters<typeof FillableCart>) {
    super(...args);
    const { configuration } = context;
    const check = () => {
      if (this.isPickUpStoreDisabled() || !configuration.pickupInStore()) this.leaveStoreSoon();
    };
    this.on('change:cartContainsOnlyHomeDeliveryProducts change:deliveryMode', check);
    this.listenTo(configuration, 'change:storePickupEnabled', check);
  }

  /** Has the cart delivered to the home, in the standard way. */
  deliverHome() {
    const choose = async () => {
      await this.readDeliveryMethods('cart');
      const mode = this.deliveryMethods.getBaseDeliveryMethod();
      if (!mode) throw new Error(__('Si è verificato un errore durante. Riprovare più tardi.'));
      return this.go(() => mode.chooseHome());
    };
    return this.change(this.leavingStore(choose), { mustReload: true, about: ['delivery'] });
  }

  /** Has the cart delivered to the home in one of its `deliveryMethods`. */
  async chooseHomeDelivery(mode: unknown) {
    if (!(mode instanceof CartDeliveryMethod)) throw new Error(__(noDelivery));
    return this.change(
      this.leavingStore(() => this.sendHomeDelivery(mode)),
      { mustReload: true, about: ['delivery', 'storeServices'] },
    );
  }

  /** Takes away the choice of a store, and has the cart delivered in the standard way. */
  leaveStore(options: HomeDeliveryOptions = {}) {
    const { reload = true, reloadPaymentMethods = false, isUnasked = false } = options;
    const about = isUnasked ? [] : ['delivery'];
    return this.use(async () => {
      if (isUnasked && !this.isDeliveryModePickUpStoreSync()) return; // the shopper was quicker
      if (reload) {
        await this.readDeliveryMethods();
        this.deliveryMethods.remove(this.deliveryMethods.get(DeliveredCart.DELIVERY_MODE_IN_STORE));
      }
      const mode = this.deliveryMethods.getBaseDeliveryMethod();
      const choose = () => this.sendHomeDelivery(mode);
      if (mode) await this.reloadAfter(this.leavingStore(choose), { mustReload: true, about });
      if (reloadPaymentMethods) await this.readPaymentMethods();
    });
  }

  /** Brings a cart home that no store gives out any longer. */
  async leaveStoreIfChosen() {
    if (this.isDeliveryModePickUpStoreSync()) await this.leaveStore({ isUnasked: true });
  }

  /** Has the cart collected in one of its `deliveryStores`. */
  async chooseStore(store: unknown) {
    if (!(store instanceof Store)) throw new Error(__(noDelivery));
    const about = context.servicesOverallChecked ? ['delivery', 'services'] : ['delivery'];
    return this.change(() => this.moveToStore(store), { mustReload: true, about });
  }

  describeDelivery(): Delivery {
    const mode = this.getDeliveryMode('code') || DeliveredCart.DELIVERY_MODE_SHIP_BASE;
    const store = this.isDeliveryModePickUpStoreSync() && this.getDeliveryStore();
    return { mode, name: this.getDeliveryMode('name'), store: store || undefined };
  }

  explainDelivery(chosen: Delivery) {
    const { mode, store } = this.describeDelivery();
    const home =
      mode === DeliveredCart.DELIVERY_MODE_SHIP_BASE
        ? __('arriva a casa con la consegna standard')
        : __('arriva a casa');
    const way = store ? __('si ritira nel negozio %s', store.nameForWeb) : home;
    const message =
      'Non abbiamo potuto mantenere %s: ora il tuo carrello %s. Alla cassa puoi cambiare la consegna.';
    return this.findDeliveryProblem() ?? __(message, nameDelivery(chosen), way);
  }

  async keepChoices(wanted: Choices) {
    const { delivery } = wanted;
    if (delivery && !isSameDelivery(delivery, this.describeDelivery())) {
      const { mode, store } = delivery;
      const change = () => (store ? this.tryStore(store) : this.tryHome(mode));
      // Whatever went wrong, the cart tells what has become of it.
      const options = { mustReload: true, isDone: () => true, about: ['delivery'] };
      await this.reloadAfter<unknown>(change, options);
    }
    tellLosses(this, wanted);
  }

  /** Pays a part with so many points of the loyalty card. */
  spendPoints(points = 0) {
    const spent = new CartZelvaroPoint({}, { parent: this });
    return this.change(() => this.send(handlers => spent.save({ points }, handlers)));
  }

  /** Takes over an address, which is most often one of the shopper's. */
  async changeAddress(type: string, address: Address) {
    if (!isComplete(address)) throw new Error("L'indirizzo contiene degli errori.");
    if (type !== 'billing' && type !== 'shipping') throw new Error('No address type passed');
    const target = this[`${type}Address`];
    const before = target.clone();
    const save = async () => {
      try {
        return await this.sendAddress(target.copy(address));
      } catch (failure) {
        const known = await this.askForAddress(type).catch(() => before);
        target.copy(known); // only the answer may have got lost
        throw failure;
      }
    };
    return this.change(save, { mustReload: true });
  }

  /**
   * One of the shopper's addresses was corrected, or has given way to another one: a cart that was to
   * go there, or its invoice, goes to this one now.
   */
  async replaceAddress(id: Address['id'], next: Address) {
    const type = next.typeModel!;
    const address = this[`${type}Address`];
    if (!id) return; // nothing can go there yet
    await this.use(async () => {
      const known = await this.askForAddress(type);
      if (!this.isAtCheckout) address.copy(known);
      if (address.id === id) await this.insistOn(address.copy(next), known);
    });
  }

  /**
   * Reads one of its addresses as a step of an operation. At the checkout that of the screen stays:
   * without an address of its own a cart follows the account's, which another device may have changed.
   */
  async readAddress(type: AddressType) {
    const address = this[`${type}Address`];
    const known = await this.askForAddress(type);
    if (this.isAtCheckout && !address.isEmpty()) await this.insistOn(address, known);
    else address.copy(known);
  }

  /** Asks how it can be paid: also by which saved cards. */
  fetchPaymentMethods() {
    return this.use(async () => {
      await this.readPaymentMethods();
      return this.paymentMethods;
    });
  }

  /** Asks how it can be paid, as a step of an operation. */
  readPaymentMethods() {
    const network = `${this.prefixNetwork}:paymentMethods`;
    return this.send(handlers => this.paymentMethods.fetch({ network, reset: true, ...handlers }));
  }

  /** Has a purchase in one step paid so, if that is one of its `paymentMethods`. */
  choosePaymentMethod(code: string) {
    const problem = this.findDeliveryProblem();
    if (problem) throw new Error(problem);
    // There is no desk on its way.
    this.paymentMethods.remove(this.paymentMethods.get(DeliveredCart.PAYMENT_METHOD_IN_STORE));
    if (!this.paymentMethods.has(code)) {
      throw new Error(__('Il metodo di pagamento non è abilitato per questo carrello'));
    }
    this.setPaymentMethod(code);
  }

  setPaymentMethod(code: string | null) {
    this.paymentMethodCode = code;
    return this;
  }

  /** Whether it will be collected in a store, and can be paid there. */
  async checkPayableInStore({ fetch = true } = {}) {
    if (fetch) await this.fetchPaymentMethods();
    return this.isPayableInStore();
  }

  /** Whether it can be paid in its store, as far as the app knows. */
  isPayableInStore() {
    return (
      this.isDeliveryModePickUpStoreSync() &&
      Boolean(this.deliveryStore.id) &&
      this.paymentMethods.has(DeliveredCart.PAYMENT_METHOD_IN_STORE)
    );
  }

  isDeliveryModePickUpStoreSync() {
    return this.getDeliveryMode('code') === DeliveredCart.DELIVERY_MODE_IN_STORE;
  }

  /** Why nobody could get what is in it, if so. Its store is the one that the server told last. */
  findDeliveryProblem() {
    const lacksStore = this.isDeliveryModePickUpStoreSync() && !this.deliveryStore.id;
    return lacksStore ? __('Scegli il negozio in cui ritirare i prodotti.') : undefined;
  }

  /** Whether something in it can't be collected in a store. */
  isPickUpStoreDisabled() {
    return this.get('cartContainsOnlyHomeDeliveryProducts');
  }

  /** Only a store that has all of it, and none for services, which it doesn't perform. */
  private async tryStore(record: StoreRecord) {
    if (this.entries.hasActiveServicesOverall()) return;
    await awaitDistricts();
    const store = await this.go(() =>
      call<Store | undefined>(done =>
        new Store(record).checkCartAvailability(this, (failure, _isAvailable, store) =>
          done(failure, store),
        ),
      ),
    );
    if (store) await this.moveToStore(store);
  }

  /** Some products can only be had in a store. */
  private async tryHome(code: string) {
    if (this.checkContainProductsService()) return;
    await this.readDeliveryMethods();
    const mode = this.deliveryMethods.get(code);
    if (mode) await this.leavingStore(() => this.sendHomeDelivery(mode))();
  }

  private async moveToStore(store: Store) {
    await this.readDeliveryMethods();
    const restore = this.noteDelivery();
    const mode = this.deliveryMethods.get(DeliveredCart.DELIVERY_MODE_IN_STORE);
    if (!mode) throw new Error(__('Il ritiro in negozio non è abilitato per questo carrello'));
    try {
      return await this.sendStore(mode, store);
    } catch (failure) {
      await this.read().catch(() => {});
      const isDone = this.isDeliveryModePickUpStoreSync() && this.deliveryStore.id === store.id;
      if (isDone) return undefined; // only the answer got lost
      await restore().catch(() => {}); // else the checkout asks for a store
      throw failure;
    }
  }

  private async sendStore(mode: CartDeliveryMethod, store: Store) {
    await this.go(() => mode.chooseStore());
    return this.send(handlers => store.save(null, handlers));
  }

  /** Gives a way back to the present delivery, for when another one was only chosen by half. */
  private noteDelivery() {
    const { deliveryMethods, deliveryStores: collection } = this;
    const mode = deliveryMethods.get(this.getDeliveryMode('code')!);
    const code = this.deliveryStore.get('code');
    if (mode && code && this.isDeliveryModePickUpStoreSync()) {
      return () => this.sendStore(mode, new Store({ code }, { collection }));
    }
    const homeMode = mode?.get('group') === 'HOME' ? mode : deliveryMethods.getBaseDeliveryMethod();
    return this.leavingStore(() => this.sendHomeDelivery(homeMode));
  }

  private async sendHomeDelivery(mode: CartDeliveryMethod) {
    const first = await this.go(() => mode.chooseHome());
    const second = await this.go(() => mode.chooseThis());
    const attention = first?.messages?.find(({ type }) => type === 'ATTENTION');
    return attention ? { messages: [attention] } : second;
  }

  /** Forgets the store that was chosen: the server leaves it out from now on. */
  private leavingStore<Answer>(work: () => Promise<Answer>) {
    return () => work().finally(() => this.set({ deliveryStore: null }, { silent: true }));
  }

  private leaveStoreSoon() {
    clearTimeout(this.homeDeliveryTimer);
    this.homeDeliveryTimer = setTimeout(() => this.leaveStoreIfChosen().catch(() => {}), 10);
  }

  private readDeliveryMethods(prefix = this.prefixNetwork) {
    const network = `${prefix}:deliveryMethods`;
    return this.send(handlers => this.deliveryMethods.fetch({ network, ...handlers }));
  }

  private async askForAddress(type: AddressType) {
    const address = new CartAddress({}, { parent: this, type });
    const network = `user:${type}`;
    await this.send(handlers => address.fetch({ ...handlers, network }));
    return address;
  }

  /** Has it go to an address, or its invoice, as a step of an operation. */
  sendAddress(address: CartAddress) {
    return this.send(handlers => address.save(null, { ...handlers, validate: false }));
  }

  /** The server takes an address over, unless it knows it. When it refuses, the shopper reads its own. */
  private async insistOn(address: CartAddress, known: CartAddress) {
    if (address.getTypedText() === known.getTypedText()) return;
    await this.sendAddress(address).catch(failure => {
      if (!isAnswered(failure)) throw failure;
      address.copy(known);
    });
  }
}

/** Not every cart has been told how it comes. */
function nameDelivery({ name, store }: Delivery) {
  if (store) return __('il ritiro nel negozio %s', store.nameForWeb);
  return name ? __('la modalità "%s"', name) : __('la consegna che avevi scelto');
}

/** Whether a cart or its invoice can go there. */
export function isComplete(address: Address) {
  return !address.validate(inItaly(address), { validateTaxCode: false });
}

function inItaly({ attributes }: Address) {
  return { ...attributes, countryIso: 'it' };
}
