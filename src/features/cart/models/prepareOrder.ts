import { __, context } from '#framework';
import { checkoutChoices } from '../../checkout/models/checkoutChoices';
import type { OrderActionName } from '../../checkout/models/orderActions';
import type { PlaceOrder } from '../../checkout/models/PlaceOrder';
import type { Cart } from './Cart';
import { takeAll } from './Operations';

const needsNewTerms = "Per procedere con l'ordine devi accettare le nuove condizioni di vendita.";

/** Gives the order that the shopper fills in at the checkout, with what they have chosen there before. */
export async function createOrder(cart: Cart) {
  const { PlaceOrder } = await import('../../checkout/models/PlaceOrder');
  const { fiscalCode: _, ...choices } = checkoutChoices.get(cart);
  const order = {
    ...choices,
    inStorePay: cart.deliveryStore.isEnableStorePayment(),
    webStorePay: cart.deliveryStore.isEnableWebPayment(),
  };
  return new PlaceOrder(order, { parent: cart, auth: cart.auth });
}

/** Asks all that the checkout must know, and gives what the server knows of the addresses. */
export async function prepareOrder(cart: Cart, order: PlaceOrder) {
  const check = (customAction: OrderActionName) =>
    cart.send(handlers => order.fetch({ ...handlers, customAction }));

  const readCard = cart.send(handlers =>
    context.user!.zelvaroCard.fetch({ ...handlers, network: 'zelvaroCard:load' }),
  );
  // One after the other they would take a slow phone many seconds.
  const [addresses] = await takeAll([
    check('obtainAddress'),
    cart.readPaymentMethods(),
    cart.read(),
    cart.readAddress('billing'),
    cart.readAddress('shipping'),
    check('newTermsAccepted'),
    check('checkDeliveryPayment'),
    check('maySpendLoyaltyPoints'),
    readCard.catch(() => {}),
  ]);
  if (!order.newTermsAccepted) throw new Error(__(needsNewTerms));
  const { containsFGASProduct, enableEReceipt } = cart.attributes;
  order.set({ containsFGASProduct, enableEReceipt });
  order.setPayableInStore(cart.isPayableInStore());
  checkPaymentMethod(order, cart);
  if (order.maySpendLoyaltyPoints) await readCard; // its section shows what is on the card

  const hasDigitalReceipt = enableEReceipt && context.configuration.digitalReceipt();
  order.setInvoice(!hasDigitalReceipt || order.get('invoice'));
  return addresses;
}

/** An order that is prepared again keeps the choice of its shopper, as long as it can be paid so. */
function checkPaymentMethod(order: PlaceOrder, { paymentMethods }: Cart) {
  const { creditCardToken, paymentModeCode } = order.attributes;
  const chosen = [paymentModeCode, creditCardToken].filter(Boolean) as string[];
  if (paymentModeCode && chosen.every(code => paymentMethods.has(code))) return;
  const [onlyMethod, anotherOne] = paymentMethods.models;
  const onlyCode = anotherOne ? null : (onlyMethod?.get('code') ?? null);
  order.set({ paymentModeCode: onlyCode, creditCardToken: '' });
}
