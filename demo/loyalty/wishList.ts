/*
 * Keeps a wish list for each shopper and changes it on request. Wishes are stored with the whole
 * product, and describe turns them into flat entries only when answer sends them. Successful
 * changes end in answer, so the app gets the full list back each time. Entries are found by
 * product code, and a product appears once at most. The shopper must already be in the context.
 */
import { type Context, Hono } from 'hono';
import type { WishListEntry } from '../../src/features/loyalty/models/WishList';
import { getPicturePath } from '../catalogue/assortment/baseRecord.ts';
import { findProduct, products } from '../catalogue/assortment/catalogue.ts';
import { formatDiscount, formatMoney } from '../catalogue/assortment/money.ts';
import type { Product } from '../catalogue/assortment/product.ts';
import { fail } from '../errors.ts';
import { ShopperMap } from '../ShopperMap.ts';
import { getStickerPath, isSticker, listStickers } from './stickers.ts';

interface Wish {
  product: Product;
  /** What the shopper calls it, and has noted about it. */
  title: string;
  comment: string;
  /**
   * Codes from the sticker table, three at most, because an entry has three places for them.
   */
  stickers: string[];
}

/**
 * Empty texts instead of missing ones, so describe can pass them on as they are.
 */
function createWish(product: Product): Wish {
  return { product, title: '', comment: '', stickers: [] };
}

/** The newest comes first. */
const firstAdditions = [
  { title: 'Per papà', comment: 'Compie 60 anni a maggio.', stickers: ['regalo'] },
  { title: '', comment: 'Meglio aspettare i saldi di luglio.', stickers: ['aspetto'] },
  {},
  { title: 'Casa nuova', comment: '', stickers: ['casa', 'cuore', 'stella'] },
  {},
];

/**
 * Picks the first five discounted products in stock and lays the additions over them; an empty
 * addition leaves the defaults. The final reverse is needed because the additions begin with the
 * newest, whereas the list ends with it. It works on a new array, so the catalogue keeps its
 * order.
 */
function createFirstWishes() {
  return products
    .filter(({ suggestedPrice, stock }) => suggestedPrice && stock === 'inStock')
    .slice(0, firstAdditions.length)
    .map((product, index) => ({ ...createWish(product), ...firstAdditions[index] }))
    .reverse();
}

/** The last one is the newest. */
const wishes = new ShopperMap(username =>
  ['giulia@example.com', 'sara@zelvaro.example'].includes(username) ? createFirstWishes() : [],
);

export const wishList = new Hono()
  .get('/', answer)
  .post('/add', async context => {
    const { code }: { code: string } = await context.req.json();
    const product = findProduct(code);
    if (!product) return fail(context, 404, 'UnknownIdentifierError', `Product ${code} not found!`);
    // Adding a product again changes nothing: its title, comment and stickers stay, and so does
    // its place.
    if (!findWish(context, code)) wishes.get(context.var.shopper).push(createWish(product));
    return answer(context);
  })
  .post('/remove', async context => {
    const { code }: { code: string } = await context.req.json();
    return remove(context, [code]);
  })
  .post('/multiple/remove', context =>
    remove(context, context.req.query('productCodes')?.split('|') ?? []),
  )
  .post('/remove/all', context => {
    wishes.set(context.var.shopper, []);
    return answer(context);
  })
  .post('/add/title', context => change(context, { title: context.req.query('title') ?? '' }))
  .post('/add/comment', context => change(context, { comment: context.req.query('comment') ?? '' }))
  .post('/stickers/add', context => {
    // The new stickers replace the old ones, so a request without codes clears them. Unknown codes
    // go before the cut to three: of "cuore|unknown|regalo|casa" all three known ones remain.
    const codes = context.req.query('codes')?.split('|') ?? [];
    return change(context, { stickers: codes.filter(isSticker).slice(0, 3) });
  })
  .get('/stickers', context => context.json({ images: listStickers() }));

function answer(context: Context) {
  return context.json({ entries: wishes.get(context.var.shopper).map(describe) });
}

/**
 * Stores a new list without the given codes. Codes that aren't in it have no effect, and an empty
 * array removes nothing.
 */
function remove(context: Context, codes: string[]) {
  const { shopper } = context.var;
  const rest = wishes.get(shopper).filter(({ product }) => !codes.includes(product.code));
  wishes.set(shopper, rest);
  return answer(context);
}

/**
 * Overwrites just the fields in changes on the stored wish itself, so nothing has to be set again.
 * The product is named in the query, not in the body.
 */
function change(context: Context, changes: Partial<Wish>) {
  const wish = findWish(context, context.req.query('productCode'));
  if (!wish) return fail(context, 404, 'UnknownIdentifierError', 'Il prodotto non è nella lista');
  Object.assign(wish, changes);
  return answer(context);
}

/**
 * Gives undefined for a missing code as well as for a product that isn't in the list.
 */
function findWish(context: Context, code?: string) {
  return wishes.get(context.var.shopper).find(({ product }) => product.code === code);
}

/**
 * A price of 0 leaves productPrice undefined, which JSON omits, and without a suggested price the
 * two discount fields are absent too. Free sticker places become empty strings, both as code and
 * as path.
 */
function describe({ product, title, comment, stickers }: Wish): WishListEntry {
  const { code, price, suggestedPrice, rating, department, brand } = product;
  const [first = '', second = '', third = ''] = stickers;
  return {
    productCode: code,
    productName: product.title,
    productPrice: price > 0 ? writeAmount(price) : undefined,
    isDiscounted: Boolean(suggestedPrice),
    ...(suggestedPrice && {
      originalPrice: writeAmount(suggestedPrice),
      discountPercentage: formatDiscount(price, suggestedPrice),
    }),
    bestBuy: rating >= 4.5,
    productImageUrl: getPicturePath(product),
    productMacroCategory: department.name,
    productBrand: brand,
    title,
    comment,
    codeSticker1: first,
    codeSticker2: second,
    codeSticker3: third,
    sticker1: first && getStickerPath(first),
    sticker2: second && getStickerPath(second),
    sticker3: third && getStickerPath(third),
  };
}

/** Such as "1.299,00 €": here the sign stands behind. */
function writeAmount(value: number) {
  // Takes the sign and its space from the front and puts it at the end. If formatMoney changed its
  // spacing, the sign would appear twice.
  return `${formatMoney(value).replace('€ ', '')} €`;
}
