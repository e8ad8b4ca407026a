/*
 * Plays through picking up a product in a store, in a browser against the demo shop: opening the
 * stores from the button, choosing one, and what then happens to the cart, its services and its
 * delivery. The device is replaced through recordPlatform, and a test can change its position
 * before a search asks for it. Errors go to onError and page changes to navigate, so a test can
 * tell whether a failure was reported. Every test starts with a new view stack and cleared
 * storage.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { page } from 'vitest/browser';
import { ask, context, type Page, pubsub, ViewStack } from '#framework';
import { recordPlatform } from '#platform';
import { products } from '../../../../demo/catalogue/assortment/catalogue';
import { isHeavy } from '../../../../demo/catalogue/assortment/product';
import { shop } from '../../../../demo/server';
import { isHomeOnly } from '../../../../demo/stores/stock';
import { openCart } from '../../cart/models/loadCart';
import { beginRun, connectShop, planFault, sent } from '../../cart/models/shopFixture';
import { Product } from '../../catalogue/models/Product';
import { Districts } from '../../stores/models/Districts';
import { Geolocation } from '../../stores/models/Geolocation';
import { ButtonCheckStockView } from './ButtonCheckStockView';

connectShop();

const inStock = products.filter(({ stock }) => stock === 'inStock');
/**
 * Without an argument, the first product in stock that isn't for home delivery only. undefined
 * counts as no argument, so the two searches below must find something to get what they name.
 */
const createProduct = ({ code, title } = inStock.find(product => !isHomeOnly(product))!) =>
  new Product({ code, title, stockLevelStatus: 'inStock' });
const atHomeOnly = createProduct(inStock.find(isHomeOnly));
const heavy = createProduct(inStock.find(product => isHeavy(product) && !isHomeOnly(product)));
const light = new Product({ code: 'PIX120101', stockLevelStatus: 'inStock' });

const milan = { coords: { latitude: 45.464, longitude: 9.19 } } as GeolocationPosition;
let position: GeolocationPosition | GeolocationPositionError;
let calls: unknown[][];
const navigate = vi.fn<Page['navigate']>();
const onError = vi.fn<(error: unknown) => void>();

beforeEach(async () => {
  await page.viewport(390, 844);
  localStorage.clear();
  position = milan;
  calls = recordPlatform({
    position: {
      // Looks at the position only when asked, so a test can change it between two searches. A
      // position has coords, an error hasn't.
      getCurrentPosition: (success, fail) =>
        'coords' in position ? success(position) : fail!(position),
      watchPosition: () => 1,
      clearWatch() {},
    },
    systemSettings: { openLocation() {}, openApp() {} },
  });
  beginRun();
  context.collections.districts = new Districts([{ code: 'MI', description: 'Milano' }]);
  context.collections.districtsFiltered = new Districts();
  Object.assign(context, {
    geolocation: new Geolocation(),
    viewstack: new ViewStack({ className: 'viewstack' }),
    page: { navigate },
    vibrate() {},
  });
  document.body.replaceChildren(context.viewstack.el);
  navigate.mockReset();
  onError.mockReset();
  pubsub.on('error', onError);
});

afterEach(() => {
  pubsub.off('error', onError);
  context.viewstack.destroy();
});

/**
 * Hands back the promise of showStocksPage, so a test can await it or, by keeping it, act in the
 * meantime.
 */
function open(model = createProduct()) {
  const button = new ButtonCheckStockView({ model, label: 'Controlla la disponibilità' });
  context.viewstack.el.before(button.render().el);
  return button.showStocksPage();
}

test('two taps on a store add one product, which will be collected there', async () => {
  await open();
  const store = page.getByRole('button', { name: 'Ritira qui' }).first();
  // The second tap must neither add a second piece nor open the cart again.
  await store.dblClick();
  await vi.waitFor(() =>
    expect(navigate).toHaveBeenCalledExactlyOnceWith('cart', { trigger: true }),
  );
  const { cart } = context;
  expect(cart!.get('totalUnitCount')).toBe(1);
  expect(cart!.getDeliveryMode('code')).toBe('RitiroInNegozio');
  expect(cart!.getDeliveryStore('code')).toBeTruthy();
  expect(onError).not.toHaveBeenCalled();
});

test('who picks a store for what is in the cart reads which services go, and has none added', async () => {
  const notices: unknown[] = [];
  const note = (notice: unknown) => void notices.push(notice);
  pubsub.on('notify', note);
  const tv = new Product({ code: 'NUB210154', stockLevelStatus: 'inStock' });
  const cart = await openCart();
  await cart.add(tv);
  await cart.addService(0, 'GAR3');
  await open(tv);
  const warning =
    'Attenzione! Se scegli di ritirare in negozio, i servizi aggiunti verranno rimossi.';
  expect(notices).toEqual([warning]);
  await page.getByRole('button', { name: 'Ritira qui' }).first().click();
  await vi.waitFor(() => expect(navigate).toHaveBeenCalled());
  pubsub.off('notify', note);
  // Still one notice: no second warning, and none about an added product, since the TV was in the
  // cart already.
  expect(notices).toEqual([warning]);
  expect(cart.get('totalUnitCount')).toBe(1);
  expect(cart.getDeliveryMode('code')).toBe('RitiroInNegozio');
});

test.each([
  ['unless they have chosen a store instead', 'RitiroInNegozio', []],
  [
    'also when that store gets no answer',
    'ConsegnaBase',
    [expect.stringContaining('Consegna esp')],
  ],
])('a shopper reads that an express delivery has ended, %s', async (_when, way, explanation) => {
  const notices: unknown[] = [];
  const note = (notice: unknown) => void notices.push(notice);
  pubsub.on('notify', note);
  const cart = await openCart();
  await cart.add(light);
  // The delivery methods have to be fetched before the express one can be picked from them.
  await ask(handlers => cart.deliveryMethods.fetch(handlers));
  await cart.chooseHomeDelivery(cart.deliveryMethods.get('ConsegnaEspressa'));
  await open(heavy);
  // Makes the setting of the store fail, so the product gets into the cart but the delivery falls
  // back to the standard one.
  if (way === 'ConsegnaBase') planFault('no connection', '/setstore');
  await page.getByRole('button', { name: 'Ritira qui' }).first().click();
  await vi.waitFor(() => expect(navigate).toHaveBeenCalled());
  // The first notice is the added product itself. The explanation follows only where the standard
  // delivery remains; with a store the list ends there.
  await vi.waitFor(() => expect(notices).toEqual([heavy, ...explanation]));
  pubsub.off('notify', note);
  // Without arguments it takes the fault back, so that the next test isn't hit.
  planFault();
  expect(cart.getDeliveryMode('code')).toBe(way);
});

test('a store that lacks the rest of the cart gets nothing to hand out', async () => {
  const cart = await openCart();
  // This product can't be collected, so no store can hand out the whole cart.
  await cart.add(atHomeOnly);
  await open();
  await page.getByRole('button', { name: 'Ritira qui' }).first().click();
  await vi.waitFor(() => expect(navigate).toHaveBeenCalled());
  expect(onError).toHaveBeenCalledOnce();
  expect(String(onError.mock.lastCall![0])).toContain('Hai altri prodotti nel carrello');
  // The new product is added all the same, but the delivery stays the standard one.
  expect(cart.get('totalUnitCount')).toBe(2);
  expect(cart.getDeliveryMode('code')).toBe('ConsegnaBase');
});

test('who loses the store of the cart by the wish for another one reads so', async () => {
  const tv = new Product({ code: 'NUB210154', stockLevelStatus: 'inStock' });
  const cart = await openCart();
  await cart.add(tv, 9);
  await cart.chooseStore(cart.deliveryStores.add({ code: '450', nameForWeb: 'Abbiategrasso' }));
  await open(tv);
  await page.getByRole('button', { name: 'Ritira qui' }).first().click();
  await vi.waitFor(() => expect(navigate).toHaveBeenCalled());
  // Two sentences on two lines: the store lacks some of the pieces, and the goods now come home by
  // standard delivery. A dot doesn't match a line break, so the \n has to be there.
  expect(String(onError.mock.lastCall![0])).toMatch(
    /^Error: Il negozio selezionato non ha tutti i pezzi .*\n.* arriva a casa con la consegna standard/,
  );
});

test('whoever gives the position back in the settings sees the stores', async () => {
  position = { code: 1, message: 'User denied Geolocation' } as GeolocationPositionError;
  await open();
  await page.getByRole('button', { name: 'Impostazioni' }).click();
  // A refusal leads to the app's settings and isn't reported as an error, unlike the timeout
  // further down.
  expect(calls.at(-1)).toEqual(['systemSettings.openApp']);
  expect(onError).not.toHaveBeenCalled();

  position = milan;
  // Coming back from the settings is played by the resume event, which has to set off a new
  // search.
  pubsub.trigger('resume');
  await expect.element(page.getByRole('button', { name: 'Ritira qui' }).first()).toBeVisible();

  planFault('a broken server', '/neareststores');
  pubsub.trigger('resume');
  await expect.element(page.getByText('Attualmente non è possibile')).toBeVisible();
  planFault();
});

test('whoever comes back to the app during the search hears of no failure', async () => {
  const slowness = JSON.stringify({ path: '/neareststores', delay: 1000 });
  await shop.request('/demo/switches', { method: 'POST', body: slowness });
  // Emptied so that an earlier request can't pass for this search.
  sent.length = 0;
  const searched = open();
  // The resume must come while the search is out; the delay of 1000 ms leaves the time for it.
  await vi.waitFor(() => expect(sent.at(-1)).toContain('/neareststores'));
  pubsub.trigger('resume');
  await searched;
  await expect.element(page.getByRole('button', { name: 'Ritira qui' }).first()).toBeVisible();
  expect(onError).not.toHaveBeenCalled();
});

test('a device that does not find itself says so, and the provinces remain', async () => {
  position = { code: 3, message: 'Timeout expired' } as GeolocationPositionError;
  await open();
  expect(onError).toHaveBeenCalledExactlyOnceWith('Geolocalizzazione non disponibile');
  await expect
    .element(page.getByText('Attualmente non è possibile stabilire la tua posizione'))
    .toBeVisible();

  await page.getByRole('tab', { name: 'Per provincia' }).click();
  // Milano is the only province in the collection, so "roma" finds none.
  await page.getByPlaceholder('Cerca provincia').fill('roma');
  await expect.element(page.getByText('Non abbiamo trovato nessuna provincia')).toBeVisible();
  await page.getByPlaceholder('Cerca provincia').fill('mil');
  await page.getByRole('button', { name: 'Milano' }).click();
  await expect.element(page.getByRole('button', { name: 'Ritira qui' }).first()).toBeVisible();
});

test('the button is there as long as stores hand out, and this product is in stock', async () => {
  const button = new ButtonCheckStockView({ model: createProduct(), label: 'Controlla' });
  document.body.append(button.render().el);
  const element = page.getByRole('button', { name: 'Controlla' });
  await expect.element(element).toBeVisible();
  context.configuration.set('storePickupEnabled', false);
  await expect.element(element).not.toBeInTheDocument();
  button.show();
  // The last wish counts, even while pickup is switched off: after show() and hide(), switching it
  // on must not bring the button back.
  button.hide();
  context.configuration.set('storePickupEnabled', true);
  // Waits a frame, so that a button that came back would be noticed.
  await new Promise(requestAnimationFrame);
  expect(button.el.hidden).toBe(true);
  button.show();
  await expect.element(element).toBeVisible();
});
