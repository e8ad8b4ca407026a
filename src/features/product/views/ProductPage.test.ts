/*
 * Runs the whole product page in a browser while the test holds its requests and decides when and
 * how each is answered. Before every test the shared context, the view stacks and the lists of
 * requests and reports are set up anew. A test then opens a product, from a tile or by its code,
 * answers the request and checks the visible page, the depth of the stacks and what the trackers
 * were told.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { page } from 'vitest/browser';
import {
  Cache,
  type Context,
  context,
  device,
  Network,
  pubsub,
  State,
  ViewStack,
} from '#framework';
import { recordOpenedPages } from '#platform';
import { Configuration, loadConfiguration } from '#shell';
import { holdRequests } from '../../../framework/requestsFixture';
import { openProductPage } from '../../catalogue';
import { ComparedProducts } from '../../catalogue/models/ComparedProducts';
import { SearchProduct } from '../../catalogue/models/SearchProduct';

const requests = holdRequests();
/**
 * An inline image, so the pictures need no server.
 */
const picture = 'data:image/svg+xml,<svg xmlns="http://www.w3.org/2000/svg" width="9" height="9"/>';
const reports: unknown[][] = [];
let viewstack: ViewStack;

/**
 * What a search result knows: title, price and categories, but no stock, description or gallery.
 */
const hit = {
  code: 'A1',
  title_it: 'Lavatrice 9 kg',
  productUrl_it: '/lavatrice/pidA1/',
  currency: '€',
  originalPrice: 399,
  categories: [{ lvl0: 'C', lvl1: 'C6', lvl2: 'C61', lvl3: 'C6101' }],
};
/**
 * The full answer of the server. The script in the description is there to be stripped, and the
 * two pictures let a test see the gallery grow from its single fallback.
 */
const record = {
  code: 'A1',
  title: 'Lavatrice 9 kg',
  url: '/lavatrice/pidA1/',
  price: { value: 399 },
  stock: { stockLevelStatus: 'inStock', stockLevel: 3 },
  mainCategory: { code: 'C6101', name: 'Lavatrici' },
  description: '<p>Silenziosa</p><script>alert()</script>',
  images: [0, 1].map(galleryIndex => ({ url: picture, format: 'product', galleryIndex })),
};

beforeEach(() => {
  loadConfiguration();
  // Emptied in place, because the fixture and the listener below hold on to these same arrays.
  requests.length = 0;
  reports.length = 0;
  // A phone is the default. The tablet test overrides this, and the next setup puts it back.
  device.isTablet = () => false;
  // Two stacks: pages go on the one of the tab's state, and the tablet's panel goes on the root
  // one in the context.
  const root = new ViewStack();
  viewstack = new ViewStack();
  document.body.replaceChildren(viewstack.el, root.el);
  const state = new State({ viewstack });
  // Just a part of the context, hence the cast. Code that starts to use another member of it needs
  // that member added here.
  Object.assign(context, {
    auth: { isLoggedIn: () => false },
    cache: new Cache(),
    collections: { comparedProducts: new ComparedProducts() },
    configuration: new Configuration(),
    loadingScreen: { show() {}, hide() {} },
    network: new Network(context),
    tabs: { getActiveState: () => state, el: document.createElement('div') },
    uikit: { PageView: { duration: 0, deltaPageRender: 0 } },
    viewstack: root,
  } as object as Context);
  // Stored with the name first, so the tests can search by it.
  pubsub.on('analytics', (payload, name) => reports.push([name, payload]));
  // Vitest runs the returned function after each test. Without it old listeners would stay, and
  // one event would be recorded several times.
  return () => void pubsub.off();
});

/** Answers the next request for the product itself. */
async function answer(body: object, status = 200) {
  // Takes the address that ends in products/A1 or goes on with a query, not one with a further
  // path such as products/A1/reviews.
  const isWanted = ({ url }: { url: string }) => /products\/A1(\?|$)/.test(url);
  await vi.waitFor(() => expect(requests.some(isWanted)).toBe(true));
  // The request leaves the list, so a second call waits for a new one, as the tests of the retry
  // need.
  requests.splice(requests.findIndex(isWanted), 1)[0]!.answer(body, status);
}

const getButton = (name: string | RegExp) =>
  page.getByRole('button', { name, exact: true }).first();

test('what the tile knew stands at once, and stays where it is when the rest comes', async () => {
  openProductPage(new SearchProduct(hit as object, { parse: true }));
  await expect.element(page.getByRole('heading', { name: 'Lavatrice 9 kg' })).toBeVisible();
  await expect.element(page.getByText('€ 399')).toBeVisible();
  expect(document.body.textContent).not.toContain('Aggiungi al carrello');
  // Kept to compare the node itself later, not just what it looks like.
  const [slide] = document.querySelectorAll('.slides button');

  await answer(record);
  await expect.element(getButton('Aggiungi al carrello')).toBeVisible();
  // The same element must survive the second render; a rebuilt one would make the picture flicker
  // or lose its scroll place.
  expect(document.querySelector('.slides button')).toBe(slide);
  expect(document.querySelectorAll('.slides img')).toHaveLength(2);
  // The report waits for the stock count, so it may come after the button is visible.
  await vi.waitFor(() => expect(reports.map(([name]) => name)).toContain('productView'));
  expect(reports.find(([name]) => name === 'productView')![1]).toMatchObject({
    ecommerce: { detail: { products: [{ id: 'A1', inStockItems: 3 }] } },
  });
});

test('a product that can not be loaded is asked for again', async () => {
  openProductPage('A1');
  await answer({}, 500);
  await getButton('Riprova').click();
  await answer(record);
  await expect.element(getButton('Aggiungi al carrello')).toBeVisible();
  // Trying again must fill the page that is there, not push another.
  expect(viewstack.size()).toBe(1);

  // Once more from a tile, where the product is partly known before the request fails.
  openProductPage(new SearchProduct(hit as object, { parse: true }));
  await answer({}, 500);
  await getButton('Riprova').click();
  await answer(record);
  await expect.element(getButton('Aggiungi al carrello')).toBeVisible();
});

test('a detail has a page of its own on a phone', async () => {
  openProductPage('A1');
  await answer(record);
  await page.getByRole('button', { name: 'Descrizione' }).last().click();
  await expect.element(page.getByText('Silenziosa')).toBeVisible();
  // The script from the record must not reach the page.
  expect(document.querySelector('.description-page script')).toBeNull();
  expect(viewstack.size()).toBe(2);
  expect(reports).toContainEqual([
    'select_content',
    { content_type: 'sidebar', item_id: 'descrizione' },
  ]);
  // The page cuts the first and the last character off the product's analytics address, so the
  // name ends in 'pidA' while the id stays 'A1'.
  const screenName = 'lavatrice/pidA/description';
  expect(reports).toContainEqual(['screenView', expect.objectContaining({ screenName, id: 'A1' })]);
});

test('on a tablet the details follow each other in a panel', async () => {
  device.isTablet = () => true;
  openProductPage('A1');
  await answer(record);
  await getButton('Descrizione').click();
  await expect.element(page.getByText('Silenziosa')).toBeVisible();
  const menu = page.elementLocator(document.querySelector('.product-detail-accessory-menu')!);
  await menu.getByRole('button', { name: 'Specifiche tecniche' }).click();
  // The panel swaps its content, so the former detail has to be gone.
  await expect.element(page.getByText('Silenziosa')).not.toBeInTheDocument();
  // The product page stays alone on its stack, and both details shared one panel on the root
  // stack.
  expect([viewstack.size(), context.viewstack.size()]).toEqual([1, 1]);
  // There is nothing to read about the others.
  expect(document.querySelectorAll('.product-detail-accessory-menu button')).toHaveLength(3);
});

test('a product with a document in place of its energy label opens that', async () => {
  const pages = recordOpenedPages();
  openProductPage('A1');
  // Two entries go in and one document comes out: the space is encoded as %20 and the script
  // address is not opened.
  await answer({ ...record, energyLabels: ['https://zelvaro.example/a b.pdf', 'javascript:1'] });
  await getButton('Efficenza energetica').click();
  expect(pages).toEqual([['https://zelvaro.example/a%20b.pdf', '_system']]);
  expect(viewstack.size()).toBe(1);
});
