import { getPicturePath } from '../catalogue/assortment/baseRecord.ts';
import type { Bundle } from '../catalogue/assortment/bundles.ts';
import { listProducts } from '../catalogue/assortment/catalogue.ts';
import { formatMoney } from '../catalogue/assortment/money.ts';
import { freeDeliveryFrom, isInCategory, type Product } from '../catalogue/assortment/product.ts';
import type { Cart, Entry, Line } from './carts.ts';
import { addUp, divide, getPrice, toCents } from './cents.ts';
import { getProductsPrice, listOffers, listSinglePieces, type Piece } from './contents.ts';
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
  /** How much less each piece costs, in cents. */
  savings?: Map<Piece, number>;
}

export function listPromotions(cart: Cart, pieces = listSinglePieces(cart)) {
  return [
    ...cart.lines.flatMap(line => offerBundles(cart, line, pieces)),
    ...sellThreeForTwo(cart, pieces),
    ...addMemoryToCameras(cart, pieces),
    ...renewTheKitchen(pieces),
    ...deliverForFree(cart),
  ];
}

/** What goes with the product costs less when it is taken with it. */
function offerBundles(cart: Cart, line: Line, pieces: Piece[]): Promotion[] {
  const { product, choices } = line;
  const isApplied = choices.length > 0;
  if (!isApplied && listOffers(cart, line).length === 0) return [];
  const savings = new Map<Piece, number>();
  for (const piece of pieces) {
    if (piece.bundle?.product !== product) continue;
    savings.set(piece, getPrice(piece.product) - getBundlePrice(piece.bundle, piece.product));
  }
  const saving = addUp([...savings.values()]);
  return [
    {
      code: `pacchetto_${product.code}`,
      title: 'Insieme conviene',
      message: isApplied
        ? `Insieme risparmi <b>${write(saving)}</b>`
        : 'Aggiungi un prodotto: <b>insieme conviene</b>',
      isApplied,
      isBundle: true,
      entries: [line, ...choices],
      savings,
    },
  ];
}

/** What the products of a bundle cost less together, in cents. */
export function getSaving({ product, companion, price }: Bundle) {
  return getPrice(product) + getPrice(companion) - toCents(price);
}

/** What one of its two products costs in a bundle, in cents. */
export function getBundlePrice({ product, price, productPrice }: Bundle, wanted: Product) {
  const part = toCents(productPrice);
  return wanted === product ? part : toCents(price) - part;
}

/** Of every three games the cheapest is free. */
function sellThreeForTwo({ lines }: Cart, pieces: Piece[]): Promotion[] {
  const entries = filterLines(lines, ['C5301']);
  if (entries.length === 0) return [];
  const games = pieces.filter(({ entry }) => entries.some(line => line === entry));
  const prices = games.map(({ product }) => getPrice(product)).sort((one, other) => one - other);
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
      entries,
      savings: share(addUp(free), games),
    },
  ];
}

/** With a small camera, one memory costs half: the dearest. */
function addMemoryToCameras({ lines }: Cart, pieces: Piece[]): Promotion[] {
  const [camera] = filterLines(lines, ['C5102', 'C5201']);
  if (!camera) return [];
  const [memory] = filterLines(lines, ['C1503']).sort(
    (one, other) => getPrice(other.product) - getPrice(one.product),
  );
  const piece = pieces.find(({ entry }) => entry === memory);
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
      savings: piece && new Map([[piece, Math.round(getPrice(piece.product) / 2)]]),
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
function renewTheKitchen(pieces: Piece[]): Promotion[] {
  const appliances = pieces.filter(({ product }) => isInCategory(product, 'C6'));
  const isApplied = appliances.length > 1;
  if (appliances.length === 0) return [];
  return [
    {
      code: 'cucina_nuova',
      title: 'Cucina nuova',
      message: isApplied
        ? 'Due grandi elettrodomestici: <b>50 € di sconto</b>'
        : 'Con un secondo grande elettrodomestico hai <b>50 € di sconto</b>',
      isApplied,
      isForOrder: true,
      entries: [],
      savings: isApplied ? share(5000, appliances) : undefined,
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
    },
  ];
}

/** Among all of these pieces, by their prices. */
function share(saving: number, pieces: Piece[]) {
  const prices = pieces.map(({ product }) => getPrice(product));
  const parts = divide(saving, prices);
  return new Map(pieces.map((piece, index) => [piece, parts[index]!]));
}

function filterLines(lines: Line[], categories: string[]) {
  return lines.filter(({ product }) => categories.some(code => isInCategory(product, code)));
}

function write(cents: number) {
  return formatMoney(cents / 100);
}
