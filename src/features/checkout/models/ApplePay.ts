/*
 * Shows a cart on the phone's payment sheet and turns the sheet's answer into a payment.
 * `openWallet` keeps one wallet on the context, and `askForPayment` does the main work: it
 * describes the cart's totals and deliveries, opens the sheet, changes the cart when another
 * delivery is chosen there, and parses the result. The methods that take a callback are a layer
 * over the same promises and helpers. Whoever gets a payment must close the sheet afterwards, with
 * `closeSheet` or with the `complete` that comes along.
 */
import { type Callback, context, env, type Step, tell } from '#framework';
import { platform, type WalletLine, type WalletRequest, type WalletResult } from '#platform';
import { toNationalNumber } from '#shell';
import type { Cart } from '../../cart/models/Cart';
import { checkPhone } from './checkPhone';
import type { WalletPayment } from './walletPurchase';

/**
 * Optional, because it is missing until the middleware has run or `openWallet` was first called.
 */
declare module '../../../framework/context' {
  interface Context {
    applePay?: ApplePay;
  }
}

interface ApplePayOptions {
  merchantIdentifier: string;
  currencyCode?: string;
  countryCode?: string;
}

/** What the sheet asks for. */
export type RequestOptions = Partial<Omit<WalletRequest, 'items' | 'shippingMethods'>>;

/**
 * What `makePaymentRequest` hands to its callback. The sheet is still open at that moment, and
 * `complete` is the way to end it.
 */
export interface AgreedPayment {
  payment: Partial<WalletPayment>;
  /** Closes the sheet with one of the results. */
  complete(status: string, callback?: Callback): void;
}

/** The phone's wallet: what a cart costs is shown on its sheet, and comes back as a payment. */
export class ApplePay {
  static readonly APPLE_PAY_PAYMENTS_AVAILABLE = 'available';
  static readonly APPLE_PAY_PAYMENTS_NOT_SUPPORTED = 'not_supported';
  static readonly APPLE_PAY_PAYMENTS_UNSUPPORTED_CARDS = 'unsupported_cards';

  // Agreed names:
  static readonly APPLE_PAY_ADDRESS_REQUIREMENTS_NONE = 'none';
  /**
   * Only this one and "allbutcontact" make `parsePayment` keep an address. The narrower ones go to
   * the sheet as they are, but bring no address into the payment.
   */
  static readonly APPLE_PAY_ADDRESS_REQUIREMENTS_ALL = 'all';
  static readonly APPLE_PAY_ADDRESS_REQUIREMENTS_POSTCODE = 'postcode';
  static readonly APPLE_PAY_ADDRESS_REQUIREMENTS_NAME = 'name';
  static readonly APPLE_PAY_ADDRESS_REQUIREMENTS_EMAIL = 'email';
  static readonly APPLE_PAY_ADDRESS_REQUIREMENTS_PHONE = 'phone';
  static readonly APPLE_PAY_ADDRESS_REQUIREMENTS_ALL_BUT_CONTACT = 'allbutcontact';

  // Agreed names:
  static readonly APPLE_PAY_PAYMENT_REQUEST_RESULTS_SUCCESS = 'success';
  /**
   * Success and failure are the two that the wallet itself sends, in answer to a choice of
   * delivery. The final result is up to the caller.
   */
  static readonly APPLE_PAY_PAYMENT_REQUEST_RESULTS_FAILURE = 'failure';
  static readonly APPLE_PAY_PAYMENT_REQUEST_RESULTS_INVALID_BILLING_ADDRESS =
    'invalid-billing-address';
  static readonly APPLE_PAY_PAYMENT_REQUEST_RESULTS_INVALID_SHIPPING_ADDRESS =
    'invalid-shipping-address';
  static readonly APPLE_PAY_PAYMENT_REQUEST_RESULTS_INVALID_SHIPPING_CONTACT =
    'invalid-shipping-contact';
  static readonly APPLE_PAY_PAYMENT_REQUEST_RESULTS_REQUIRE_PIN = 'require-pin';
  static readonly APPLE_PAY_PAYMENT_REQUEST_RESULTS_INCORRECT_PIN = 'incorrect-pin';
  static readonly APPLE_PAY_PAYMENT_REQUEST_RESULTS_LOCKED_PIN = 'locked-pin';

  private options: Required<ApplePayOptions>;

  /** Makes the wallet of this run of the app. */
  static middleware(options: ApplePayOptions): Step {
    // Puts a new wallet in the place of one that is already there. It works synchronously, which
    // `openWallet` relies on.
    return (context, next) => {
      context.applePay = new ApplePay(options);
      next();
    };
  }

  constructor(options: ApplePayOptions) {
    // An empty identifier is refused like a missing one, so a wrong environment shows when the
    // wallet is made and not when somebody pays.
    if (!options?.merchantIdentifier) {
      throw new Error('A valid merchantIdentifier is required to initialize ApplePay');
    }
    // The given options come last and so win over the euro and Italy.
    this.options = { currencyCode: 'EUR', countryCode: 'IT', ...options };
  }

  /** Asks the shopper to pay what is in the cart. The sheet stays open until somebody closes it. */
  async askForPayment(cart: Cart, given: RequestOptions = {}): Promise<Partial<WalletPayment>> {
    const { walletSheet } = platform;
    // Since the method is async, this reaches the caller as a rejection, and through
    // `makePaymentRequest` as an error for the callback.
    if (!walletSheet) throw new Error('Apple Pay non è supportato dal tuo dispositivo');
    // Later entries win: the wallet's own options, then the defaults of the sheet, then what the
    // caller gave. The same object later decides which addresses are kept, so the request and the
    // parsing can't disagree.
    const options = {
      ...this.options,
      enableShippingMethods: true,
      billingAddressRequirement: ApplePay.APPLE_PAY_ADDRESS_REQUIREMENTS_ALL,
      shippingAddressRequirement: ApplePay.APPLE_PAY_ADDRESS_REQUIREMENTS_ALL,
      shippingType: 'shipping',
      ...given,
    };
    // The two lists come after the options and are therefore always those of the cart. Without a
    // choice of delivery the second one is empty, not missing.
    const request = {
      ...options,
      items: describeTotals(cart),
      shippingMethods: options.enableShippingMethods ? describeDeliveries(cart) : [],
    };
    // Taken before the sheet opens and replaced after each change of delivery. The payment carries
    // the one that stands when the sheet answers.
    let agreement = cart.describeAgreement();
    const onEvent = async ({ event, identifier }: { event: string; identifier?: string }) => {
      if (event !== 'ShippingMethodSelected' || !identifier) return;
      // This must happen before the first `await`: if the shopper pays while the cart is still
      // changing, the payment already names the delivery that the sheet shows.
      agreement.delivery = identifier;
      // Both outcomes become a status, so that the sheet gets an answer after a refusal too.
      const status = await changeDelivery(cart, identifier).then(
        () => ApplePay.APPLE_PAY_PAYMENT_REQUEST_RESULTS_SUCCESS,
        () => ApplePay.APPLE_PAY_PAYMENT_REQUEST_RESULTS_FAILURE,
      );
      // The totals are read only now, after the change was tried. If the cart went from 194 to
      // 214, the sheet is told 214.
      this.completeLastSelectShippingMethod(status, describeTotals(cart));
      // The sheet shows what was chosen there, also when the server has refused it.
      agreement = { ...cart.describeAgreement(), delivery: agreement.delivery };
    };
    const result = await walletSheet.makePaymentRequest(request, onEvent);
    return { ...this.parsePayment(result, options), agreement };
  }

  /** Closes the sheet with one of the results. */
  async closeSheet(status: string) {
    // Without a sheet there is nothing to close, and the promise simply resolves.
    return platform.walletSheet?.completeLastTransaction(status);
  }

  /** Keeps of the sheet's answer the addresses that it was asked for. */
  parsePayment(result: WalletResult, options: RequestOptions): Partial<WalletPayment> {
    // A missing requirement counts as not whole. Spreading the resulting `false` adds no key, so
    // the address is absent rather than undefined.
    const isWhole = (requirement?: string) => ['all', 'allbutcontact'].includes(requirement ?? '');
    return {
      contact: this.parseContact(result),
      transactionIdentifier: result.transactionIdentifier,
      paymentData: result.paymentData,
      ...(isWhole(options.billingAddressRequirement) && {
        billingAddress: this.parseBillingAddress(result),
      }),
      ...(isWhole(options.shippingAddressRequirement) && {
        shippingAddress: this.parseShippingAddress(result),
      }),
    };
  }

  parseBillingAddress(result: WalletResult) {
    // `escapeString` is passed without its object, so it must not come to use `this`. "Ada" and
    // "Neri" become the company name "Ada Neri".
    const names = [result.billingNameFirst, result.billingNameLast].map(this.escapeString);
    return { companyName: names.join(' '), ...this.parsePlace(result, 'billing') };
  }

  /**
   * The sheet's contact has the only phone number, which is copied into this address. The billing
   * address gets none.
   */
  parseShippingAddress(result: WalletResult) {
    return {
      firstName: this.escapeString(result.shippingNameFirst),
      lastName: this.escapeString(result.shippingNameLast),
      ...this.parsePlace(result, 'shipping'),
      phone: this.parseContact(result).phone,
    };
  }

  parseContact({ shippingEmailAddress, shippingPhone }: WalletResult) {
    return {
      email: this.escapeString(shippingEmailAddress),
      phone: toNationalNumber(this.escapeString(shippingPhone)),
    };
  }

  /** The wallet has the number of the house in the street: "Via Roma 12 bis". */
  extractFromStreetAddress(street: string | undefined, part: 'name' | 'number' = 'name') {
    // The number must follow a space, start with a digit and hold no second group of digits. "Via
    // Roma 12 bis" gives "Via Roma" and "12 bis", while "Via Roma 12/14" doesn't match: the whole
    // street is then the name, and "." the number.
    const [, name, number] = street?.match(/^(.+)\s(\d+(?:\D*[^\d\s])?)$/) ?? [];
    return part === 'name' ? (name ?? street) : (number ?? '.');
  }

  /**
   * Only replaces a missing value by an empty string. A text that is there comes back unchanged.
   */
  escapeString(value?: string) {
    return value ?? '';
  }

  // Agreed names, which call back:

  canMakePayments(callback: (answer: { code: string }) => void) {
    // The answer is the callback's first argument, with no error before it, unlike in the methods
    // below.
    checkPhone().then(callback);
  }

  makePaymentRequest(
    cart: Cart,
    options: RequestOptions | Callback<AgreedPayment>,
    callback?: Callback<AgreedPayment>,
  ) {
    // The options can be left out: a function in their place is taken as the callback, and the
    // request uses the defaults.
    const [given, done] = typeof options === 'function' ? [{}, options] : [options, callback];
    const complete = this.completeLastTransaction;
    tell(
      this.askForPayment(cart, given).then(payment => ({ payment, complete })),
      done,
    );
  }

  /**
   * An arrow function, because `makePaymentRequest` hands it out on its own, and it must still
   * find its wallet then.
   */
  completeLastTransaction = (status: string, callback?: Callback) =>
    tell(this.closeSheet(status), callback);

  completeLastSelectShippingMethod(status: string, items: WalletLine[], callback?: Callback) {
    const answer = platform.walletSheet?.completeLastSelectShippingMethod(status, items);
    // Without a sheet the answer is undefined, which is wrapped so that `tell` gets a promise
    // either way.
    tell(Promise.resolve(answer), callback);
  }

  /**
   * Calls back before it returns, as does the next method. Use `defer` where a later turn is
   * needed.
   */
  createSummaryFromCart(cart: Cart, callback: Callback<WalletLine[]>) {
    callback(null, describeTotals(cart));
  }

  createShippingMethodsFromCart(
    cart: Cart,
    callback: Callback<ReturnType<typeof describeDeliveries>>,
  ) {
    callback(null, describeDeliveries(cart));
  }

  changeCartShippingMethod(cart: Cart, identifier: string, callback: Callback) {
    tell(changeDelivery(cart, identifier), callback);
  }

  /** Answers on the next turn, as the phone would. */
  defer<Arguments extends unknown[]>(callback: (...args: Arguments) => void, ...args: Arguments) {
    setTimeout(callback, 0, ...args);
  }

  /**
   * The type is the prefix of the fields to read: "billing" takes `billingAddressStreet`,
   * `billingPostalCode` and so on. What is missing becomes an empty string, except the street
   * number, which becomes ".".
   */
  private parsePlace(result: WalletResult, type: 'billing' | 'shipping') {
    const street = result[`${type}AddressStreet`];
    return {
      countryName: this.escapeString(result[`${type}Country`]),
      countryIso: this.escapeString(result[`${type}ISOCountryCode`]),
      district: this.escapeString(result[`${type}AddressState`]),
      streetName: this.escapeString(this.extractFromStreetAddress(street)),
      streetNumber: this.escapeString(this.extractFromStreetAddress(street, 'number')),
      town: this.escapeString(result[`${type}AddressCity`]),
      postalCode: this.escapeString(result[`${type}PostalCode`]),
    };
  }
}

/** Gives the wallet, which is the same one for the whole run. */
export function openWallet() {
  const options = { merchantIdentifier: env.APPLE_PAY_MERCHANT_ID };
  // Run by hand with a `next` that does nothing. A wallet that is already on the context is kept,
  // with its own options.
  if (!context.applePay) ApplePay.middleware(options)(context, () => {});
  return context.applePay!;
}

/**
 * An unknown identifier fails before the cart is touched. A refusal by the cart itself is passed
 * on to the caller.
 */
async function changeDelivery(cart: Cart, identifier: string) {
  const mode = cart.deliveryMethods.get(identifier);
  if (!mode) throw new Error('Shipping method not found');
  await cart.chooseHomeDelivery(mode);
}

/**
 * A discount is listed only when above zero, and as a positive amount. The last line is the cart's
 * own total, not a sum of the lines before it, so the cart must have a `totalPrice`, while the
 * other amounts may be missing.
 */
function describeTotals(cart: Cart): WalletLine[] {
  const { loyaltyDiscount, totalDiscounts, deliveryCost } = cart.attributes;
  const discounts = [
    { label: 'Sconto loyalty', amount: loyaltyDiscount?.value ?? 0 },
    { label: 'Sconti', amount: totalDiscounts?.value ?? 0 },
  ];
  return [
    ...discounts.filter(({ amount }) => amount > 0),
    { label: 'Spese di spedizione', amount: deliveryCost?.value ?? 0 },
    { label: 'Zelvaro', amount: cart.get('totalPrice').value },
  ];
}

/** What is faster or nicer than the base delivery costs so much more. */
function describeDeliveries({ deliveryMethods }: Cart) {
  // With a base of 4.9, a delivery priced 20 is shown as 24.9, and the base itself as 4.9. Without
  // a base delivery nothing is added.
  const basePrice = deliveryMethods.getBaseDeliveryMethod()?.price.get('originalValue') ?? 0;
  return deliveryMethods
    .filter(mode => mode.get('isValid'))
    .map(mode => {
      const price = mode.price.get('originalValue') ?? 0;
      return {
        identifier: mode.get('code'),
        label: `${mode.get('title')} ${mode.get('description')}`,
        detail: mode.get('longDescription'),
        amount: mode.isBaseDeliveryMethod() ? price : price + basePrice,
      };
    });
}
