/*
 * Checks how records of the server and hits of the search become product models, and which
 * requests these models send. Requests are held back in one array that all tests share: a test
 * takes a request out of it, looks at it and answers it by hand, so the answer arrives exactly
 * when the test wants it. Before each test the settings, the cache and that array are set afresh,
 * because the models read the first two from global objects.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { Cache, context, env } from '#framework';
import { type Collections, loadConfiguration } from '#shell';
import { holdRequests } from '../../../framework/requestsFixture';
import { Bundle } from './Bundles';
import { Product } from './Product';
import { SearchProduct } from './SearchProduct';

const requests = holdRequests();

beforeEach(() => {
  loadConfiguration();
  env.STATIC_IMAGES = false;
  env.API_URL = 'https://api';
  // Looked up by product code, so the record with code A1 gets "tv.usdz" as its `arkit`.
  env.AR_STATIC_MODELS = { A1: { arkit: 'tv.usdz' } };
  // Product keeps the outcome of the rich-content lookup here. An entry left by another test would
  // answer without a request.
  context.cache = new Cache();
  context.collections = {} as Collections;
  // Emptied in place: the array was handed out once, and new requests keep arriving in that same
  // array.
  requests.length = 0;
});

/** Some records lack what the type promises. */
const parse = (record: object) => new Product(record, { parse: true });
const money = (value: number) => ({ value, formattedValue: `€ ${value}` });

test('the record of the server becomes what the screens show', () => {
  // Value and unit both hold HTML entities. As text the feature must read 55 and a quotation mark,
  // with a space between them.
  const feature = { featureValues: [{ value: '55&nbsp;' }], featureUnit: { symbol: '&quot;' } };
  const product = parse({
    code: 'A1',
    title_it: 'TV <b>LG</b> 55&quot; &lt;OLED&gt;',
    description_it: '<p>Bella</p>',
    mainCategory: { code: 'C3109', name: 'Televisori' },
    price: money(349),
    promotionEndDate: '2026-12-24T10:00:00+0000',
    topAttributes: [feature, {}],
    classifications: [{ name: 'Dimensioni e peso', features: [feature] }],
    bundles: [{ code: 'B1', price: money(500), products: [{ code: 'A2', title: 'Staffa' }] }],
  });

  // The real tag around LG is gone, but the escaped <OLED> is still there as text. So tags have to
  // be removed before entities are decoded; the other way round OLED would vanish as a tag.
  expect(product.attributes).toMatchObject({
    title: 'TV LG 55" <OLED>',
    description: '<p>Bella</p>',
    mainCategory_it: 'Televisori',
    promotionEndDateDisplay: '24/12/2026',
    arkit: 'tv.usdz',
    loyaltyPoints: 0,
  });
  // The second attribute is an empty object. It must give an empty text, not "undefined" or an
  // error.
  expect(product.get('topAttributes')!.map(String)).toEqual(['55 "', '']);
  // The group is found by its exact Italian name, "Dimensioni e peso".
  expect(product.getSizeAndWeight()).toHaveLength(1);
  expect(product.price.getSellingPrice()).toBe(349);
  const bundle = product.bundles.get('B1');
  expect([bundle.price.get('value'), bundle.products.pluck('title')]).toEqual([500, ['Staffa']]);
});

test('what the server leaves null is missing, and nothing breaks', () => {
  const names = [
    'images energyIconImages energyLabelImages picture thumb topAttributes classifications',
    'bundles promotionEndDate promotionTitle priorPrice originalPrice brandNames categories price',
  ];
  // Makes one record in which each of the names above has the value null.
  const nulls = Object.fromEntries(
    names
      .join(' ')
      .split(' ')
      .map(name => [name, null]),
  );
  const product = parse({ code: 'A1', title: 'TV', ...nulls });
  expect([product.images.length, product.bundles.length]).toEqual([0, 0]);
  expect(product.toAnalytics()).toMatchObject({ id: 'A1', priorPrice: undefined });
  // The same nulls again, because a hit is parsed by another class, which reads its price in
  // another form.
  const hit = new SearchProduct({ code: 'A1', title: 'TV', ...nulls } as object, { parse: true });
  expect(hit.toAnalytics()).toMatchObject({ id: 'A1', priorPrice: undefined });

  // Null one level deeper: the group exists, but its list of features does not.
  const features = { classifications: [{ name: 'Peso', features: null }], topAttributes: [{}] };
  expect(
    parse({ code: 'A1', ...features })
      .get('topAttributes')!
      .map(String),
  ).toEqual(['']);
});

test('the picture of a list stands in until the gallery is known', () => {
  // A list record has no gallery. Product.parse uses the picture for both the zoom and the product
  // format, and the thumb for the thumbnail.
  const product = parse({ code: 'A1', picture: { url: '/p' }, thumb: { url: '/t' } });
  const describeImages = () =>
    product.images.map(image => `${image.get('code')} ${image.get('url')}`);
  expect(describeImages()).toEqual([
    'thumbnail-1 https://api/t',
    'zoom-1 https://api/p',
    'product-1 https://api/p',
  ]);
  expect(product.getProductImage()).toBe('https://api/p');

  product.fetch();
  requests.shift()!.answer({
    code: 'A1',
    picture: { url: '/p' },
    images: [
      { url: '/p', format: 'zoom', galleryIndex: 0 },
      { url: '/p', format: 'product', galleryIndex: 0 },
      { url: '/other', format: 'product', galleryIndex: 0 },
    ],
  });
  // Codes are now the format and the gallery index. "/other" has the same format and index as the
  // image before it, so the first one stays and it is dropped.
  expect(describeImages()).toEqual(['zoom0 https://api/p', 'product0 https://api/p']);
  // The only zoom image is at place 0: place 1 finds none, place 0 finds it, and null finds it
  // too.
  expect([1, 0, null].map(place => product.images.getZoom(place).length)).toEqual([0, 1, 1]);
});

/**
 * One category path as the search gives it, from the widest level to the deepest. The deepest,
 * C3109, is the category of the product.
 */
const levels = { lvl0: 'C', lvl1: 'C3', lvl2: 'C31', lvl3: 'C3109' };

test.each([
  [{ mainCategory: { code: 'C3109', name: 'TV' } }, 'C3109', 'C3', ['C3109']],
  [{ categories: [levels] }, 'C3109', 'C3', ['C3109']],
  [
    { categories: [{ code: 'C31' }, { code: 'C3109' }, { code: 'lg' }] },
    'C3109',
    null,
    ['C31', 'C3109', 'lg'],
  ],
  [{}, null, null, []],
])('the categories of %j', (record, categoryId, mainCategoryId, codes) => {
  // In the third case the list also holds a code of another kind, "lg". The category must be
  // C3109, though it is neither the first nor the last, and no main category is found.
  const product = parse({ code: 'A1', ...record });
  expect(product.getCategoryId()).toBe(categoryId);
  expect(product.getMainCategoryId()).toBe(mainCategoryId);
  expect(product.getCategories().map(({ code }) => code)).toEqual(codes);
});

// The status may stand in `stock` or directly in the record, and low stock still counts as in
// stock. A pre-order without an end date is open; a past date or one that cannot be read, such as
// "domani", closes it.
test.each([
  [{ stock: { stockLevelStatus: 'lowStock' } }, true, false],
  [{ stockLevelStatus: 'outOfStock', preOrder: true }, false, true],
  [{ preOrder: true, preOrderUntil: '2020-01-01' }, false, false],
  [{ preOrder: true, preOrderUntil: '2999-01-01T00:00:00+0000' }, false, true],
  [{ preOrder: true, preOrderUntil: 'domani' }, false, false],
])(
  '%j is in stock: %s, and can be ordered before it comes: %s',
  (record, isInStock, isPreOrder) => {
    // Made without `parse`, so the methods work on the record just as it is written above.
    const product = new SearchProduct(record as object);
    expect([product.isInStock(), product.isPreOrder()]).toEqual([isInStock, isPreOrder]);
  },
);

test('a product made from a hit keeps its price until the server is asked', () => {
  const hit = new SearchProduct(
    { code: 'A1', title: 'TV', url: '/tv/', originalPrice: 1099, discountedPrice: 699 } as object,
    { parse: true },
  );
  // The prices of a hit are plain numbers, while a server record has objects with a value. The
  // price model is therefore handed over beside the record, and the constructor puts a clone of it
  // in place after parsing.
  const product = new Product(hit.toJSON() as object, { parse: true, price: hit.price });
  expect(product.price.get('originalValue')).toBe(1099);
  // The index counts from 0 and the position from 1, so index 4 is reported as 5. The price is the
  // discounted 699, not the original 1099.
  expect(product.toAnalytics({ currentProductIndex: 4 })).toMatchObject({
    price: 699,
    position: 5,
  });
});

test('the rich content is looked up once, also when that fails', () => {
  const callback = vi.fn();
  // The slash in the code has to be escaped, or it would split the path of the request.
  const product = new Product({ code: 'A/1' });
  product.retriveFlixmediaProductId(callback);
  const request = requests.shift()!;
  expect(request.url).toBe('https://api/b2ccommercews/v2/zel/products/A%2F1/flixmedia');
  // A failure stores null in the cache. Null differs from undefined, which means not asked yet, so
  // the next call finds an answer.
  request.answer({}, 500);
  expect(callback).toHaveBeenLastCalledWith(expect.objectContaining({ status: 500 }));
  product.retriveFlixmediaProductId(callback);
  // Called back at once and without an error, though the lookup before has failed. No second
  // request is sent.
  expect(callback).toHaveBeenLastCalledWith(null, product);
  expect(requests).toEqual([]);
});

test('a bundle goes into the cart, and a wish to hear of a product to the server', () => {
  // The address is all that the bundle needs from its cart here, so a plain object will do.
  const cart = { getResourceUrl: (path: string) => `/carts/17/${path}` };
  const onAdd = vi.fn();
  new Bundle({ code: 'B1' }, { parent: cart }).save({}, { success: onAdd });
  const product = parse({ code: 'A1', title: 'TV', price: money(9) });
  const onSave = vi.fn();
  product.save({ email: 'a@b.it' }, { customAction: 'stockNotification', success: onSave });
  // Both requests are still open and stand in the order in which they were sent. They are answered
  // the other way round.
  const [bundle, notification] = requests;
  notification!.answer({ title: 'Ti scriveremo' });
  bundle!.answer('null'); // the cart may have nothing to say

  expect([bundle!.method, bundle!.url]).toEqual(['POST', '/carts/17/bundles']);
  expect(JSON.parse(bundle!.data!)).toMatchObject({ code: 'B1', available: '', products: [] });
  expect(onAdd).toHaveBeenCalledOnce();
  expect([notification!.method, notification!.url]).toEqual([
    'POST',
    'https://api/b2ccommercews/v2/zel/products/A1/stockNotification/add',
  ]);
  expect(onSave).toHaveBeenCalledOnce();
  // The answer has a title of its own, "Ti scriveremo". Product.parse returns nothing for this
  // action, so the product keeps its title and price.
  expect([product.get('title'), product.price.getSellingPrice()]).toEqual(['TV', 9]);
});
