import { isRecord } from '#framework';

type Content = Record<string, unknown>;

/** The records and lists that the trackers take apart. */
const emptyPayload: Content = {
  actionField: {},
  products: [],
  data: { products: [] },
  wishlit: { products: [] },
  ecommerce: {
    impressions: [],
    promotions: [],
    click: { products: [], promotions: [] },
    detail: { products: [] },
    add: { products: [] },
    remove: { products: [] },
    checkout: { actionField: {}, products: [] },
    purchase: { actionField: {}, products: [] },
  },
};

/** Puts an empty record or list where a payload has none, so that no tracker misses an event. */
export function completePayload(payload: object) {
  return complete(payload, emptyPayload) as object;
}

function complete(value: unknown, empty: unknown): unknown {
  if (Array.isArray(empty)) return Array.isArray(value) ? value : empty;
  const content = (isRecord(value) ? value : {}) as Content;
  const parts = Object.entries(empty as Content).map(([name, part]) => [
    name,
    complete(content[name], part),
  ]);
  return { ...content, ...Object.fromEntries(parts) };
}
