/*
 * Tests the product buttons and the stock notification dialog as a shopper meets them: by taps,
 * labels, visibility and what leaves the app. `show` puts views into a tile whose tap handler is a
 * mock, so a test can tell whether a tap got through to the tile. Time is faked, and each test
 * moves it on by hand to let frames and pauses pass. Requests are held in `requests` until a test
 * answers them.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { type BaseView, context, pubsub, ViewStack } from '#framework';
import { recordPlatform } from '#platform';
import { type Collections, Configuration, loadConfiguration, screens } from '#shell';
import { ComparedProducts } from '../features/catalogue/models/ComparedProducts';
import { Product } from '../features/catalogue/models/Product';
import { holdRequests } from '../framework/requestsFixture';
import {
  ButtonPayPalView,
  ButtonPurchaseInCombinationView,
  ButtonShareView,
  NvtCompareButtonView,
} from '.';
import { MailForStockNotificationModalView } from './MailForStockNotificationModalView';

const requests = holdRequests();

beforeEach(() => {
  vi.useFakeTimers();
  loadConfiguration();
  // Emptied in place, because the fixture goes on filling this same array.
  requests.length = 0;
  context.collections = { comparedProducts: new ComparedProducts() } as Collections;
  // Vitest runs a function returned from `beforeEach` as the clean-up after the test.
  return () => {
    pubsub.off();
    vi.useRealTimers();
  };
});

/**
 * Fields in `record` win over the defaults. Each call makes a new object, though the code stays
 * A1.
 */
const createProduct = (record: object = {}) =>
  new Product({ code: 'A1', title: 'Lavatrice', url: '/lavatrice/pidA1/', ...record } as object);

/** Puts views into a tile that counts its own taps. */
function show(...views: BaseView[]) {
  const onTileTap = vi.fn();
  const tile = document.createElement('div');
  tile.onclick = onTileTap;
  tile.append(...views.map(view => view.render().el));
  document.body.replaceChildren(tile);
  // Lets the work that waits for a frame happen before the test looks at the views.
  vi.advanceTimersToNextFrame();
  return onTileTap;
}

test('a tap puts a product into the comparison, and a later one takes it out', () => {
  // Two separate objects with the same code: both buttons must follow a tap on either.
  const buttons = [1, 2].map(() => new NvtCompareButtonView({ model: createProduct() }));
  const onTileTap = show(...buttons);
  const readLabels = () => {
    vi.advanceTimersToNextFrame();
    return buttons.map(({ el }) => el.ariaLabel!.trim());
  };
  buttons[0]!.el.click();
  // This tap comes with no time between and must not count: otherwise the product would be out
  // again and the labels would say "non selezionato".
  buttons[0]!.el.click(); // nervous
  expect(readLabels()).toEqual(new Array(2).fill('compara prodotto selezionato'));
  // After half a second a tap counts again, and here it comes from the other button.
  vi.advanceTimersByTime(500);
  buttons[1]!.el.click();
  expect(readLabels()).toEqual(new Array(2).fill('compara prodotto non selezionato'));
  expect(onTileTap).not.toHaveBeenCalled();
});

test('shares a product', () => {
  const calls = recordPlatform({ shareSheet: { open: async () => {} } });
  const button = new ButtonShareView({ ...createProduct().toShare(), files: '/a.png' });
  show(button);
  button.el.click();
  const title = 'Lavatrice';
  const url = `${location.origin}/online/lavatrice/pidA1/`;
  const content = { message: title, subject: title, chooserTitle: title, files: ['/a.png'], url };
  expect(calls).toEqual([['shareSheet.open', content]]);
});

test('leads to the only bundle with which a product is sold', () => {
  const onLink = vi.fn();
  window.handleOpenURL = onLink;
  // The first address has to become an app link with the path kept, `/online/search/B7`. The
  // second is no address, so its tap must lead nowhere: after both rounds there is one call in
  // all.
  for (const address of ['https://zelvaro.example/online/search/B7', 'nowhere']) {
    const model = createProduct({ urlProductSellableOnlyOnBundleAPP: address });
    const button = new ButtonPurchaseInCombinationView({ model });
    show(button);
    button.el.click();
  }
  expect(onLink.mock.calls).toEqual([['zelvaro://app/online/search/B7']]);
});

test('buys by PayPal only while the retailer offers that', () => {
  const payWithPayPalExpress = vi.fn();
  screens.payWithPayPalExpress = payWithPayPalExpress;
  context.configuration = new Configuration({ paypalExpressEnabled: false });
  const model = createProduct();
  const button = new ButtonPayPalView({ model });
  const onTileTap = show(button);
  // Asking the button to show itself isn't enough while the configuration forbids it.
  button.show();
  expect(button.el.checkVisibility()).toBe(false);

  // The button has to follow the setting by itself: nobody calls `show` again.
  context.configuration.set({ paypalExpressEnabled: true });
  vi.advanceTimersToNextFrame();
  expect(button.el.checkVisibility()).toBe(true);
  button.el.click();
  expect(payWithPayPalExpress.mock.calls).toEqual([[{ product: model }]]);
  expect(onTileTap).not.toHaveBeenCalled();
});

test('asks for an address until it is one, and then sends it once', async () => {
  // Notices and analytics names go into one list, so that their order can be checked as well.
  const heard: unknown[] = [];
  pubsub.on('notify', notice => heard.push(notice));
  pubsub.on('analytics', (_payload, name) => heard.push(name));
  context.viewstack = new ViewStack();
  MailForStockNotificationModalView.requestMailForStockNotificationModalView(createProduct());
  vi.advanceTimersByTime(100);
  const modal = context.viewstack.getView() as MailForStockNotificationModalView;
  const input = modal.el.querySelector('input')!;
  // Doesn't wait for `onConfirm`: a problem is shown before its first `await`, so the text can be
  // read at once.
  const confirm = (text: string) => {
    input.value = text;
    modal.onConfirm();
    return modal.el.querySelector('[data-invalid-field]')!.textContent;
  };
  expect(['', 'giulia'].map(confirm)).toEqual([
    "L'indirizzo e-mail è obbligatorio.",
    "L'indirizzo e-mail inserito non è valido.",
  ]);
  expect(requests).toEqual([]);

  // The two refused tries have been reported too, and those entries would spoil the order checked
  // below.
  heard.length = 0;
  confirm('giulia@example.com');
  // The first request is still unanswered, so this call returns at the `isSending` check. That is
  // why there is one request, and a single `select_content` in the list at the end.
  confirm('giulia@example.com');
  expect(requests).toHaveLength(1);
  const [{ url, data, answer }] = requests as [(typeof requests)[0]];
  expect(url).toContain('/products/A1/stockNotification/add');
  expect(JSON.parse(data!)).toMatchObject({ productCode: 'A1', email: 'giulia@example.com' });
  const message = { message: 'Ti scriveremo' };
  answer(message);
  // `vi.waitFor` moves the faked time on between its checks, so the dialog can finish closing.
  await vi.waitFor(() => expect(modal.destroyed).toBe(true));
  expect(heard).toEqual(['select_content', message, 'notifyAvailability']);
});
