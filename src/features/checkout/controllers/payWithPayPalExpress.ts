import { __, call, context, env, isCalledOff } from '#framework';
import { uncoverApp, whileBusy } from '#shell';
import type { Cart } from '../../cart/models/Cart';
import { awaitDistricts } from '../../stores/models/loadDistricts';
import { payOrder, seeThrough } from '../models/openOrder';
import { orderMemory } from '../models/orderMemory';
import { PlaceOrder } from '../models/PlaceOrder';
import { addWayHome, tellWayHome } from '../models/wayHome';
import { ExpressCheckoutModalView } from '../views/ExpressCheckoutModalView';
import { PayPalExpressWarningModal } from '../views/PayPalExpressWarningModal';
import { payAtProvider } from './ingenico';
import { orderLoss } from './orderNotices';
import { prepareCart, type QuickPurchase } from './quickBuy';
import { showOrder } from './showOrder';

declare module '../../../shell/screens' {
  interface Screens {
    /** Buys by PayPal, to an address that the shopper chooses there. */
    payWithPayPalExpress(purchase: ExpressPurchase): void;
  }
}

interface ExpressPurchase extends QuickPurchase {
  /** The first step of the checkout was reported before. */
  ignoreStep1?: boolean;
}

/** Buys by PayPal, where the shopper also says where the order goes. They confirm it afterwards. */
export async function payWithPayPalExpress(purchase: ExpressPurchase) {
  const goesOn = await call<boolean>(done => PayPalExpressWarningModal.show(done));
  if (goesOn) await whileBusy(buy(purchase), { loss: __(orderLoss) });
}

async function buy({ ignoreStep1, ...purchase }: ExpressPurchase) {
  const { cart: ownCart, configuration, auth } = context;
  const isGuest = !auth.isLoggedIn();
  const isCollected = ownCart?.isDeliveryModePickUpStoreSync();
  let order: PlaceOrder;
  try {
    const paymentModeCode = env.PAYMENT_METHODS.INGENICO_PAYPAL_EXPRESS!;
    const cart = await prepareCart(purchase, paymentModeCode, { toHome: true });
    order = createOrder(cart, paymentModeCode);
    order.formerCart = { hasLeftStore: isCollected };
    await seeThrough(order, async () => {
      await payAtProvider({ cart, order, ignoreStep1, authorize: false, showThankYouPage: false });
      await confirm(order);
      try {
        await payOrder(order, 'authorize');
      } catch (failure) {
        configuration.set('removeOldAnonymousCartFlag', false); // a guest gets the cart back
        throw failure;
      }
    }).finally(() => {
      // Who hears of a sign-in waits for the cart, which was busy until now.
      if (isGuest && auth.isLoggedIn()) auth.announceSignIn();
    });
  } catch (failure) {
    const isMoved = isCollected && hasComeHome(ownCart!);
    ownCart?.setPaymentMethod(null);
    ownCart?.open().catch(() => {});
    throw isMoved ? explain(failure) : failure;
  }
  await showOrder(order);
}

/**
 * Whoever was signed out on the way has another cart now. As long as the order hasn't given the cart
 * back, the shopper reads of it when it does.
 */
function hasComeHome(cart: Cart) {
  const isBack = !orderMemory.get(cart.getUserId());
  return isBack && !cart.isEmpty() && !cart.isDeliveryModePickUpStoreSync();
}

/** Who leaves PayPal would read nothing else. */
function explain(failure: unknown) {
  if (!isCalledOff(failure)) return addWayHome(failure);
  tellWayHome();
  return failure;
}

function createOrder(cart: Cart, paymentModeCode: string) {
  const { containsFGASProduct, enableEReceipt } = cart.attributes;
  const order = {
    condition: true,
    containsFGASProduct,
    acceptFGAS: containsFGASProduct,
    enableEReceipt,
    invoice: !(enableEReceipt && context.configuration.digitalReceipt()),
    paymentModeCode,
  };
  return new PlaceOrder(order, { parent: cart });
}

/** Shows what PayPal has told. The shopper gives the payment up by leaving. */
async function confirm(order: PlaceOrder) {
  const { shippingAddress } = order.attributes;
  const email = context.auth.isLoggedIn() && context.user?.get('email');
  if (shippingAddress && email && !isSameEmail(email, shippingAddress.email)) {
    order.set({ shippingAddress: { ...shippingAddress, email } });
  }
  order.set({ condition: false, acceptFGAS: false }); // the shopper agrees to both now
  await awaitDistricts(); // without them an address may seem incomplete
  const isConfirmed = await uncoverApp(
    call<boolean>(done => ExpressCheckoutModalView.open({ model: order }, done)),
  );
  if (isConfirmed) return;
  await order.send('void');
  throw new Error(__('Pagamento annullato'));
}

function isSameEmail(one: string, other = '') {
  return one.toLowerCase() === other.toLowerCase();
}
