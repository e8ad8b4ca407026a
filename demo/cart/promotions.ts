import { getPicturePath } from '../catalogue/assortment/baseRecord.ts';
import type { Bundle } from '../catalogue/assortment/bundles.ts';
import { listProducts } from '../catalogue/assortment/catalogue.ts';
import { formatMoney } from '../catalogue/assortment/money.ts';
import { freeDeliveryFrom, isInCategory, type Product } from '../catalogue/assortment/product.ts';
import type { Cart, Entry, Line } from './carts.ts';
import { addUp, getPrice, toCents } from './cents.ts';
import { getProductsPrice, listOffers, listPieces } from './contents.ts';
import { getHomeDeliveryPrice } from './deliveryModes.ts';

/** A promotion that has fired on a cart, or would with a little more. */
export interface Promotion {
  code: string;
  title: string;
  /** What it gives, or what is missing. Markup. */
  message: string;
  isApplied: boolean;
  isForOrder?: boolean;
  isBundle?: boolean;
  /** Those that it is about. Of several, the first has made it fire. */
  entries: Entry[];
  /** In cents. */
  discount: number;
}

export function listPromotions(cart: Cart) {
  return [
    ...cart.lines.flatMap(offerBundles),
    ...sellThreeForTwo(cart),
    ...addMemoryToCameras(cart),
    ...renewTheKitchen(cart),
    ...deliverForFree(cart),
  ];
}

/** What goes with the product costs less when it is taken with it. */
function offerBundles(line: Line): Promotion[] {
  const { product, choices } = line;
  const isApplied = choices.length > 0;
  if (!isApplied && listOffers(line).length === 0) return [];
  const discount = addUp(choices, ({ bundle, quantity }) => getSaving(bundle) * quantity);
  return [
    {
      code: `pacchetto_${product.code}`,
      title: 'Insieme conviene',
      message: isApplied
        ? `Insieme risparmi <b>${write(discount)}</b>`
        : 'Aggiungi un prodotto: <b>insieme conviene</b>',
      isApplied,
      isBundle: true,
      entries: [line, ...choices],
      discount,
    },
  ];
}

/** What the products of a bundle cost less together, in cents. */
export function getSaving({ product, companion, price }: Bundle) {
  return getPrice(product) + getPrice(companion) - toCents(price);
}

/** Of every three games the cheapest is free. */
function sellThreeForTwo({ lines }: Cart): Promotion[] {
  const games = filterLines(lines, ['C5301']);
  if (games.length === 0) return [];
  const prices = games
    .flatMap(({ product, quantity }) => new Array<number>(quantity).fill(getPrice(product)))
    .sort((one, other) => one - other);
  const free = prices.slice(0, Math.floor(prices.length / 3));
  const missing = 3 - prices.length;
  return [
    {
      code: 'videogiochi_3x2',
      title: 'Videogiochi 3x2',
      message:
        missing > 0
          ? `Aggiungi ancora ${missing === 1 ? 'un videogioco' : 'due videogiochi'}: il meno caro è <b>gratis</b>`
          : 'Il videogioco meno caro è <b>gratis</b>',
      isApplied: free.length > 0,
      entries: games,
      discount: addUp(free, price => price),
    },
  ];
}

/** With a small camera, one memory costs half. */
function addMemoryToCameras({ lines }: Cart): Promotion[] {
  const [camera] = filterLines(lines, ['C5102', 'C5201']);
  if (!camera) return [];
  const [memory] = filterLines(lines, ['C1503']);
  return [
    {
      code: 'foto_memoria',
      title: 'Memoria a metà prezzo',
      message: memory
        ? `Con la tua fotocamera paghi <b>metà prezzo</b> ${memory.product.title}`
        : suggestProducts(
            'Con la tua fotocamera, una memoria a metà prezzo',
            listProducts('C1503').slice(0, 2),
          ),
      isApplied: Boolean(memory),
      isForOrder: !memory, // of those for products, the cart shows only what has fired
      entries: memory ? [camera, memory] : [camera],
      discount: memory ? Math.round(getPrice(memory.product) / 2) : 0,
    },
  ];
}

/** Markup in which the app finds products to add. */
function suggestProducts(headline: string, products: Product[]) {
  const boxes = products.map(
    product => `
      <div class="promo-product-box">
        <img src="${getPicturePath(product, 'miniatura').slice(1)}">
        <label>
          ${product.title}<br><b>${write(getPrice(product) / 2)}</b>
          <a href="#" data-sku="${product.code}">Aggiungi</a>
        </label>
      </div>`,
  );
  return `
    <div class="special-promo">
      <div class="promo-title"><h1>${headline}</h1></div>
      <div class="promo-product">${boxes.join('')}</div>
    </div>`;
}

/** Two large appliances together cost 50 € less. */
function renewTheKitchen(cart: Cart): Promotion[] {
  const appliances = listPieces(cart).filter(({ product }) => isInCategory(product, 'C6'));
  const count = addUp(appliances, ({ quantity }) => quantity);
  if (count === 0) return [];
  return [
    {
      code: 'cucina_nuova',
      title: 'Cucina nuova',
      message:
        count > 1
          ? 'Due grandi elettrodomestici: <b>50 € di sconto</b>'
          : 'Con un secondo grande elettrodomestico hai <b>50 € di sconto</b>',
      isApplied: count > 1,
      isForOrder: true,
      entries: [],
      discount: count > 1 ? 5000 : 0,
    },
  ];
}

function deliverForFree(cart: Cart): Promotion[] {
  const price = getHomeDeliveryPrice(cart);
  const missing = toCents(freeDeliveryFrom) - getProductsPrice(cart);
  if (cart.lines.length === 0 || (price > 0 && missing <= 0)) return [];
  return [
    {
      code: 'consegna_gratuita',
      title: 'Consegna gratuita',
      message:
        price > 0
          ? `Ti mancano <b>${write(missing)}</b> per avere la consegna gratuita`
          : 'La consegna a casa è <b>gratuita</b>',
      isApplied: price === 0,
      isForOrder: true,
      entries: [],
      discount: 0,
    },
  ];
}

function filterLines(lines: Line[], categories: string[]) {
  return lines.filter(({ product }) => categories.some(code => isInCategory(product, code)));
}

function write(cents: number) {
  return formatMoney(cents / 100);
}
