/*
 * Checks the base model by way of a small product class: the address it asks, the mark it carries
 * while fetching, when its hook runs and how its price is refilled. Requests are held until a test
 * answers them, so the state between asking and answering can be looked at.
 */
import { expect, test, vi } from 'vitest';
import type { Context } from '../context';
import { env } from '../env';
import { Network } from '../Network';
import { holdRequests } from '../requestsFixture';
import { AppModel } from './AppModel';
import type { Price } from './Price';

interface ProductAttributes {
  code: string;
  title?: string;
}

class Product extends AppModel<ProductAttributes> {
  /**
   * Only declared: a real field would be initialised after the base constructor returns and could
   * wipe what `preinitialize` and `parse` set during it.
   */
  declare price: Price;
  declare timesInitialised: number;

  preinitialize() {
    this.idAttribute = 'code';
    // Must happen here, before the first parse, which already counts through `onInit`.
    this.timesInitialised = 0;
  }

  onInit() {
    this.timesInitialised++;
  }

  url() {
    return `${this.composeBaseURL()}/products/${this.get('code')}`;
  }

  parse(record: ProductAttributes & { price?: object }) {
    // The price goes to its own model; only code and title are passed on as attributes.
    this.initPrice(record);
    return super.parse({ code: record.code, title: record.title });
  }
}

const requests = holdRequests();
// Filled in place, since the address is put together from `env` at each request.
Object.assign(env, {
  API_URL: 'https://api.zelvaro.it',
  API_BASE_SITE: 'b2ccommercews',
  API_BASE_SITE_VERSION: 'v2',
  API_BASE_SITE_ID: 'zel',
});

test('a fetch asks the commerce server and marks the model until it ends', () => {
  const product = new Product({ code: 'A1' });
  const heard: unknown[] = [];
  const hear = (model: Product, _response: unknown, options: { network: string }) =>
    heard.push([model, options.network, product.isFetching()]);

  for (const status of [200, 404]) {
    product.fetch({ network: 'product', success: hear, error: hear });
    expect(product.isFetching()).toBe(true);
    const request = requests.shift()!;
    expect(request.url).toBe('https://api.zelvaro.it/b2ccommercews/v2/zel/products/A1');
    request.answer({ code: 'A1', title: 'TV' }, status);
  }
  expect(product.get('title')).toBe('TV');
  // Both handlers, for 200 and for 404, already find the mark gone.
  expect(heard).toEqual(Array(2).fill([product, 'product', false]));
});

test('a fetch that aborts an older one stays marked', () => {
  new Network({} as Context);
  const product = new Product({ code: 'A1' });
  product.fetch({ network: 'product' });
  // The second fetch becomes the newest before it aborts the first, so the first one's error
  // handler leaves the mark alone.
  product.fetch({ network: 'product' });
  expect(product.isFetching()).toBe(true);
  // `pop` takes the newer request, whose answer does end the mark.
  requests.pop()!.answer({});
  expect(product.isFetching()).toBe(false);
});

test('the models that it owns can be made before each parse', () => {
  expect(new Product({ code: 'A1' }).timesInitialised).toBe(1);
  const product = new Product({ code: 'A1' }, { parse: true });
  // Once before the parse and once at the end of the constructor; the fetch below adds one more
  // parse, which makes 3.
  expect(product.timesInitialised).toBe(2);
  product.fetch();
  requests.pop()!.answer({});
  expect(product.timesInitialised).toBe(3);
});

test('the price is refilled in place and tells of it once', () => {
  const product = new Product({ code: 'A1' }, { parse: true });
  const { price } = product;
  const onChange = vi.fn();
  price.on('change', onChange);
  product.initPrice({ currency: '$', originalPrice: 9 }, 'algolia');
  // Old values are cleared silently before the new ones are set, so each refill tells of one
  // change: two calls, two events.
  product.initPrice({ price: { value: 20, currencyIso: 'EUR' } });
  expect(product.price).toBe(price);
  expect(onChange).toHaveBeenCalledTimes(2);
  expect(price.toJSON()).toMatchObject({ currency: '€', originalValue: 20 });
});
