import type { createParts } from '../views/createParts';
import type { PlaceOrder } from './PlaceOrder';

type Section = keyof ReturnType<typeof createParts>;

/** By the words with which a notice names it. */
type Contents = Record<string, unknown>;

export type CheckoutContents = Record<Section, Contents>;

/**
 * What each section of the checkout shows that the order must have. A new section says so here, too,
 * and is compared then like the others before anything is ordered.
 */
export function describeCheckout(order: PlaceOrder): CheckoutContents {
  const { parent: cart, attributes, shippingAddress, billingAddress } = order;
  const { paymentModeCode, creditCardToken } = attributes;
  const { contents, delivery, store, points, total } = cart.describeAgreement();
  const isSent = !cart.isDeliveryModePickUpStoreSync();
  return {
    checkoutDeliveryMethods: { 'la consegna': delivery, 'il negozio': store },
    checkoutStoreSelectPayment: {}, // hidden
    checkoutDeliveryDate: {}, // an estimate
    checkoutSendToHome: {
      "l'indirizzo di spedizione": isSent && shippingAddress!.getTypedText(),
    },
    selectTypeReceipt: { 'la fattura': order.hasInvoice() && billingAddress!.getTypedText() },
    zelvaroCard: { 'i punti': points },
    paymentMethods: { 'il pagamento': [paymentModeCode, creditCardToken || undefined] },
    checkRows: {}, // the shopper's own word
    summary: { 'i prodotti': contents, 'il totale': total },
    stickyCartButton: {}, // the same total
  };
}

/** Names what is not as the shopper has agreed. */
export function listChanges(agreed: CheckoutContents, now: CheckoutContents) {
  const [before, after] = [agreed, now].map(sections =>
    Object.assign({}, ...Object.values(sections)),
  );
  const isChanged = (name: string) => JSON.stringify(before[name]) !== JSON.stringify(after[name]);
  return Object.keys(before).filter(isChanged);
}
