import { __ } from '#framework';
import type { Cart } from './Cart';
import type { CartEntry } from './CartEntries';

/** What a shopper has seen of their purchase when they agreed to pay. */
export interface Agreement {
  /** The products with their pieces, and what was chosen with each. */
  contents: string;
  /** How they come, such as "ConsegnaBase". */
  delivery: string;
  /** Where they will be collected. */
  store?: string;
  /** Those of the loyalty card that pay a part. */
  points: number;
  /** In euro. */
  total: number;
}

const changed = 'Il tuo carrello è cambiato nel frattempo. Controlla %s, poi conferma di nuovo.';
const emptied = 'Il tuo carrello è cambiato nel frattempo: ora è vuoto.';

/** The shopper looks at the cart again before anything is ordered. */
export class ChangedCartError extends Error {
  /** As the server calls it when it finds out itself. In an empty cart there is nothing to confirm. */
  readonly type?: string;

  constructor(cart: Cart, parts = ['i prodotti', 'il totale']) {
    const names = new Intl.ListFormat('it').format(parts.map(part => __(part)));
    super(cart.isEmpty() ? __(emptied) : __(changed, names));
    if (!cart.isEmpty()) this.type = 'DIFFERENT_TOTAL_PRICE';
  }
}

export function describeAgreement(cart: Cart): Agreement {
  return {
    contents: cart.entries.map(describeLine).sort().join(),
    delivery: cart.getDeliveryMode('code') ?? '',
    store: cart.isDeliveryModePickUpStoreSync() ? (cart.deliveryStore.id as string) : undefined,
    points: cart.get('spentLoyaltyPoints') ?? 0,
    total: cart.get('totalPrice').value,
  };
}

/** Whether the cart brings the same in the same way, for no more money. */
export function isAsAgreed(cart: Cart, agreement: Agreement) {
  const now = describeAgreement(cart);
  const names = ['contents', 'delivery', 'store', 'points'] as const;
  return names.every(name => now[name] === agreement[name]) && now.total <= agreement.total;
}

/** Such as "2 NUB210154 with 1 GAR3 with 1 SOU110". */
function describeLine({ product, activeServices, attributes }: CartEntry) {
  const extras = [
    ...activeServices.map(service => `${service.get('quantity')} ${service.id}`),
    ...(attributes.accordionEntries ?? []).map(item => `${item.quantity} ${item.product.code}`),
  ];
  return [`${attributes.quantity} ${product.id}`, ...extras.sort()].join(' with ');
}
