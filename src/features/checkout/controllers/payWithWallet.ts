import { __, context, env, pubsub } from '#framework';
import { coverApp, report } from '#shell';
import { ChangeTempPasswordModalView } from '../../account';
import { ChangedCartError } from '../../cart/models/agreement';
import { ApplePay } from '../models/ApplePay';
import { UserCancelError } from '../models/openOrder';
import type { PlaceOrder } from '../models/PlaceOrder';
import type { WalletPayment } from '../models/walletPurchase';
import { orderLoss } from './orderNotices';
import { askForPayment, checkWallet, closeSheet } from './payWithApplePay';
import { prepareCart, type QuickPurchase } from './quickBuy';
import { showOrder } from './showOrder';

declare module '../../../shell/screens' {
  interface Screens {
    /** Buys by the phone's wallet, and ends with the purchase. */
    payWithWallet(purchase: WalletPurchase): Promise<void>;
  }
}

interface WalletPurchase
  extends QuickPurchase,
    Pick<WalletPayment, 'containsFGASProduct' | 'acceptFGAS'> {
  /** The shop knows the shopper: the wallet only asks where the order goes. */
  isComplete: boolean;
  /** Gives what the shopper has typed beside the button, or throws what is wrong with it. */
  readTaxFields(): WalletPayment['extraFields'];
}

/** What the sheet says is wrong, by the failure. */
const results: Record<string, string> = {
  'Billing address': ApplePay.APPLE_PAY_PAYMENT_REQUEST_RESULTS_INVALID_BILLING_ADDRESS,
  'Shipping address': ApplePay.APPLE_PAY_PAYMENT_REQUEST_RESULTS_INVALID_SHIPPING_ADDRESS,
  'Contact info': ApplePay.APPLE_PAY_PAYMENT_REQUEST_RESULTS_INVALID_SHIPPING_CONTACT,
};

/** Buys by the phone's wallet. Who has no account gets one, and is asked for a password. */
export async function payWithWallet(purchase: WalletPurchase) {
  let order: PlaceOrder | undefined;
  try {
    order = await coverApp(buy(purchase), { loss: __(orderLoss) });
  } catch (failure) {
    if (failure instanceof UserCancelError) return;
    pubsub.trigger('error', failure as Error);
    // The shopper corrects something, or looks at the cart, and taps again.
    if (findResult(failure) || failure instanceof ChangedCartError) return;
  } finally {
    purchase.cart?.setPaymentMethod(null);
  }
  await new Promise(resolve => ChangeTempPasswordModalView.open({ showDone: false }, resolve));
  if (order) await coverApp(showOrder(order));
}

async function buy({ isComplete, readTaxFields, ...purchase }: WalletPurchase) {
  if ((await checkWallet()) === ApplePay.APPLE_PAY_PAYMENTS_UNSUPPORTED_CARDS) {
    throw new Error(__("Non c'è nessuna carta di credito compatibile"));
  }
  const extraFields = readTaxFields();
  const cart = await prepareCart(purchase, env.PAYMENT_METHODS.APPLE_PAY!);
  const payment = await askForPayment(cart, {
    enableShippingMethods: !purchase.cart,
    ...(isComplete && {
      billingAddressRequirement: ApplePay.APPLE_PAY_ADDRESS_REQUIREMENTS_NONE,
      shippingAddressRequirement: ApplePay.APPLE_PAY_ADDRESS_REQUIREMENTS_ALL_BUT_CONTACT,
    }),
  });
  report('checkoutStep2', cart.toAnalytics(2, 'checkout'));

  const { containsFGASProduct, acceptFGAS } = purchase;
  const answers = {
    ...payment,
    contact: { ...payment.contact, isApplePay: true },
    extraFields,
    containsFGASProduct,
    acceptFGAS,
  } as WalletPayment;
  try {
    const order = await cart.buyByWallet(answers);
    await closeSheet(ApplePay.APPLE_PAY_PAYMENT_REQUEST_RESULTS_SUCCESS);
    return order;
  } catch (failure) {
    await closeSheet(findResult(failure) ?? ApplePay.APPLE_PAY_PAYMENT_REQUEST_RESULTS_FAILURE);
    // An order that was taken back has given the cart back on the server.
    context.cart?.open().catch(() => {});
    throw failure;
  }
}

function findResult(failure: unknown) {
  return results[(failure as Partial<Error>).message ?? ''];
}
