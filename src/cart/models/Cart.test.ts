import { beforeEach, expect, test, vi } from 'vitest';
import type { HybrisAuth } from '../../account/models/HybrisAuth';
import { Cache, context, env, Settings, WithEvents } from '../../framework';
import { holdRequests } from '../../framework/holdRequests';
import { Configuration } from '../../shell';
import type { Geolocation } from '../../stores/models/Geolocation';
import { Cart } from './Cart';

const requests = holdRequests();
const next = () => vi.waitUntil(() => requests.shift());

beforeEach(() => {
  localStorage.clear();
  requests.length = 0;
  Object.assign(env, { API_USER_ANONYMOUS: 'anonymous', AR_STATIC_MODELS: {} });
  context.settings = new Settings();
  context.cache = new Cache();
  context.configuration = new Configuration();
  context.geolocation = new WithEvents() as Geolocation;
  context.auth = {
    isLoggedIn: () => false,
    shouldRefreshToken: () => false,
  } as Partial<HybrisAuth> as HybrisAuth;
});

test('first start', async () => {
  const cart = new Cart();
  const done = vi.fn();
  cart.retrieveOrCreateRemoteCart(done);
  const create = await next();
  expect(create.method + create.url).toMatch(/POST.*users\/anonymous\/carts$/);
  create.answer({ code: '1', guid: 'g1', entries: [] });
  const read = await next();
  expect(read.method + read.url).toMatch(/GET.*users\/anonymous\/carts\/g1$/);
  read.answer({
    code: '1',
    guid: 'g1',
    entries: [{ entryNumber: 0, quantity: 2, product: { code: 'A1', title: 'TV' } }],
  });
  await vi.waitFor(() => expect(done).toHaveBeenCalledWith(null, cart));
  expect(cart.entries.get(0).product.get('title')).toBe('TV');
  expect(localStorage.getItem('cart:guid')).toBe('"g1"');
});
