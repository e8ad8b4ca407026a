/*
 * Renders single parts of the product page from small hand-written records and compares what a
 * shopper would read, in Italian, with the expected lines. Most tests go through `read`, which
 * parses a record into a model, puts the section into the document and gives back its visible
 * lines. Each reading replaces the section before it, so tests that query the document look at the
 * one shown last.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import {
  type Context,
  context,
  Network,
  Price,
  pubsub,
  setLocale,
  setTranslations,
} from '#framework';
import { Configuration, loadConfiguration } from '#shell';
import texts from '../../../../locales/it_IT/default.json' with { type: 'json' };
import { Product } from '../../catalogue/models/Product';
import { ProductDeliveryView } from './ProductDeliveryView';
import {
  getPriceForPaypalCalculated,
  getPriceKlarna,
  ProductInstalmentsView,
} from './ProductInstalmentsView';
import { ProductMenuView } from './ProductMenuView';
import { ProductOfferView } from './ProductOfferView';
import { ProductPriceView } from './ProductPriceView';
import { ProductPurchaseView } from './ProductPurchaseView';

beforeEach(() => {
  loadConfiguration();
  setTranslations({ default: { it: texts } });
  setLocale('it');
  // The shared `context` is filled in place, so whatever has imported it sees these values. A new
  // configuration for each test keeps a setting such as `storePickupEnabled` from reaching the
  // next one.
  Object.assign(context, {
    configuration: new Configuration(),
    network: new Network(context),
  } as object as Context);
  // Vitest runs the returned function after each test. Without it the `notify` listener of one
  // test would still be there in the next.
  return () => void pubsub.off();
});

/**
 * For whole amounts only: 499 becomes "€ 499,00", but 29.9 would become "€ 29.9,00".
 */
const euro = (value: number) => ({ value, formattedValue: `€ ${value},00` });

/** The lines that one reads in a part of the page. */
function read(Section: typeof ProductPriceView, record: object) {
  const model = new Product({ code: 'A1', ...record } as object, { parse: true });
  const section = new Section({ model });
  // `innerText` leaves out hidden text only for an element that is rendered in the document; a
  // detached one would give all its text.
  document.body.replaceChildren(section.el);
  section.renderNow();
  // biome-ignore lint/performance/useDomNodeTextContent: hidden texts must not count.
  return section.el.innerText.split(/\s*\n\s*/).filter(Boolean);
}

const selling = '€ 399,00 IVA inclusa';

// A discount flag and an original price add no line as long as the labels are missing. With
// labels, the earlier amounts are expected without the euro sign that their `formattedValue`
// carries.
test.each([
  ['a plain price', {}, [selling]],
  ['a discount without labels', { isDiscounted: true, originalPrice: euro(499) }, [selling]],
  [
    'an earlier price and a list price',
    {
      chipLabel: 'Sconto 20%',
      priorPriceLabel: 'Prezzo precedente',
      priorPrice: euro(449),
      priorPriceDiscountPercentage: '-11%',
      originalPriceLabel: 'Prezzo di listino',
      originalPrice: euro(499),
      originalPriceDiscountPercentage: '-20%',
    },
    [selling, 'Sconto 20%', 'Prezzo precedente 449,00 -11%', 'Prezzo di listino 499,00 -20%'],
  ],
  ['no price', { price: undefined }, []],
])('%s', (_case, record, lines) => {
  // The record comes after the default price, so that `price: undefined` takes the 399 away again.
  expect(read(ProductPriceView, { price: euro(399), ...record })).toEqual(lines);
});

const inStock = { stock: { stockLevelStatus: 'inStock' }, price: euro(399) };
const preOrder = { ...inStock, preOrder: true, preOrderUntil: '2099-12-24T00:00:00Z' };

// The link to a bundle replaces all three buttons by one. Unknown stock shows no stock line, yet
// leaves the product for sale, even without a price in the record.
test.each([
  ['in stock', inStock, ['Disponibile'], ['PayPal', 'Cassa veloce', 'Aggiungi al carrello']],
  [
    'before it comes out',
    preOrder,
    ['Preorder Disponibile'],
    ['PayPal', 'Cassa veloce', 'Prenotalo subito'],
  ],
  [
    'sold out',
    { stock: { stockLevelStatus: 'outOfStock' } },
    ['Non disponibile'],
    ['Notifica disponibilità'],
  ],
  [
    'sold only with another product',
    { ...inStock, urlProductSellableOnlyOnBundleAPP: 'https://zelvaro.example/online/b' },
    ['Disponibile'],
    ['Solo in abbinata'],
  ],
  ['of unknown stock', {}, [], ['PayPal', 'Cassa veloce', 'Aggiungi al carrello']],
])('a product %s', async (_case, record, stock, buttons) => {
  expect(read(ProductOfferView, record)).toEqual(stock);
  // This second reading takes the offer out of the document, so the buttons found below belong to
  // the purchase section.
  read(ProductPurchaseView, record);
  const readTexts = () => {
    const elements = document.querySelectorAll('button > :is(span, b)');
    return [...elements].map(({ textContent }) => textContent);
  };
  await vi.waitFor(() => expect(readTexts()).toEqual(buttons));
});

test('a product without a price says why nobody can buy it', () => {
  // A price of zero differs from a missing one: the case of unknown stock above has no price and
  // keeps its buttons.
  const record = { ...inStock, price: euro(0) };
  const reason = 'Questo prodotto non ha ancora un prezzo: per ora non si può acquistare.';
  expect(read(ProductPurchaseView, record)).toEqual([reason]);
  expect(document.querySelector('button')).toBeNull();
});

test.each([true, false])('the wallet is offered as the shop says: %s', applePayEnabled => {
  const model = new Product({ code: 'A1', applePayEnabled } as object, { parse: true });
  const section = new ProductPurchaseView({ model });
  section.renderNow();
  expect(section.views.has('buttonApplePay')).toBe(applePayEnabled);
});

// Lead times that read "04/03/2026 - 09/03/2026" for a product in stock are dropped without stock,
// and the heading loses its "stimata". A personal message stands in place of the release date.
test.each([
  [
    'in stock',
    { ...inStock, leadTimeMin: '2026-03-04', leadTimeMax: '2026-03-09', freeShipping: true },
    ['Consegna a domicilio stimata', '04/03/2026 - 09/03/2026', 'Gratuita'],
  ],
  [
    'that costs something to bring',
    { ...inStock, homeDeliveryCost: { value: 29.9 } },
    ['Consegna a domicilio stimata', '€ 29,90'],
  ],
  [
    'before it comes out',
    preOrder,
    ['Consegna a domicilio stimata', 'Disponibile alla spedizione a partire dal 24/12/2099'],
  ],
  [
    'with a word of its own',
    {
      ...preOrder,
      showPersonalisedMessageForPreOrder: true,
      personalisedMessageForPreOrder: 'Presto',
    },
    ['Consegna a domicilio stimata', 'Presto'],
  ],
  ['sold out', { leadTimeMin: '2026-03-04', leadTimeMax: '2026-03-09' }, ['Consegna a domicilio']],
])('the delivery of a product %s', (_case, record, lines) => {
  context.configuration.set('storePickupEnabled', false);
  expect(read(ProductDeliveryView, record)).toEqual(lines);
});

test('the question mark in a message explains it, without what could run a script', async () => {
  const notices: unknown[] = [];
  pubsub.on('notify', notice => notices.push((notice as Product).toNotification()));
  read(ProductOfferView, {
    messageOnPDP: [
      '',
      `<b onclick="alert()">Tasso zero</b> <i class="icon-blue-question">?</i>
      <span class="tooltip_templates">In 20 rate</span>`,
    ],
  });
  await vi.waitFor(() => expect(document.querySelector('.message button')).not.toBeNull());
  // The question mark and the text of the tooltip are gone from the message; a tap on the button
  // sends that text as a notice.
  expect(document.querySelector('.message')!.textContent.trim()).toBe('Tasso zero');
  expect(document.querySelector('[onclick]')).toBeNull();
  document.querySelector<HTMLElement>('.message button')!.click();
  expect(notices).toEqual([{ message: 'In 20 rate', autohide: false }]);
});

test('the amounts of the instalments', () => {
  // In floating point 0.29 * 100 is 28.999999999999996, so cutting off the decimals would give 28
  // cents instead of 29.
  const cents = [1.99, 0.29, 9].map(originalValue =>
    getPriceKlarna(new Price().set({ originalValue })),
  );
  expect(cents).toEqual([199, 29, 900]);
  // A third of the price, rounded to the nearest cent: 299.99 / 3 is about 99.997 and gives 100.
  // For 3000 the third would be 1000, but 999.99 is expected.
  expect([100, 99, 299.99, 1299, 3000].map(getPriceForPaypalCalculated)).toEqual([
    33.33, 33, 100, 433, 999.99,
  ]);
  const withoutPrice = { klarnaEnabled: true, paypalEnabled: true };
  expect(read(ProductInstalmentsView, withoutPrice)).toEqual([]);
});

test('the menu names what there is to read', () => {
  expect(read(ProductMenuView, {})).toEqual(['Specifiche Tecniche', 'Recensioni']);
  const group = (name: string) => ({ name, features: [{ name: 'A' }] });
  const record = {
    description: 'Silenziosa',
    topAttributes: [{ name: 'Carico' }],
    classifications: [group('Dimensioni e peso'), group("Contenuto dell'imballo")],
    energyLabels: ['/etichetta.pdf'],
    flixmediaCodeDistributor: '1',
    productEan: '2',
    flixMediaCode: '3',
  };
  // Two groups appear under other names than their own: "Dimensioni e peso" gets a second capital,
  // and "Contenuto dell'imballo" becomes "Accessori". The three flix fields together make a single
  // row.
  expect(read(ProductMenuView, record)).toEqual([
    'Informazioni prodotto',
    'Caratteristiche',
    'Descrizione',
    'Dimensioni e Peso',
    'Accessori',
    'Specifiche Tecniche',
    'Recensioni',
    'Efficenza energetica',
  ]);
});

test('the row for a presentation that is found late moves nothing in sight', () => {
  const model = new Product({ code: 'A1' } as object, { parse: true });
  const menu = new ProductMenuView({ model });
  document.body.replaceChildren(menu.el);
  menu.renderNow();
  const countRows = () => {
    menu.renderNow();
    return menu.el.children.length;
  };
  model.set({ flixmediaCodeDistributor: '1', productEan: '2', flixMediaCode: '3' });
  // Still two rows, as the menu is in sight. The margin of two screen heights then pushes it below
  // the window, where the third row may come.
  expect(countRows()).toBe(2);
  menu.el.style.marginTop = '200vh';
  expect(countRows()).toBe(3);
});
