/*
 * Tests the slides of bundles on a product, and what the shopper is told after adding one. The
 * cart is a small object with a single method, whose answer each case sets. Notices and errors end
 * up in one list, so a case can compare the whole outcome at once.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { type Context, context, Network, pubsub } from '#framework';
import { loadConfiguration } from '#shell';
import type { Cart } from '../../cart/models/Cart';
import { Product } from '../../catalogue/models/Product';
import { BundlesView } from './BundlesView';

const notices: unknown[] = [];
/** What the cart's server says to a bundle. */
let answer: object | null;

beforeEach(() => {
  loadConfiguration();
  notices.length = 0;
  const cart: Partial<Cart> = {
    async addBundledProducts(code) {
      // A bundle with this code is refused, which the last case of the second test relies on.
      if (code === 'gone') throw new Error('Il pacchetto non esiste più');
      return answer;
    },
  };
  Object.assign(context, { cart, network: new Network(context) } as Partial<Context>);
  pubsub.on('notify', notice => notices.push(notice));
  pubsub.on('error', failure => notices.push(failure));
  // Vitest runs the returned function after each test, so that listeners don't pile up and note
  // things twice.
  return () => void pubsub.off();
});

const createBundle = (code: string, value: number) => ({
  code,
  price: { value },
  products: [
    { code: 'A', title: 'TV' },
    { code: 'B', title: 'Soundbar' },
  ],
});

function show(...bundles: object[]) {
  const view = new BundlesView({ model: new Product({ code: 'A', bundles }, { parse: true }) });
  document.body.replaceChildren(view.el);
  view.renderNow();
  return view;
}

test('each bundle has a slide, and keeps it when the product is refreshed', async () => {
  const view = show(createBundle('B1', 268), createBundle('B2', 99.9));
  const readSlides = () => [...view.el.querySelectorAll('.bundle-slide')];
  const slides = readSlides();
  await vi.waitFor(() =>
    expect(slides.map(slide => slide.querySelector('.price b')?.textContent)).toEqual([
      '€ 268,00',
      '€ 99,90',
    ]),
  );
  view.model.set('title', 'Smart TV');
  view.renderNow();
  expect(readSlides()).toEqual(slides);
  expect(view.el.querySelectorAll('.bullets i')).toHaveLength(2);

  // A product out of stock has to draw nothing, the same as one without bundles.
  view.model.set('stockLevelStatus', 'outOfStock');
  view.renderNow();
  const withoutBundles = show();
  for (const { el } of [view, withoutBundles]) expect(el.textContent.trim()).toBe('');
});

test.each([
  ['an empty answer', 'B1', null, 'Prodotti aggiunti nel carrello'],
  ['a message', 'B1', { message: 'Fatto' }, { message: 'Fatto' }],
  ['a refusal', 'gone', null, new Error('Il pacchetto non esiste più')],
])('tells how a bundle got into the cart: %s', async (_case, code, serverAnswer, notice) => {
  answer = serverAnswer;
  const view = show(createBundle(code, 10));
  // Tried again until the button is there: before that the click throws. It ends with the first
  // click that works.
  await vi.waitFor(() => view.el.querySelector<HTMLElement>('.add-to-cart')!.click());
  await vi.waitFor(() => expect(notices).toEqual([notice]));
});
