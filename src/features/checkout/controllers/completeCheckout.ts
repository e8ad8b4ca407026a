import { __, context, env, type PageView, pubsub, type State } from '#framework';
import { report, whileBusy } from '#shell';
import type { CheckoutChoices } from '../../../shell/analytics';
import { OneTimeCoupon } from '../../account/models/OneTimeCoupons';
import { ChangedCartError } from '../../cart/models/agreement';
import type { Cart } from '../../cart/models/Cart';
import type { Address, AddressType } from '../../profile/models/Address';
import { describeProducts, describeServices, getShippingType } from '../models/describeCart';
import { type CheckoutContents, describeCheckout, listChanges } from '../models/describeCheckout';
import { placeOrder, seeThrough } from '../models/openOrder';
import type { PlaceOrder } from '../models/PlaceOrder';
import { changeAddress, openAddressPicker } from './addressPicker';
import { checkDeliveryAddress, keepAddress, takeSuggestion } from './checkDeliveryAddress';
import { getTypeOfInvoiceForGA4F, payAtProvider } from './ingenico';
import { orderLoss } from './orderNotices';
import { payWithApplePay } from './payWithApplePay';
import { showOrder } from './showOrder';

declare module '../../../framework/context' {
  interface Context {
    /** Who gets certain appliances without an invoice. */
    fiscalCodeValue?: string;
  }
}

/** What the way from "Continua" to the order needs of the page on which it begins. */
export interface CheckoutScreen extends PageView<Cart> {
  state: State;
  model: Cart;
  order: PlaceOrder;
  /** The shopper's own record of where the order goes. */
  currentAddressToNormalize?: Address;
  /** What the shopper has agreed to by tapping "Continua". */
  agreedContents?: CheckoutContents;
  MESSAGE_DELIVERY_PAYMENT_ERROR: string;
  /** Reports the way to pay. */
  paymentMethodTrack(code: string): void;
  /** Scrolls to the shopper's data, of which something is missing. */
  showContactBox(): void;
}

const paymentTypes: Record<string, CheckoutChoices['paymentType']> = {
  IngenicoCard: 'Card',
  IngenicoPaypal: 'Paypal',
  IngenicoKlarna: 'Klarna',
  IngenicoPaypalExpress: 'Paypal Express',
};

/** There is one at a time, also when the shopper leaves its page. */
let isRunning = false;

/** After a tap on "Continua": checks the order, places it and has it paid. */
export async function completeCheckout(page: CheckoutScreen) {
  const { order, model: cart } = page;
  if (isRunning) return;
  if (!order.isValid()) {
    // The ways to pay may be missing, or those of another delivery.
    if (!order.checkDeliveryPayment) await whileBusy(cart.prepareOrder(order));
    return;
  }
  page.agreedContents = describeCheckout(order);
  await run(page, () => checkDeliveryAddress(page));
}

/** Goes on when the shopper has decided about an address that nobody knows. */
export function followAddressChoices(page: CheckoutScreen) {
  const isOurs = (address: unknown) => address === page.order.shippingAddress;
  page.listenTo(pubsub, 'checkout-page:saveSuggestionAddress', address => {
    if (isOurs(address)) run(page, () => takeSuggestion(page));
  });
  page.listenTo(pubsub, 'checkout-page:saveCurrentAddress', address => {
    if (isOurs(address)) run(page, () => keepAddress(page));
  });
  page.listenTo(pubsub, 'checkout-page:newAddress', (options, address) => {
    if (isOurs(address)) openAddressesPage(page, 'shipping', options);
  });
}

/** Lets the shopper write a new address for the cart. They look at the order again afterwards. */
export function openAddressesPage(
  { state, model }: CheckoutScreen,
  type: AddressType,
  options: { fromCheckout?: boolean } = {},
) {
  const onChoose = (address: Address) => changeAddress(model, type, address);
  openAddressPicker({ ...options, type, state, createNew: true, onChoose });
}

async function run(page: CheckoutScreen, checkAddress: () => Promise<boolean>) {
  if (isRunning) return;
  isRunning = true;
  const complete = async () => {
    if ((await checkAddress()) && (await checkCart(page))) await makeOrder(page);
  };
  await whileBusy(complete(), { loss: __(orderLoss) });
  isRunning = false;
}

/** Without an invoice, who gets certain appliances is known by their fiscal code. */
function noteFiscalCode(order: PlaceOrder) {
  const address = order.shippingAddress!;
  if (!order.get('containsFGASProduct') || order.hasInvoice() || order.isPaidInStore()) return;
  const taxCode = context.fiscalCodeValue || '';
  address.taxCode = taxCode;
  order.set({ shippingAddress: { ...order.get('shippingAddress'), taxCode } });
}

/** Whether the cart can be ordered, and is still the one that the shopper has read. */
async function checkCart(page: CheckoutScreen) {
  const { model: cart, order } = page;
  // Where it goes was decided since: by the address service, or by the shopper.
  const { checkoutSendToHome } = describeCheckout(order);
  const agreed = { ...page.agreedContents!, checkoutSendToHome };
  await cart.prepareOrder(order);
  if (cart.isEmpty()) throw new ChangedCartError(cart);
  const changes = listChanges(agreed, describeCheckout(order));
  if (changes.length > 0) throw new ChangedCartError(cart, changes);
  if (!order.checkDeliveryPayment) {
    pubsub.trigger('error', page.MESSAGE_DELIVERY_PAYMENT_ERROR);
    page.showContactBox();
    return false;
  }
  return order.isValid(); // a way to pay may be gone
}

async function makeOrder(page: CheckoutScreen) {
  const { model: cart, order } = page;
  const { INGENICO_CARD, INGENICO_PAYPAL, INGENICO_KLARNA } = env.PAYMENT_METHODS;
  const isHosted = [INGENICO_CARD, INGENICO_PAYPAL, INGENICO_KLARNA].includes(
    order.get('paymentModeCode')!,
  );
  const coupon = cart.get('voucher')?.code;
  reportContinue(page);
  noteFiscalCode(order);
  try {
    if (isHosted) await payOnline(page);
    else await payOtherwise(page, coupon);
  } finally {
    order.shippingAddress!.taxCode = undefined; // the cart's next order may be somebody else's
  }
  spendCoupon(coupon);
}

/** By card, PayPal or instalments, on a page of the payment provider. */
async function payOnline(page: CheckoutScreen) {
  const { model: cart, order } = page;
  const analyticsServicesProducts = cart.entries.models.flatMap(describeServices);
  const spentLoyaltyPoints = cart.get('spentLoyaltyPoints');
  page.paymentMethodTrack(order.get('paymentModeCode')!);
  await payAtProvider({
    cart,
    order,
    track: false,
    analyticsServicesProducts,
    spentLoyaltyPoints,
  });
}

/** At the desk of the store, or by the phone's wallet. */
async function payOtherwise(page: CheckoutScreen, coupon?: string) {
  const { model: cart, order } = page;
  const code = order.get('paymentModeCode')!;
  try {
    await seeThrough(order, async () => {
      await placeOrder(order, {}, { registerUser: true });
      page.paymentMethodTrack(code);
      if (order.isPaidInStore()) return;
      if (code !== env.PAYMENT_METHODS.APPLE_PAY) {
        throw new Error(__('Si è verificato un errore con il metodo di pagamento'));
      }
      await payWithApplePay(order);
    });
  } catch (failure) {
    // Refused at once, the shopper can change it. Otherwise they begin again at the cart.
    if (order.has('orderCode')) {
      close(page);
      await cart.open().catch(() => {});
    }
    throw failure;
  }
  await showOrder(order, () => {
    const { purchase } = order.toAnalytics();
    const actionField = { ...purchase.actionField, ...(coupon && { coupon }) };
    report('purchase', {
      ecommerce: { purchase: { ...purchase, actionField } },
      data: { store: order.get('orderData')?.deliveryStore },
    });
  });
}

/** The app's own coupons may work once for each account. */
function spendCoupon(code?: string) {
  if (!code || !context.automaticCoupons?.get(code)?.get('oneTimeCoupon')) return;
  context.user?.oneTimeCoupons.add(new OneTimeCoupon({ code })).save();
}

function close(page: CheckoutScreen) {
  page.viewstack.popView(page, { animated: true });
}

function reportContinue({ model: cart, order }: CheckoutScreen) {
  const { totalPriceForCart, deliveryCost, spentLoyaltyPoints } = cart.attributes;
  report('press_continue_in_checkout', {
    data: {
      value: totalPriceForCart?.value || cart.get('totalPrice').value,
      products: describeProducts(cart),
      shippingAmount: deliveryCost?.value,
      paymentType: paymentTypes[order.get('paymentModeCode')!] ?? '',
      spentLoyaltyPoints: String(spentLoyaltyPoints ?? 0),
      invoiceType: getTypeOfInvoiceForGA4F(order),
      shippingType: getShippingType(cart),
    },
  });
}
