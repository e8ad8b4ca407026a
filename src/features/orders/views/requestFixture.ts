/*
 * Sets the stage for tests of pages that ask for something about an order: sample parcels, a
 * sample answer, and a stack of pages with a signed-in shopper. A test passes its record to
 * openRequest with a function that creates the page, and can read afterwards what was sent and
 * what was told. Requests and notices are shared between tests, so openRequest empties both first.
 */
import { Cache, context, PageView, pubsub, State, ViewStack } from '#framework';
import { loadConfiguration } from '#shell';
import type { HeldRequest } from '../../../framework/requestsFixture';
import type { HybrisAuth } from '../../account/models/HybrisAuth';
import type { ProductRecord } from '../../catalogue/models/BannerProducts';
import { Order } from '../models/Order';
import type { ConsignmentRecord } from '../models/OrderConsignmentEntries';

/** All that the shopper was told. */
export const notices: string[] = [];
pubsub.on('error notify', (...[notice]) => {
  notices.push(String(notice));
});

/** A parcel that can be cancelled and returned. */
export function describeParcel(
  sequence: number,
  record: Partial<ConsignmentRecord> = {},
): ConsignmentRecord {
  const price = { currencyIso: 'EUR', value: 10 };
  const product = { code: `P${sequence}`, title: `Prodotto ${sequence}` } as ProductRecord;
  // The given record comes last, so each field in it replaces the default. By default a parcel
  // holds 2 pieces at 10 euros.
  return {
    code: `7-${sequence}`,
    sequence,
    toShow: true,
    selfCancellable: true,
    selfReturnable: true,
    entries: [{ quantity: 2, orderEntry: { product, basePrice: price } }],
    ...record,
  };
}

export const answer = (consignments: ConsignmentRecord[], rest: object = {}) => ({
  order: { code: '7', consignments },
  selfCancelReasons: [{ key: '201', value: 'Ho sbagliato' }],
  selfReturnReasons: [
    { code: 'RETHINKING', description: 'Ci ho ripensato' },
    { code: 'DAMAGED_PRODUCT', description: 'È rotto' },
  ],
  ...rest,
});

/** A page about this order above the list of orders, which lies above the menu. */
export function openRequest<Page extends PageView>(
  requests: HeldRequest[],
  record: object,
  create: (place: { state: State; model: Order; animated: boolean }, list: PageView) => Page,
) {
  loadConfiguration();
  // Emptied in place, because the tests hold the same arrays.
  requests.length = 0;
  notices.length = 0;
  context.cache = new Cache();
  context.auth = { isLoggedIn: () => true, userId: 'eva@example.com' } as HybrisAuth;
  const viewstack = new ViewStack({ className: 'viewstack' });
  const state = new State({ viewstack });
  viewstack.el.style.height = '800px';
  document.body.replaceChildren(viewstack.el);
  const [menu, list] = [1, 2].map(() => new PageView({ state, animated: false }));
  const model = new Order(record, { parse: true });
  const view = create({ state, model, animated: false }, list!);
  // The order matters: the view goes on last and so lies on top, with the list right beneath it.
  for (const page of [menu!, list!, view]) viewstack.pushView(page);
  return { view, menu, viewstack, model };
}

export const readBody = (request?: HeldRequest) => JSON.parse(request!.data!);
