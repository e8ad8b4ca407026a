import { __, ask, calledOff, context, env, isAnswered, pubsub } from '#framework';
import { addDetails } from '#shell';
import { forgetOrders } from '../../account/models/loadUser';
import type { Cart } from '../../cart/models/Cart';
import { CartAddress } from '../../cart/models/CartAddress';
import { findNewerCart, reclaim } from '../../cart/models/shoppersCart';
import type { Address, AddressType } from '../../profile/models/Address';
import { openPayments } from './openPayments';
import { type OrderStage, orderMemory } from './orderMemory';
import type { PlaceOrder } from './PlaceOrder';
import type { PlaceOrderAttributes } from './PlaceOrderRecord';

declare module '../../../framework/context' {
  interface Context {
    /** The order on its way in this run of the app: there is one at a time. */
    order?: PlaceOrder;
  }
}

/** The shopper has given the payment up, or the server calls it so. Nobody is told. */
export class UserCancelError extends Error {
  statusText = calledOff.statusText;
}

const interrupted = 'Il collegamento si è interrotto. Controlla il carrello e riprova.';

/** Whoever was about to pay wants to know that first. */
const unspent = 'Non hai speso nulla.';

/** What the server has told of an earlier attempt. */
const answers = [
  'orderCode',
  'paymentData',
  'hostedCheckoutId',
  'RETURNMAC',
  'paymentId',
  'orderData',
] as const;

/**
 * Runs all that lies between the wish for an order and its payment:
 *
 *     await seeThrough(order, async () => {
 *       await placeOrder(order);
 *       await payOrder(order, 'authorize');
 *     });
 *
 * It ends well when the order stands, and the shopper gets their next cart; while `order.stage` is
 * "paying" nobody knows yet whether it is paid, and `followPayments` goes on asking. Otherwise the
 * shopper has the cart back as it was, and the failure says why. Steps may be runs of their own: they
 * belong to the longest one.
 *
 * Until its end whatever is asked of the cart waits. So no step may wait for the cart: a guest who
 * signs in on the way does so silently, and the "login" event follows the run.
 */
export async function seeThrough(
  order: PlaceOrder,
  steps: () => Promise<unknown>,
  { getsNextCart = true } = {},
) {
  if (context.order === order) return void (await steps());
  if (context.order) throw new UserCancelError();
  const { parent } = order;
  context.order = order;
  order.stage = undefined;
  pubsub.trigger('notify:over'); // who goes on has read what it says of the cart, or of the last attempt
  try {
    await parent.becomeOrder(async () => {
      order.formerCart = parent === context.cart ? { ...order.formerCart } : undefined;
      try {
        await steps();
      } catch (failure) {
        const isFeared = order.stage !== undefined;
        const stands = await settle(order).catch(() => false);
        if (!stands) throw isFeared ? addDetails(failure, __(unspent)) : failure;
      }
      orderMemory.remove(parent.getUserId());
      if (order.formerCart) parent.handOver({ getsNextCart });
      forgetOrders();
    });
  } finally {
    context.order = undefined;
  }
}

/** Has this order, or its invoice, go to an address. Unless it stands, the cart keeps its own. */
export async function sendElsewhere(order: PlaceOrder, address: Address) {
  const { parent, formerCart } = order;
  const type = address.typeModel!;
  const id = (parent[`${type}Address`].id as string | undefined) ?? null;
  if (formerCart) formerCart.addresses = { ...formerCart.addresses, [type]: id };
  reach(order, 'placing'); // the device must know it first
  await sendTo(parent, address);
  order.set({ [`${type}Address`]: address.toJSON() }); // the server hears it with the rest
}

/**
 * Makes an order of the cart. Unless it is paid on the provider's page, the server first hears all that
 * was chosen for it.
 */
export async function placeOrder(
  order: PlaceOrder,
  changes: Partial<PlaceOrderAttributes> = {},
  { registerUser = false } = {},
) {
  if (!order.isValid()) throw new Error(order.validationError[0].message);
  if (registerUser) await order.send('checkoutRegisterUser', { flagRegistration: false });
  for (const name of answers) order.unset(name, { silent: true });
  reach(order, 'placing');
  try {
    await order.send('place', changes);
  } catch (failure) {
    if (!isAnswered(failure)) throw failure;
    // The browser repeats a request whose connection has broken: only the second one was refused then.
    if (!(await hasCart(order))) throw new Error(__(interrupted));
    reach(order, undefined);
    throw flattenMessages(failure);
  }
  reach(order, 'placed');
}

/** Asks for the shopper's money. */
export async function payOrder(
  order: PlaceOrder,
  customAction: 'authorize' | 'authorizeApplePay',
  changes?: Partial<PlaceOrderAttributes>,
) {
  reach(order, 'paying');
  try {
    await order.send(customAction, changes);
  } catch (failure) {
    if (isAnswered(failure)) reach(order, 'placed');
    throw failure;
  }
  reach(order, 'paid');
}

/**
 * Ends an order that was interrupted, by how far it had come. Answers whether it stands. Otherwise the
 * shopper has the cart back as it was.
 */
export async function settle(order: PlaceOrder) {
  if (order.stage === 'placing' || order.stage === 'placed') await takeBack(order);
  if (order.stage === 'paying') await checkPayment(order);
  if (order.stage !== undefined) return true;
  await tryTo(order, restoreAddresses(order));
  orderMemory.remove(order.parent.getUserId());
  return false;
}

/** The bank may have agreed though the app hasn't heard of it. */
async function checkPayment(order: PlaceOrder) {
  await order.readReceipt();
  if (order.get('successfulAuthorization')) return reach(order, 'paid');
  // A guest who has signed in on the way has it among their own orders.
  openPayments.add(order.auth.userId ?? order.parent.getUserId(), order.get('orderCode')!);
}

/**
 * Gives the shopper the cart back. When another device has filled a new one meanwhile, what was ordered
 * joins that: the server puts it into any cart, if the app knows the number of the order.
 */
async function takeBack(order: PlaceOrder) {
  const { parent, formerCart } = order;
  if (!isShopperHere(order)) throw new Error('The order waits until its shopper is back.');
  const isOfAccount = formerCart && parent.isLogged();
  const newer = isOfAccount ? await tryTo(order, findNewerCart(parent)) : undefined;
  const isJoining = newer && !newer.isEmpty() && order.has('orderCode');
  if (isJoining) parent.set({ code: newer.get('code') });
  try {
    await order.send('revertCart');
  } catch (failure) {
    if (!isRefusal(order, failure)) throw failure;
    // The bank may have told the server of a payment of which the app doesn't know.
    return reach(order, order.has('orderCode') ? 'paying' : undefined);
  }
  if (isOfAccount && !isJoining) await tryTo(order, reclaim(parent));
  reach(order, undefined);
}

async function restoreAddresses({ parent, formerCart }: PlaceOrder) {
  for (const [type, id] of Object.entries(formerCart?.addresses ?? {})) {
    const book = context.user![`${type as AddressType}Addresses`];
    await parent.send(handlers => book.fetch(handlers));
    const address = book.get(id!) ?? book.getDefault();
    if (address) await sendTo(parent, address);
  }
}

/** The address that the app shows for the cart stays as it is. */
function sendTo(parent: Cart, { attributes, typeModel: type }: Address) {
  return parent.sendAddress(new CartAddress(attributes, { parent, type }));
}

/** Does something that is left out when the server refuses it, or else nobody could use the cart. */
async function tryTo<Answer>(order: PlaceOrder, work: Promise<Answer>) {
  try {
    return await work;
  } catch (failure) {
    if (!isRefusal(order, failure)) throw failure;
    return undefined;
  }
}

/** Whoever was signed out on the way is refused everything, and gets it at the next sign-in. */
function isRefusal(order: PlaceOrder, failure: unknown) {
  const isSignedOut = (failure as JQuery.jqXHR).status === 401 || !isShopperHere(order);
  return isAnswered(failure) && !isSignedOut;
}

function isShopperHere({ parent }: PlaceOrder) {
  const user = parent.getUserId();
  return user === env.API_USER_ANONYMOUS || user === context.auth.userId;
}

/** Whether the cart is still one, and no order. */
function hasCart(order: PlaceOrder) {
  const customAction = 'checkDeliveryPayment';
  return ask(handlers => order.fetch({ ...handlers, customAction })).catch(() => false);
}

function reach(order: PlaceOrder, stage: OrderStage | undefined) {
  order.stage = stage;
  const { parent, formerCart } = order;
  const user = parent.getUserId();
  if (!stage) return; // the device forgets it when the cart is as it was
  if (stage === 'paid') return orderMemory.remove(user);
  // Whoever is signed out on the way has another cart by now.
  const cart = orderMemory.get(user)?.cart ?? parent.getCode();
  orderMemory.set(user, { stage, cart, orderCode: order.get('orderCode'), formerCart });
}

/** The server wraps the messages of a refused order once more. */
function flattenMessages(refusal: unknown) {
  const answer = (refusal as JQuery.jqXHR | undefined)?.responseJSON;
  if (Array.isArray(answer?.messages?.messages)) answer.messages = answer.messages.messages;
  return refusal;
}
