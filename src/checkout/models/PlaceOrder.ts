import type { HybrisAuth } from '../../account/models/HybrisAuth';
import type { Cart } from '../../cart/models/Cart';
import type { CartAddress } from '../../cart/models/CartAddress';
import type { Money } from '../../catalogue/models/BaseProduct';
import { Product } from '../../catalogue/models/Product';
import {
  __,
  AppModel,
  ask,
  type Backbone,
  call,
  context,
  encodeSegment,
  env,
} from '../../framework';
import type { AddressAttributes } from '../../profile/models/Address';
import { findErrors } from '../../shell';
import type { OrderedProduct, OrderedService, Purchase } from '../../shell/analytics';
import type { StoreRecord } from '../../stores/models/Store';
import { findOrderAction, type OrderActionName } from './orderActions';

declare module 'backbone' {
  interface PersistenceOptions {
    /** The order whose cart is given back, when the record doesn't know it. */
    orderCode?: string;
  }
}

export interface PlaceOrderAttributes {
  paymentModeCode: string | null;
  /** The saved card that pays. */
  creditCardToken: string | null;
  /** The general conditions of sale are accepted. */
  condition: boolean;
  /** It holds an appliance that only a certified company may install, and the shopper knows. */
  containsFGASProduct: boolean;
  acceptFGAS: boolean;
  /** The shopper can get a digital receipt, or wants an invoice. */
  enableEReceipt: boolean;
  invoice: boolean;
  /** How an order that is collected can be paid: at the store's desk, or in the app. */
  inStorePay: boolean;
  webStorePay: boolean;
  /** Only carried along. */
  myBankCodeValue: string;
  grecaptcharesponse: string;
  flagRegistration?: boolean;
  analyticsServicesProducts?: PurchasedService[];

  // Told by the server
  orderCode?: string;
  paymentData?: PaymentData;
  maxSpendLoyaltyPointsForCart?: number;
  orderData?: OrderData;
  thankYouPageSubject?: string;
  thankYouPageAvailability?: string;
  thankYouPageText?: string;
  thankYouPageEmailText?: string;
  successfulAuthorization?: boolean;

  // A payment on the provider's own page
  returnUrl?: string;
  hostedCheckoutId?: string;
  RETURNMAC?: string;
  paymentId?: string;

  // A payment by the phone's wallet
  AdyenTransaction?: WalletTransaction;
  value?: string;
  verifyApplePayData?: Verification;
  pspReference?: string;
  resultCode?: string;
  authCode?: string;
  paymentAmount?: string;
  providerResponse?: string;
  merchantAccount?: string;

  // Who orders, as the server knows them or as an express purchase asks for
  firstName?: string;
  lastName?: string;
  phone?: string;
  shippingAddress?: Partial<AddressAttributes>;
  billingAddress?: Partial<AddressAttributes>;
  email?: string;
  emailConfirmation?: string;
  password?: string;
  passwordConfirmation?: string;
  flagBilling?: boolean;
  flagPrivacy?: string;
  flagCessionThird?: string;
  flagMarketing?: string;
  flagProfilation?: string;
  birthDate?: string;
}

interface PaymentData {
  /** The provider's page. */
  postUrl?: string;
  /** Become fields of their own. */
  parameters?: { key: string; value: string }[];
  [field: string]: unknown;
}

interface WalletTransaction {
  currency: string;
  /** In euro. */
  amount: number;
  /** The code of the order. */
  reference?: string;
  /** What the wallet has signed. */
  paymentData?: string;
}

interface Verification {
  pspReference?: string;
  resultCode?: string;
  authCode?: string;
}

/** The order as it was placed. */
interface OrderData {
  entries?: {
    product: Partial<Product['attributes']> & { price?: Money };
    quantity: number;
    leadTimeMax?: string;
  }[];
  totalPrice?: Money;
  totalTax?: Money;
  subTotal?: Money;
  deliveryCost?: Money;
  deliveryMode?: { code: string };
  deliveryStore?: StoreRecord;
}

interface PurchasedService {
  code: string;
  name: string;
  mainCategory_it?: string;
  originalValue: number;
  quantity: number;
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

  isPickUpStore = false;
  /** The shopper knows the present conditions of sale. */
  newTermsAccepted = false;
  /** The cart holds all that an order needs. */
  checkDeliveryPayment = false;
  maySpendLoyaltyPoints = false;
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

  url() {
    const user = this.auth.isLoggedIn() ? this.auth.userId! : env.API_USER_ANONYMOUS;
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
      url: () => `${this.url()}/${action.getPath(this)}`,
      network: `order:${action.channel ?? customAction}`,
      params: { ...action.getQuery?.(this, options), ...options.params },
      ...(action.createBody && { attrs: action.createBody(this) }),
    });
  }

  parse(answer: unknown, { customAction }: Backbone.PersistenceOptions = {}) {
    const record = answer instanceof Object && !Array.isArray(answer) ? answer : {};
    return (findOrderAction(customAction)?.readAnswer?.(record, this) ??
      {}) as PlaceOrderAttributes;
  }

  validate(
    order: Partial<PlaceOrderAttributes>,
    { customAction }: Backbone.PersistenceOptions = {},
  ) {
    if (customAction === 'void' || customAction === 'voidPaypal') return undefined;
    const { paymentModeCode, condition, containsFGASProduct, acceptFGAS, inStorePay } = order;
    const lacksConditions = !condition && !(this.isPickUpStore && inStorePay);
    const lacksInstallation = containsFGASProduct && !acceptFGAS && !this.isPickUpStore;
    const lacksBoth = lacksConditions && lacksInstallation && needsBoth;
    return findErrors([
      ['paymentModeCode', !paymentModeCode && needsPayment],
      ['condition', lacksBoth, lacksConditions && needsConditions],
      ['acceptFGAS', lacksBoth, lacksInstallation && needsInstallation],
    ]);
  }

  /** Sends the order, unless something is missing. It is paid afterwards. */
  place(options: { registerUser?: boolean } | OrderCallback, callback?: OrderCallback): this {
    if (typeof options === 'function') return this.place({}, options);
    tell(this.sendOrder(options), callback);
    return this;
  }

  /** Ends an order that was placed: pays it by the wallet if need be, and gets the receipt. */
  confirm(callback?: OrderCallback) {
    const finish = async () => {
      if (this.get('paymentModeCode') === env.PAYMENT_METHODS.APPLE_PAY) await this.payByWallet();
      await ask(handlers => this.fetch({ ...handlers, customAction: 'orderConfirmation' }));
      // The order stands, whether or not the next cart can be had.
      await call(done => this.parent.retrieveOrCreateRemoteCart(done)).catch(() => {});
    };
    tell(finish(), callback);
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

  setInvoice(isWanted: unknown) {
    return this.set({ invoice: Boolean(isWanted) });
  }

  hasInvoice() {
    return this.get('invoice');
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

  private async sendOrder({ registerUser = true }: { registerUser?: boolean }) {
    const [problem] = this.validate(this.attributes) ?? [];
    if (problem) throw new Error(problem.message);
    if (registerUser) await this.send('checkoutRegisterUser', { flagRegistration: false });
    await this.send('place');
  }

  private async payByWallet() {
    const merchantAccount = env.ADYEN_MERCHANT_ACCOUNT_APPLE_PAY;
    const request = this.prepareDataForVerifyByAdyen(merchantAccount, false);
    if (!request) throw new Error(__(invalid));
    try {
      await this.send('verifyApplePay', { value: JSON.stringify(request) });
    } catch {
      throw new Error(__(refused));
    }
    if (!this.verifyApplePay) throw new Error(__(invalid));

    const verification = this.get('verifyApplePayData') ?? {};
    const { pspReference, resultCode, authCode } = verification;
    if (!pspReference || typeof resultCode !== 'string') throw new Error(__(notMade));
    await this.send('authorizeApplePay', {
      pspReference,
      resultCode,
      authCode,
      paymentAmount: writeCents(this.get('AdyenTransaction')!),
      providerResponse: JSON.stringify(verification),
      merchantAccount,
    });
    this.authorizeApplePay = true;
  }

  private send(customAction: OrderActionName, changes: Partial<PlaceOrderAttributes> = {}) {
    return ask(handlers => this.save(changes, { ...handlers, customAction }));
  }
}

function tell(work: Promise<unknown>, callback: OrderCallback = () => {}) {
  work.then(() => callback(), callback);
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
