import {
  __,
  AppModel,
  ask,
  type Backbone,
  context,
  encodeSegment,
  env,
  isAnswered,
  isRecord,
  tell,
} from '#framework';
import { findErrors } from '#shell';
import type { OrderedProduct, OrderedService, Purchase } from '../../../shell/analytics';
import type { HybrisAuth } from '../../account/models/HybrisAuth';
import type { Cart } from '../../cart/models/Cart';
import type { CartAddress } from '../../cart/models/CartAddress';
import { Product } from '../../catalogue/models/Product';
import { payOrder, placeOrder, seeThrough } from './openOrder';
import { findOrderAction, type OrderActionName } from './orderActions';
import type { FormerCart, OrderStage } from './orderMemory';
import type {
  OrderData,
  PlaceOrderAttributes,
  PurchasedService,
  WalletTransaction,
} from './PlaceOrderRecord';

declare module 'backbone' {
  interface PersistenceOptions {
    /** The order whose cart is given back, when the record doesn't know it. */
    orderCode?: string;
  }
}

interface OrderOptions {
  /** What is ordered. */
  parent?: Cart;
  auth?: HybrisAuth;
}

type OrderCallback = (error?: unknown) => void;

const invalid = "Si è verificato un errore durante la convalida dell'ordine.";
const notMade = "Si è verificato un errore durante la creazione dell'ordine.";
const refused = 'La transazione con la tua carta di credito è stata rifiutata.';
const needsPayment = "Per poter procedere con l'acquisto devi selezionare un metodo di pagamento";
const needsConditions = 'È necessario accettare le condizioni generali di vendita';
const needsInstallation = "È necessario accettare le condizioni per l'installazione";
const needsBoth = "È necessario accettare le condizioni generali di vendita e per l'installazione";

/** An attempt to turn a cart into an order, from the first check to the shopper's receipt. */
export class PlaceOrder extends AppModel<PlaceOrderAttributes> {
  declare parent: Cart;
  declare auth: HybrisAuth;
  /** Those of the cart. */
  shippingAddress?: CartAddress;
  billingAddress?: CartAddress;

  /** Missing until it is placed, and again when it was taken back. */
  stage?: OrderStage;
  /** Only where it is made of the shopper's own cart. */
  formerCart?: FormerCart;

  /** It will be collected in a store, and can be paid at its desk. */
  isPickUpStore = false;
  /** The shopper knows the present conditions of sale. */
  newTermsAccepted = false;
  /** The cart holds all that an order needs. */
  checkDeliveryPayment = false;
  maySpendLoyaltyPoints = false;
  /** What is wrong with the fiscal code that the shopper has typed for the receipt. */
  fiscalCodeProblem?: string;
  verifyApplePay = false;
  authorizeApplePay = false;

  preinitialize(_attributes?: object, { parent, auth = context.auth }: OrderOptions = {}) {
    if (!parent) throw new Error('Parent is required for initialize the PlaceOrder');
    this.idAttribute = 'none'; // each attempt is a new one
    this.parent = parent;
    this.auth = auth;
  }

  defaults() {
    return {
      myBankCodeValue: '',
      paymentModeCode: '',
      condition: false,
      grecaptcharesponse: '',
      creditCardToken: '',
      containsFGASProduct: false,
      acceptFGAS: false,
      enableEReceipt: false,
      invoice: false,
      inStorePay: true,
      webStorePay: true,
    };
  }

  /** A token may run out on the way: the order belongs to whoever has placed it. */
  url({ isOfCart = false } = {}) {
    const { auth, parent } = this;
    // A guest who signs in on the way takes the order along, and has the cart only afterwards.
    const user = auth.isLoggedIn() && !isOfCart ? auth.userId! : parent.getUserId();
    return `${this.composeBaseURL()}/users/${encodeSegment(user)}`;
  }

  params() {
    return { fields: 'FULL' };
  }

  sync(method: string, order: this, options: Backbone.PersistenceOptions) {
    const { customAction } = options;
    const action = findOrderAction(customAction);
    if (!action) return super.sync(method === 'update' ? 'create' : method, order, options);
    return super.sync(action.method ?? 'create', order, {
      ...options,
      // Worked out when there is a token: only then is it clear who orders.
      url: () => `${this.url(action)}/${action.getPath(this)}`,
      network: `order:${action.channel ?? customAction}`,
      params: { ...action.getQuery?.(this, options), ...options.params },
      ...(action.createBody && { attrs: action.createBody(this) }),
    });
  }

  /** What the server hears of it: an invoice that only waits for its section to be back is none. */
  toJSON() {
    return { ...super.toJSON(), invoice: this.hasInvoice() };
  }

  parse(answer: unknown, { customAction }: Backbone.PersistenceOptions = {}) {
    const record = isRecord(answer) ? answer : {};
    return (findOrderAction(customAction)?.readAnswer?.(record, this) ??
      {}) as PlaceOrderAttributes;
  }

  validate(
    order: Partial<PlaceOrderAttributes>,
    { customAction }: Backbone.PersistenceOptions = {},
  ) {
    if (findOrderAction(customAction)?.isOfPlaced) return undefined;
    const { paymentModeCode, condition, containsFGASProduct, acceptFGAS } = order;
    const isPaidInStore = this.isPaidInStore(order);
    const lacksConditions = !condition && !isPaidInStore;
    const lacksInstallation = containsFGASProduct && !acceptFGAS && !this.isPickUpStore;
    const lacksBoth = lacksConditions && lacksInstallation && needsBoth;
    return findErrors([
      ['deliveryStore', this.parent.findDeliveryProblem()],
      ['fiscalCode', !this.hasInvoice() && !isPaidInStore && this.fiscalCodeProblem],
      ['paymentModeCode', !paymentModeCode && needsPayment],
      ['condition', lacksBoth, lacksConditions && needsConditions],
      ['acceptFGAS', lacksBoth, lacksInstallation && needsInstallation],
    ]);
  }

  /** Ends an order that was placed: pays it by the wallet if need be, and gets the receipt. */
  async finish() {
    await seeThrough(this, async () => {
      const isByWallet = this.get('paymentModeCode') === env.PAYMENT_METHODS.APPLE_PAY;
      if (isByWallet) await this.sendTransaction();
    });
    await this.readReceipt();
  }

  /**
   * Gets what the shopper reads in the end. The order stands without it as well. Answers whether the
   * server has told all that it knows.
   */
  readReceipt() {
    const customAction = 'orderConfirmation';
    return ask(handlers => this.fetch({ ...handlers, customAction })).catch(isAnswered);
  }

  /** Pays the cart's total with what the wallet has signed. */
  payByWallet(paymentData: string) {
    const { currencyIso: currency, value: amount } = this.parent.get('totalPrice');
    const reference = this.get('orderCode');
    this.set({ AdyenTransaction: { currency, amount, reference, paymentData } });
    return this.sendTransaction();
  }

  /** Sends one of its requests. */
  send(customAction: OrderActionName, changes: Partial<PlaceOrderAttributes> = {}) {
    return ask(handlers => this.save(changes, { ...handlers, customAction }));
  }

  /** What the payment gateway must know to check a payment by the wallet. */
  prepareDataForVerifyByAdyen(merchantAccount?: unknown, hasBrowserInfo?: unknown) {
    const transaction = this.get('AdyenTransaction');
    if (!transaction) return undefined;
    const { currency, reference, paymentData = '' } = transaction;
    const name = paymentData.startsWith('adyen') ? 'card.encrypted.json' : 'payment.token';
    return {
      amount: { currency, value: writeCents(transaction) },
      merchantAccount:
        typeof merchantAccount === 'string' ? merchantAccount : env.ADYEN_MERCHANT_ACCOUNT,
      reference,
      additionalData: { [name]: paymentData },
      ...(hasBrowserInfo !== false && {
        browserInfo: {
          acceptHeader: 'application/json, text/javascript, */*; q=0.01',
          userAgent: context.cache.get('userAgent'),
        },
      }),
    };
  }

  /** Never: each step of a payment is taken. */
  isConfirmed() {
    return false;
  }

  /** Where a store takes money at its desk, what is collected there is paid there. */
  setPayableInStore(isPayableInStore: boolean) {
    this.isPickUpStore = isPayableInStore;
    return this.set({ inStorePay: isPayableInStore });
  }

  setInvoice(isWanted: unknown) {
    return this.set({ invoice: Boolean(isWanted) });
  }

  /**
   * Whether an invoice comes with it. Where the checkout doesn't show for whom, the store writes a
   * receipt: the wish is only kept then.
   */
  hasInvoice() {
    if (!this.get('invoice')) return false;
    const isCollected = this.parent.isDeliveryModePickUpStoreSync();
    return !isCollected || (!this.isPaidInStore() && context.configuration.digitalReceipt());
  }

  /** At the desk, when it is collected. */
  isPaidInStore(order: Partial<PlaceOrderAttributes> = this.attributes) {
    return this.isPickUpStore && Boolean(order.inStorePay);
  }

  isEnableForRequestDigitalReceipt() {
    return this.get('enableEReceipt');
  }

  toAnalytics(): Purchase {
    const { orderCode = '', paymentModeCode, analyticsServicesProducts = [] } = this.attributes;
    const order = this.get('orderData') ?? {};
    const { entries = [], totalPrice, totalTax, deliveryCost, subTotal, deliveryMode } = order;
    return {
      purchase: {
        actionField: {
          id: orderCode,
          affiliation: paymentModeCode ?? '',
          revenue: totalPrice?.value ?? 0,
          tax: totalTax?.value ?? 0,
          shipping: deliveryCost?.value ?? 0,
          totalItems: entries.reduce((sum, { quantity }) => sum + quantity, 0),
          totalWithoutDiscount: subTotal?.value ?? 0,
          shippingMethod: deliveryMode?.code ?? '',
        },
        products: [
          ...describeProducts(order),
          ...[...new Set(analyticsServicesProducts)].map(describeService),
        ],
      },
    };
  }

  // Agreed names, which call back:

  place(options: { registerUser?: boolean } | OrderCallback, callback?: OrderCallback): this {
    if (typeof options === 'function') return this.place({}, options);
    const place = () => placeOrder(this, {}, { registerUser: true, ...options });
    tell(seeThrough(this, place), callback);
    return this;
  }

  confirm(callback?: OrderCallback) {
    tell(this.finish(), callback);
  }

  private async sendTransaction() {
    const merchantAccount = env.ADYEN_MERCHANT_ACCOUNT_APPLE_PAY;
    const request = this.prepareDataForVerifyByAdyen(merchantAccount, false);
    if (!request) throw new Error(__(invalid));
    try {
      // No money moves before the next request: whatever goes wrong here, the cart comes back.
      await this.send('verifyApplePay', { value: JSON.stringify(request) });
    } catch (failure) {
      throw isAnswered(failure) ? new Error(__(refused)) : failure;
    }
    if (!this.verifyApplePay) throw new Error(__(invalid));

    const verification = this.get('verifyApplePayData') ?? {};
    const { pspReference, resultCode, authCode } = verification;
    if (!pspReference || typeof resultCode !== 'string') throw new Error(__(notMade));
    await payOrder(this, 'authorizeApplePay', {
      pspReference,
      resultCode,
      authCode,
      paymentAmount: writeCents(this.get('AdyenTransaction')!),
      providerResponse: JSON.stringify(verification),
      merchantAccount,
    });
    this.authorizeApplePay = true;
  }
}

function writeCents({ amount }: WalletTransaction) {
  return String(Math.round(amount * 100));
}

function describeProducts({ entries = [], deliveryMode, deliveryStore }: OrderData) {
  const isCollected = deliveryMode?.code === 'RitiroInNegozio';
  return entries.map(
    ({ product, quantity, leadTimeMax }): OrderedProduct => ({
      ...new Product(product, { parse: true }).toAnalytics(),
      price: product.price?.value,
      quantity,
      updatedLeadTimeMax: leadTimeMax,
      ...(isCollected && { selectedStoreCode: deliveryStore?.code ?? 'N/A' }),
    }),
  );
}

function describeService(service: PurchasedService): OrderedService {
  const { code, name, mainCategory_it, originalValue, quantity } = service;
  return { id: code, name, firstLevelCategory: mainCategory_it, price: originalValue, quantity };
}
