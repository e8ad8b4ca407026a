import { __, AppCollection, AppModel, context, encodeSegment, env } from '#framework';
import { CartCollection } from './CartCollection';

/** A way to pay for a cart. */
export interface PaymentModeRecord {
  code: string;
  name?: string;
  message?: string;
  confirmationMessage?: string;
  nextStepText?: string;
  /** False when it can't pay for the services in the cart. */
  supportServices?: boolean;
  minQuantity?: number;
  maxQuantity?: number;
  /** The least and the most that it pays, in euro. */
  minAmount?: number;
  maxAmount?: number;
  controlloRecaptcha?: boolean;
  finalMode?: boolean;
}

/** A card that the shopper has saved. */
export interface SavedCardRecord {
  code: string;
  /** The brand. */
  type: string;
  /** The number, with an "X" for each hidden digit. */
  message: string;
  owner?: string;
  /** Such as "05/27". */
  expiration?: string;
  defaultPayment?: boolean;
  supportServices?: boolean;
}

interface PaymentAttributes extends PaymentModeRecord {
  /** All saved cards share one. */
  type?: string;
  /** The brand of a saved card, and whose it is. */
  tokenType?: string;
  owner?: string;
  expiration?: string;
  defaultPayment: boolean;
}

const brands: Record<string, string> = {
  visa: 'Visa',
  master: 'Mastercard',
  amex: 'American Express',
  diners: 'Diners Club',
  maestro: 'Mestro',
};

/** A way to pay, or a saved card. */
export class CartPaymentMethod extends AppModel<PaymentAttributes> {
  preinitialize() {
    this.idAttribute = 'code';
  }

  defaults() {
    return {
      confirmationMessage: '',
      controlloRecaptcha: false,
      finalMode: false,
      maxQuantity: 0,
      message: '',
      minQuantity: 0,
      name: '',
      nextStepText: '',
      supportServices: true,
      defaultPayment: false,
    };
  }

  /** Of a saved card: nothing else is changed or deleted. */
  url() {
    const email = context.user!.get('email');
    const path = ['users', email, 'payment-info', this.get('code')].map(encodeSegment).join('/');
    return `${this.composeBaseURL()}/${path}`;
  }

  toJSON() {
    return { defaultPayment: this.get('defaultPayment') };
  }

  /** A message of the server is no way to pay. */
  parse(record: Partial<PaymentAttributes>) {
    if (!record.code && record.message && record.type) return {};
    const { type, ...rest } = record;
    return this.isToken() ? rest : record; // of a saved card the server tells its brand
  }

  getType() {
    return this.get('type');
  }

  isToken() {
    return this.getType() === env.PAYMENT_METHODS.INGENICO_TOKEN;
  }

  /** A card can be used until its last month is over. */
  isExpired() {
    const [, month, year] = this.get('expiration')?.match(/^(0[1-9]|1[0-2])\/(\d\d)$/) ?? [];
    if (!month) return false;
    const century = Number(year) > 68 ? 1900 : 2000;
    return new Date() >= new Date(century + Number(year), Number(month)); // the next month
  }

  isDefault() {
    return Boolean(this.get('defaultPayment'));
  }

  /** A saved card shows its brand and its last digits. */
  getName() {
    const text = this.toString();
    if (!this.isToken()) return text;
    const brand = this.getTokenTypeName();
    const digits = text.replace(/x+/gi, ' **** ');
    return brand ? `${brand} ${digits}` : digits;
  }

  getTokenTypeName() {
    const brand = brands[this.get('tokenType') ?? ''];
    return brand && __(brand);
  }

  toString() {
    return this.get('message') || this.get('name') || '';
  }
}

/** The saved cards alone: the very records of the list that they were taken from. */
export class TokenPaymentMethods extends AppCollection<CartPaymentMethod> {
  preinitialize() {
    this.model = CartPaymentMethod;
  }
}

/** How a cart can be paid: by Apple Pay, the other ways in the server's order, then saved cards. */
export class CartPaymentMethods extends CartCollection<CartPaymentMethod> {
  preinitialize(...args: Parameters<CartCollection<CartPaymentMethod>['preinitialize']>) {
    super.preinitialize(...args);
    this.model = CartPaymentMethod;
  }

  url() {
    return this.parent.getResourceUrl('checkout/getsupportedpaymentmodes');
  }

  parse({
    paymentModes = [],
    savedCards,
  }: {
    paymentModes?: PaymentModeRecord[];
    savedCards?: SavedCardRecord[];
  } = {}) {
    const { APPLE_PAY, INGENICO_TOKEN } = env.PAYMENT_METHODS;
    const offered = env.PAYMENT_METHODS_AVAILABLE ?? [];
    const modes = paymentModes
      .filter(mode => offered.includes(mode?.code))
      .map(mode => ({ ...mode, type: mode.code }));
    const applePay = modes.find(({ code }) => code === APPLE_PAY);
    const cards = Array.isArray(savedCards) ? savedCards : [];
    return [
      ...(applePay && context.cache.get('APPLE_PAY_ENABLED') ? [applePay] : []),
      ...modes.filter(mode => mode !== applePay),
      ...cards.map(card => ({ ...card, tokenType: card.type, type: INGENICO_TOKEN })),
    ];
  }

  getTokens() {
    return new TokenPaymentMethods(this.filter(method => method.isToken()));
  }

  /** Agreed name. */
  getTokensCount() {
    return this.filter(method => method.isToken()).length;
  }
}
