import type { State } from '#framework';
import { loadCode, openPage, whileBusy } from '#shell';
import { openCart } from '../../cart/models/loadCart';
import { PaymentMethodsPage } from '../views/PaymentMethodsPage';

/** Shows the shopper's saved cards, which the server tells with the other ways to pay a cart. */
export async function openPaymentMethods(state?: State) {
  const cart = await loadCode(openCart);
  if (!cart) return;
  const methods = await whileBusy(cart.fetchPaymentMethods());
  if (!methods) return;
  const collection = methods.getTokens();
  openPage(place => new PaymentMethodsPage({ ...place, collection }), { state });
}
