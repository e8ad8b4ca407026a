import { __, pubsub } from '#framework';
import { onceStarted } from '#shell';
import type { Delivery, FillableCart } from './FillableCart';

/**
 * What a change is about: the code of a product, "services", "storeServices" (what only a store does),
 * "offers" (the price of products that go together), "coupons" or "delivery".
 */
export type Topic = string;

/** What a shopper has chosen for a cart. */
export interface Choices {
  /** By a key of its own each. */
  things: Record<string, Thing>;
  /** Missing as long as the cart comes as every cart does at first. */
  delivery?: Delivery;
}

interface Thing {
  name: string;
  quantity: number;
  /** A change that is about one of these takes it by the shopper's own will. */
  topics: Topic[];
  /** The code of the product without which nobody misses it. */
  product?: string;
}

export function listChoices(cart: FillableCart): Choices {
  const things: Choices['things'] = {};
  const put = (key: string, thing: Thing) => {
    things[key] = { ...thing, quantity: thing.quantity + (things[key]?.quantity ?? 0) };
  };

  for (const line of cart.entries.models) {
    const chosen = line.listChosen();
    for (const { product, attributes } of [line, ...chosen]) {
      const code = String(product.id);
      const topics = product.isStoreService() ? [code, 'storeServices'] : [code];
      put(code, { name: product.get('title'), quantity: attributes.quantity!, topics });
    }
    for (const { product, attributes } of chosen) {
      const name = __('prezzo speciale di %s', product.get('title'));
      const code = String(product.id);
      const quantity = attributes.quantity!;
      put(`${code} offer`, { name, quantity, topics: ['offers'], product: code });
    }
    for (const service of line.activeServices.filter(other => !other.isMandatory())) {
      const { title, name, quantity = 0 } = service.attributes;
      const code = String(line.product.id);
      put(`${code} ${service.id}`, {
        name: `${title || name} (${line.product.get('title')})`,
        quantity,
        topics: [code, 'services'],
        product: code,
      });
    }
  }
  // A bundle is told by what was chosen from it.
  for (const offer of cart.productDiscounts.getActive().filter(other => !other.isBundle())) {
    const name = __('offerta "%s"', offer.get('title'));
    put(`offer ${offer.id}`, { name, quantity: 1, topics: ['offers'] });
  }
  for (const { id, attributes } of cart.vouchers.models) {
    if (attributes.appliedValue?.value === 0) continue; // it stays in a cart that costs too little
    const name = __('sconto del coupon %s', id);
    put(`coupon ${id}`, { name, quantity: 1, topics: ['coupons'] });
  }
  const delivery = cart.describeDelivery();
  return { things, delivery: delivery.mode === 'ConsegnaBase' ? undefined : delivery };
}

/** What two carts hold when they have become one: of each thing at least as many as the fuller one had. */
export function joinThings(one: Choices['things'], other: Choices['things']) {
  const isMore = ([key, { quantity }]: [string, Thing]) => quantity > (one[key]?.quantity ?? 0);
  return { ...one, ...Object.fromEntries(Object.entries(other).filter(isMore)) };
}

/**
 * Tells the shopper what has gone from a cart as a consequence of something else, and how it comes if
 * that has changed. Not a word of what the change was about.
 */
export function tellLosses(cart: FillableCart, before: Choices, about: Topic[] = []) {
  const now = listChoices(cart);
  const known = [...about];
  if (cart.isEmpty()) known.push('coupons'); // they take off nothing there
  if (countOffers(now) >= countOffers(before)) known.push('offers'); // others have taken their place
  const losses = listLosses(before, now).filter(
    ({ topics }) => !topics.some(topic => known.includes(topic)),
  );
  const lacksServices = losses.some(({ topics }) => topics.includes('services'));
  const { delivery } = before;
  const isDeliveryKept =
    !delivery || about.includes('delivery') || isSameDelivery(delivery, cart.describeDelivery());

  const lines = [
    losses.length > 0 && __('Il tuo carrello è cambiato. Non ci trovi più:'),
    ...losses.map(({ name }) => `– ${name}`),
    lacksServices && now.delivery?.store && __('I servizi ci sono solo con la consegna a casa.'),
    !isDeliveryKept && cart.explainDelivery(delivery),
  ].filter(Boolean);
  if (lines.length === 0) return;
  const options = { view: 'NotificationAttentionView', autohide: false } as const;
  // Whoever has made the change says first how it went, and would take the place of this notice.
  setTimeout(() => onceStarted(() => pubsub.trigger('notify', lines.join('\n'), options)));
}

function countOffers({ things }: Choices) {
  const offers = Object.values(things).filter(({ topics }) => topics.includes('offers'));
  return offers.reduce((sum, { quantity }) => sum + quantity, 0);
}

function listLosses({ things }: Choices, now: Choices) {
  const count = (key: string) => now.things[key]?.quantity ?? 0;
  return Object.entries(things).flatMap(([key, thing]) => {
    const { name, quantity, product } = thing;
    const rest = count(key);
    const lost = (product ? Math.min(quantity, count(product)) : quantity) - rest;
    if (lost <= 0) return [];
    return { ...thing, name: rest > 0 ? __('%s: %s di %s', name, lost, quantity) : name };
  });
}

export function isSameDelivery(one: Delivery, other: Delivery) {
  return one.mode === other.mode && one.store?.code === other.store?.code;
}
