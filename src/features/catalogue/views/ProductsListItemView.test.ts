/*
 * Draws product tiles in the document and checks what a shopper can read and tap, and what the
 * trackers are told. Each test has show() draw a hit or a ready tile, then looks at the visible
 * lines, the recorded analytics events or the held requests. The clock is fake, so the tests move
 * it by hand to reach the next frame or the end of a quiet time.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { Cache, type Context, context, Network, pubsub, State, ViewStack } from '#framework';
import { Configuration, loadConfiguration } from '#shell';
import { holdRequests } from '../../../framework/requestsFixture';
import { ComparedProducts } from '../models/ComparedProducts';
import { Product } from '../models/Product';
import { SearchProduct } from '../models/SearchProduct';
import { SearchProducts } from '../models/SearchProducts';
import { ProductImpressions } from './ProductImpressions';
import { ProductsListItemView } from './ProductsListItemView';
import '../../product'; // else its code comes while a test runs

const requests = holdRequests();
const onAnalytics = vi.fn();

beforeEach(() => {
  vi.useFakeTimers();
  requests.length = 0;
  onAnalytics.mockReset();
  pubsub.on('analytics', onAnalytics);
  loadConfiguration();
  const state = new State({ viewstack: new ViewStack() });
  // Tiles read the shared context object, so its parts are replaced and not the object. With a
  // threshold of 4, a rating of 4.5 earns the mark of a much loved product.
  Object.assign(context, {
    cache: new Cache(),
    configuration: new Configuration({ bestBuyThreshold: 4 }),
    collections: { comparedProducts: new ComparedProducts() },
    loadingScreen: { show() {}, hide() {} },
    tabs: { getActiveState: () => state },
  } as object as Context);
});

afterEach(() => {
  // beforeEach subscribes again. A subscription left over would let onAnalytics hear an event
  // twice.
  pubsub.off();
  vi.useRealTimers();
});

/**
 * Codes go on counting across tests: the tiles outside a list share one record of reported codes,
 * in which a repeated code would be passed over.
 */
let codes = 0;
const createProduct = (hit: object) =>
  new SearchProduct({ code: `P${++codes}`, currency: '€', ...hit }, { parse: true });

/**
 * A given tile is drawn as it is, and the hit is then unused. The tile replaces the one before in
 * the body, because innerText and elementFromPoint depend on what is laid out there.
 */
function show(hit: object, tile = new ProductsListItemView({ model: createProduct(hit) })) {
  document.body.replaceChildren(tile.el);
  tile.render();
  vi.advanceTimersToNextFrame();
  return tile;
}

/** The lines that can be read on the tile. */
// biome-ignore lint/performance/useDomNodeTextContent: hidden texts must not count.
const readTile = () => document.body.innerText.split(/\s*\n\s*/).filter(Boolean);

test.each([
  ['a whole amount', { originalPrice: 1299 }, '€ 1.299,00'],
  ['decimals', { originalPrice: 19.9 }, '€ 19,90'],
  ['a discount', { originalPrice: 1099, discountedPrice: 699 }, '€ 699,00'],
  [
    'a discount to less than one euro',
    { originalPrice: 49.9, discountedPrice: 0.99, crossedOutPrice: '€ 49,90' },
    '€ 0,99',
  ],
])('the price with %s', (_case, hit, price) => {
  show(hit);
  expect(readTile()).toContain(price);
});

test('a tile shows nothing of the product before', async () => {
  const tile = show({
    title_it: 'Lavatrice',
    imageUrl: '/src/framework/styles/zelvaro.svg',
    energyIcon: '/energy.svg',
    reviewRatings: 4.5,
    chipLabel: 'Sconto 20%',
    originalPrice: 399,
    priorPrice: 'Prezzo precedente 499,00',
    priorPriceDiscountPercentageProvider: '-20%',
    suggestedPrice: 'Prezzo di listino 549,00',
    newProduct: 1,
    hasPromotion: 0,
  });
  expect(readTile()).toEqual([
    'Nuovo',
    'Più apprezzato',
    'Lavatrice',
    'Sconto 20%',
    '€ 399,00',
    'Prezzo precedente 499,00 -20%',
    'Prezzo di listino 549,00',
  ]);
  expect(document.querySelector('.energy-label')).not.toBeNull();
  const picture = document.querySelector<HTMLImageElement>('.pictures img')!;
  // Waits for the picture to load: without a width above 0 here, the 0 at the end would prove
  // nothing.
  await vi.waitFor(() => expect(picture.naturalWidth).toBeGreaterThan(0));

  tile.setModel(createProduct({ title_it: 'Asciugatrice', imageUrl: '/b.svg', originalPrice: 1 }));
  tile.render();
  vi.advanceTimersToNextFrame();
  expect(readTile()).toEqual(['Asciugatrice', '€ 1,00']);
  expect(document.querySelector('.energy-label')).toBeNull();
  expect(picture.naturalWidth).toBe(0); // until the next one has come
});

test('a picture that found no connection comes when there is one again', async () => {
  // Must come before show(), since a tile subscribes to context.network in its constructor.
  context.network = new Network(context);
  show({ imageUrl: '/zelvaro.svg' });
  const picture = document.querySelector<HTMLImageElement>('.pictures img')!;
  const onError = vi.fn();
  picture.addEventListener('error', onError);
  await vi.waitFor(() => expect(onError).toHaveBeenCalledOnce());
  window.dispatchEvent(new Event('online'));
  // The address fails again, and this second error shows that the tile made another attempt.
  await vi.waitFor(() => expect(onError).toHaveBeenCalledTimes(2));
});

test('a product of the commerce server shows its reference prices too', () => {
  const money = (formattedValue: string) => ({ formattedValue });
  const record = {
    code: 'P1',
    priorPrice: money('€ 159,00'),
    priorPriceLabel: 'Prezzo precedente',
    priorPriceDiscountPercentage: '-10%',
  };
  const model = new Product(record as object, { parse: true });
  show({}, new ProductsListItemView({ model }));
  // The label, the amount and the percentage make one line, and the currency sign of "€ 159,00" is
  // dropped.
  expect(readTile().at(-1)).toBe('Prezzo precedente 159,00 -10%');
});

test('a badge for what is new, unless there is a promotion to tell of', () => {
  const badges = [
    { newProduct: 1, hasPromotion: 0 },
    { newProduct: 1, hasPromotion: 1, primaryPromotionTitle: '<b>Tasso</b> zero' },
    { newProduct: 1 },
  ].map(hit => {
    show(hit);
    return readTile()[0];
  });
  // The third hit doesn't say whether there is a promotion, so it gets no badge, and without a
  // price the first line is the notice about that.
  expect(badges).toEqual(['Nuovo', 'Tasso zero', 'Prezzo non disponibile']);
});

test('the products of a list are reported once, when it has come to rest', () => {
  const impressions = new ProductImpressions();
  const showAll = (products: SearchProduct[]) => {
    for (const model of products) show({}, new ProductsListItemView({ model, impressions }));
  };
  const products = [{}, { productAdsId: 'ad-1' }, { productAdsId: 'ad-2' }].map(createProduct);
  const unreported = { impressions, skipAnalyticsCauseProductComeFromOffers: true };
  show({}, new ProductsListItemView({ model: createProduct({}), ...unreported }));
  showAll(products.slice(0, 2));
  vi.advanceTimersByTime(900);
  showAll(products);
  // The third product came after the first 900 ms and started the quiet second anew. The timer set
  // for the first product has fired by now, found time left and set itself again; 900 ms are still
  // short of 1000.
  vi.advanceTimersByTime(900);
  expect(onAnalytics).not.toHaveBeenCalled();

  vi.advanceTimersByTime(100);
  showAll(products);
  vi.advanceTimersByTime(2000);
  expect(onAnalytics).toHaveBeenCalledExactlyOnceWith(
    {
      ecommerce: { impressions: products.map(({ id }) => expect.objectContaining({ id })) },
      isSearch: false,
    },
    'productImpression',
  );
  // Both sponsored products go to the ad server in a single request.
  expect(requests.map(({ url }) => decodeURIComponent(url))).toEqual([
    expect.stringContaining('/adServer/productImpression'),
  ]);
});

test('a tap anywhere on the tile opens the product, once', async () => {
  const products = new SearchProducts();
  products.lastQuery = 'tv';
  products.add([createProduct({}), createProduct({ productAdsId: 'ad-1' })]);
  show({}, new ProductsListItemView({ model: products.at(1), analyticsList: 'searchResult' }));
  const { x, y, width } = document.querySelector('.pictures')!.getBoundingClientRect();
  const target = document.elementFromPoint(x + width / 2, y + 5) as HTMLElement;
  target.click();
  // openProduct is debounced, so the second tap must add no event.
  target.click();

  // Meanwhile the tiles may report that they were seen.
  const readClicks = () => onAnalytics.mock.calls.filter(([, name]) => name === 'productClick');
  await vi.waitFor(() => expect(readClicks()).not.toEqual([]));
  // The index 1 in the collection is reported as position 2, and the lastQuery "tv" makes the
  // click one from a search.
  const item = expect.objectContaining({
    id: products.at(1).id,
    position: 2,
    list: 'searchResult',
  });
  const click = { actionField: {}, products: [item], isSearch: true };
  expect(readClicks()).toEqual([[{ event: 'productClick', ecommerce: { click } }, 'productClick']]);
});

test('a tap on a recommended product tells which recommendation it was', async () => {
  // The tile reads box and template from the collection to describe a recommendation; joined they
  // give "product - similar".
  const collection = Object.assign(new SearchProducts(), { box: 'product', template: 'similar' });
  collection.add(createProduct({}));
  show({}, new ProductsListItemView({ model: collection.at(0) })).openProduct();
  const click = {
    actionField: { list: 'product - similar', box: 'product', template: 'similar' },
  };
  await vi.waitFor(() =>
    expect(onAnalytics.mock.calls).toContainEqual([
      expect.objectContaining({ ecommerce: { click: expect.objectContaining(click) } }),
      'productClick',
    ]),
  );
});
