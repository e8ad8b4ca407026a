import { ChangedCartError } from '../../cart/models/agreement';
import type { Address } from '../../profile/models/Address';
import type { PlaceOrder } from './PlaceOrder';
import type { OrderAddress } from './PlaceOrderRecord';

/** By the words with which a notice names it. What is missing can't be compared. */
type Contents = Record<string, string | number | undefined>;

/**
 * Another device may have changed the cart after the app has looked at it last. Fails before anybody
 * pays when the order isn't what the shopper has seen.
 */
export async function checkMadeOrder(order: PlaceOrder) {
  await order.readReceipt();
  const made = describeMade(order);
  order.unset('orderData', { silent: true }); // the shopper reads the one that is written in the end
  const shown = describeShown(order);
  const isChanged = (name: string) =>
    ![made[name], shown[name]].includes(undefined) && made[name] !== shown[name];
  const changes = Object.keys(shown).filter(isChanged);
  if (changes.length > 0) throw new ChangedCartError(changes);
}

function describeShown({ parent: cart, shippingAddress, billingAddress }: PlaceOrder): Contents {
  const isSent = !cart.isDeliveryModePickUpStoreSync();
  const writeAddress = ({ attributes }: Address) =>
    writePlace(attributes.streetName, attributes.streetNumber, attributes.postalCode);
  return {
    'i prodotti': writeLines(cart.entries.map(line => [line.get('quantity'), line.product.id])),
    'la consegna': cart.getDeliveryMode('code'),
    'il negozio': isSent ? undefined : (cart.deliveryStore.id as string),
    // PayPal's express purchase has no addresses yet.
    "l'indirizzo di spedizione": shippingAddress && writeAddress(shippingAddress),
    'la fattura': billingAddress && writeAddress(billingAddress),
    'i punti': cart.get('loyaltyDiscount')?.value ?? 0,
    'il totale': cart.get('totalPrice').value,
  };
}

function describeMade(order: PlaceOrder): Contents {
  const { orderData = {} } = order.attributes;
  const { deliveryMode, deliveryStore, entries, loyaltyDiscount, totalPrice } = orderData;
  const isSent = !order.parent.isDeliveryModePickUpStoreSync();
  const writeAddress = (address?: OrderAddress) =>
    address?.line1 && writePlace(address.line1, address.line2, address.postalCode);
  return {
    'i prodotti': entries && writeLines(entries.map(line => [line.quantity, line.product.code])),
    'la consegna': deliveryMode?.code,
    'il negozio': deliveryStore?.code,
    "l'indirizzo di spedizione": isSent ? writeAddress(orderData.deliveryAddress) : undefined,
    'la fattura': order.hasInvoice() ? writeAddress(orderData.paymentAddress) : undefined,
    'i punti': loyaltyDiscount?.value,
    'il totale': totalPrice?.value,
  };
}

const writeLines = (lines: unknown[][]) =>
  lines
    .map(line => line.join(' '))
    .sort()
    .join();

/** The server may write it with other signs between the words. */
const writePlace = (...parts: unknown[]) =>
  parts
    .join('')
    .toLowerCase()
    .replace(/[^\p{L}\d]/gu, '');
