import { type Backbone, encodeSegment, env, readRecord } from '#framework';
import type { PlaceOrder } from './PlaceOrder';
import type { PlaceOrderAttributes } from './PlaceOrderRecord';

/** One of the endpoints that an order speaks to. */
interface OrderAction {
  /** Below the address of the shopper. */
  getPath(order: PlaceOrder): string;
  method?: 'read' | 'create';
  /** Comes after the placing: what the shopper has to agree to before is no matter any more. */
  isOfPlaced?: boolean;
  /** Comes after the placing as well, and still speaks to the cart. */
  isOfCart?: boolean;
  /** The end of its channel, where that isn't its name. */
  channel?: string;
  getQuery?(order: PlaceOrder, options: Backbone.PersistenceOptions): object;
  /** What is sent in place of the whole record. */
  createBody?(order: PlaceOrder): object;
  /** What the order takes from the answer: nothing, unless told otherwise. */
  readAnswer?(answer: Answer, order: PlaceOrder): Partial<PlaceOrderAttributes> | undefined;
}

interface Answer extends Partial<PlaceOrderAttributes> {
  /** 1 for yes, also as a text. */
  response?: number | string | boolean;
  value?: string;
  paypalVerifyResponse?: object;
  checkoutForm?: object;
}

type Flag = 'newTermsAccepted' | 'checkDeliveryPayment' | 'maySpendLoyaltyPoints';

/** What the shopper confirms of an express purchase, as far as it is there. */
const expressFields = [
  'shippingAddress',
  'billingAddress',
  'email',
  'emailConfirmation',
  'flagRegistration',
  'flagBilling',
  'flagPrivacy',
  'flagCessionThird',
  'flagMarketing',
  'flagProfilation',
  'condition',
  'birthDate',
] as const;

const ofCart = (path: string) => (order: PlaceOrder) =>
  `carts/${encodeSegment(order.parent.getCode() ?? '')}/checkout/${path}`;

const ofOrder = (path: string) => (order: PlaceOrder) =>
  `orders/${encodeSegment(order.get('orderCode') ?? '')}/${path}`;

const readFlag = (name: Flag) => (answer: Answer, order: PlaceOrder) => {
  order[name] = Number(answer.response) === 1;
  return undefined;
};

const voidPayment: OrderAction = {
  getPath: ofOrder('ingenico/void'),
  isOfPlaced: true,
  channel: 'void',
  createBody: ({ attributes: { paymentId, hostedCheckoutId } }) => ({
    paymentId,
    hostedCheckoutId,
  }),
};

/** All of them, by the `customAction` of a `save` or `fetch`. */
const actions = {
  checkoutRegisterUser: { getPath: ofCart('register') },
  place: {
    getPath: ofCart('placeorder'),
    channel: 'placeorder',
    createBody(order) {
      const { attributes, shippingAddress } = order;
      return {
        acceptFGAS: attributes.acceptFGAS,
        containsFGASProduct: attributes.containsFGASProduct,
        paymentModeCode: attributes.paymentModeCode,
        returnUrl: attributes.returnUrl,
        condition: true,
        invoice: order.hasInvoice(),
        taxCode: shippingAddress?.taxCode,
        creditCardToken: getCardToken(attributes),
      };
    },
    readAnswer(answer) {
      if (!(answer.paymentData instanceof Object)) return answer;
      const { parameters, ...paymentData } = answer.paymentData;
      const fields = Array.isArray(parameters)
        ? parameters.map(({ key, value }) => [key, value])
        : [];
      return { ...answer, paymentData: { ...paymentData, ...Object.fromEntries(fields) } };
    },
  },
  verify: {
    getPath: ofOrder('ingenico/verify'),
    isOfPlaced: true,
    createBody: describePayment,
    readAnswer: ({ paypalVerifyResponse, paymentId }) =>
      paypalVerifyResponse && { ...paypalVerifyResponse, paymentId },
  },
  authorize: {
    getPath: ofOrder('ingenico/authorize'),
    isOfPlaced: true,
    createBody(order) {
      const { attributes } = order;
      if (attributes.paymentModeCode !== 'IngenicoPaypalExpress') return describePayment(order);
      const fields = expressFields.filter(name => attributes[name] !== undefined);
      const info = Object.fromEntries(fields.map(name => [name, attributes[name]]));
      return { ...describePayment(order), ...(fields.length > 0 && { paypalExpressInfo: info }) };
    },
  },
  void: voidPayment,
  voidPaypal: voidPayment,
  revertCart: {
    getPath: ofCart('revertcart'),
    isOfPlaced: true,
    isOfCart: true,
    getQuery(order, options) {
      const orderCode = order.get('orderCode') ?? options.orderCode;
      return orderCode ? { orderCode } : {}; // the path names the cart
    },
  },
  verifyApplePay: {
    getPath: () => 'checkout/verify/applepay',
    isOfPlaced: true,
    readAnswer({ value }, order) {
      if (!value) return { verifyApplePayData: {} };
      const verifyApplePayData = readRecord(value);
      order.verifyApplePay = verifyApplePayData !== undefined;
      return { verifyApplePayData: verifyApplePayData ?? {} };
    },
  },
  authorizeApplePay: { getPath: () => 'checkout/authorize/applepay', isOfPlaced: true },
  newTermsAccepted: {
    method: 'read',
    getPath: () => 'checknewtermsaccepted',
    readAnswer: readFlag('newTermsAccepted'),
  },
  setDeliveryPayment: { method: 'read', getPath: ofCart('preparecheckoutcart') },
  checkDeliveryPayment: {
    method: 'read',
    getPath: ofCart('hasvalidcheckoutdata'),
    readAnswer: readFlag('checkDeliveryPayment'),
  },
  obtainAddress: {
    method: 'read',
    getPath: ofCart('address'),
    readAnswer: ({ checkoutForm }) => checkoutForm,
  },
  maySpendLoyaltyPoints: {
    method: 'read',
    getPath: ofCart('mayspendloyaltypoints'),
    readAnswer(answer, order) {
      readFlag('maySpendLoyaltyPoints')(answer, order);
      return { maxSpendLoyaltyPointsForCart: Number.parseFloat(answer.value ?? '') || 0 };
    },
  },
  orderConfirmation: {
    method: 'read',
    getPath: ofOrder('orderConfirmation'),
    getQuery: () => ({ checkout_register: 'false' }),
    readAnswer: answer => answer,
  },
} satisfies Record<string, OrderAction>;

export type OrderActionName = keyof typeof actions;

export function findOrderAction(name = ''): OrderAction | undefined {
  return Object.hasOwn(actions, name) ? actions[name as OrderActionName] : undefined;
}

/** Whoever has chosen a saved card may have found another way to pay since. */
function getCardToken({ paymentModeCode, creditCardToken }: Partial<PlaceOrderAttributes>) {
  const isByCard = paymentModeCode === env.PAYMENT_METHODS.INGENICO_CARD;
  return isByCard || creditCardToken === '' ? (creditCardToken ?? undefined) : undefined;
}

/** What the payment provider has told of a payment on its own page. */
function describePayment({ attributes }: PlaceOrder) {
  const { paymentModeCode, paymentId, hostedCheckoutId, RETURNMAC } = attributes;
  return { paymentModeCode, paymentId, hostedCheckoutId, returnMac: RETURNMAC };
}
