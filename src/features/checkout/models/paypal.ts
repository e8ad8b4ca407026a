import { __, type AppModel, context, env } from '#framework';
import { askFirst, lockCurrentOrientation, unlockOrientation } from '#shell';

declare module '../../../framework/context' {
  interface Context {
    /** Lets the shopper approve a payment. Devices without the service lack it. */
    paypal?: {
      authorizePay(payment: Payment, callback: AuthorizationCallback): void;
    };
  }
}

type AuthorizationCallback = (error: unknown, answer?: { response?: { id?: string } }) => void;

type Payment = ReturnType<typeof createPayment>;

type PaidCart = { get(name: 'totalPrice'): { value?: number } | undefined };

type PlacedOrder = Pick<AppModel<{ orderCode: string }>, 'get' | 'save'>;

export interface PayPalOptions {
  /** After a failure the shopper may try once more. */
  tryAgain?: boolean;
  /** A payment that was given up is no error: the shopper will choose another one. */
  changePayment?: boolean;
  configurations?: object;
}

/** Gets neither an error nor the id of a payment when the shopper gave up. */
export type PaymentCallback = (error: Error | null, paymentId?: string | null) => void;

/** Has the total of a placed order approved. An order that stays unpaid becomes a cart again. */
export function payWithPayPal(
  cart: PaidCart,
  order: PlacedOrder | undefined,
  options: PayPalOptions,
  callback: PaymentCallback,
) {
  if (!cart) throw new Error('Cart is mandatory!');
  const failure = new Error(__('Il pagamento non è andato a buon fine'));
  if (!order) return callback(failure);

  const code = order.get('orderCode');
  const total = cart.get('totalPrice')?.value;
  if (!code || typeof total !== 'number') {
    return callback(new Error(__("Si è verificato un errore durante la creazione dell'ordine.")));
  }
  const { paypal } = context;
  if (!paypal) return revertOrder(order, () => callback(failure));

  lockCurrentOrientation(() => {
    paypal.authorizePay(createPayment(code, total, options), (error, answer) => {
      unlockOrientation();
      if (!error) return callback(null, answer?.response?.id);
      if (options.tryAgain) return offerNewTry(cart, order, callback);
      revertOrder(order, () =>
        options.changePayment
          ? callback(null, null)
          : callback(new Error(__('Pagamento annullato'))),
      );
    });
  });
}

function createPayment(code: string, total: number, { configurations }: PayPalOptions) {
  const amount = total || 0.01; // the service refuses a payment of nothing
  const title = env.ORDER_REFERENCE_STRING.replace('{OrderCode}', code);
  return {
    items: [{ title, qta: 1, price: amount, code }],
    subtotal: amount,
    shipping: 0,
    tax: 0,
    total: amount,
    shortDescription: title,
    ...(configurations && { configurations }),
  };
}

/** Asks before the order becomes a cart: after that there is nothing left to pay. */
async function offerNewTry(cart: PaidCart, order: PlacedOrder, callback: PaymentCallback) {
  const triesAgain = await askFirst({
    title: 'PayPal',
    message: __('Gentile cliente, il pagamento tramite PayPal non è andato a buon fine'),
    confirm: __('Riprova'),
  });
  if (triesAgain) payWithPayPal(cart, order, {}, callback);
  else revertOrder(order, () => callback(null, null));
}

/** Goes on whether or not the server could do it. */
function revertOrder(order: PlacedOrder, done: () => void) {
  order.save({}, { customAction: 'revertCart', success: done, error: done });
}
