import { Hono } from 'hono';
import type { WishListEntry } from '../../src/loyalty/models/WishList';
import { getPicturePath } from '../catalogue/assortment/baseRecord.ts';
import { findProduct } from '../catalogue/assortment/catalogue.ts';
import { formatDiscount, formatMoney } from '../catalogue/assortment/money.ts';
import type { Product } from '../catalogue/assortment/product.ts';
import { fail } from '../errors.ts';
import { ShopperMap } from '../ShopperMap.ts';

/** What each shopper would like to have, the latest last. */
const wishes = new ShopperMap<Product[]>(() => []);

export const wishList = new Hono()
  .get('/', context => context.json(describeList(context.var.shopper)))
  .post('/add', async context => {
    const { code }: { code: string } = await context.req.json();
    const product = findProduct(code);
    if (!product) return fail(context, 404, 'UnknownIdentifierError', `Product ${code} not found!`);
    const { shopper } = context.var;
    wishes.set(shopper, [...new Set([...wishes.get(shopper), product])]);
    return context.json(describeList(shopper));
  })
  .post('/remove', async context => {
    const { code }: { code: string } = await context.req.json();
    const { shopper } = context.var;
    wishes.set(
      shopper,
      wishes.get(shopper).filter(product => product.code !== code),
    );
    return context.json(describeList(shopper));
  });

function describeList(shopper: string) {
  return { entries: wishes.get(shopper).map(describe) };
}

function describe(product: Product): WishListEntry {
  const { code, title, brand, department, price, suggestedPrice, rating } = product;
  return {
    productCode: code,
    productName: title,
    productBrand: brand,
    productMacroCategory: department.name,
    productImageUrl: getPicturePath(product),
    productPrice: writeAmount(price),
    isDiscounted: Boolean(suggestedPrice),
    ...(suggestedPrice && {
      originalPrice: writeAmount(suggestedPrice),
      discountPercentage: formatDiscount(price, suggestedPrice),
    }),
    bestBuy: rating >= 4.5,
  };
}

/** Such as "1.299,00 €": here the sign stands behind. */
function writeAmount(value: number) {
  return `${formatMoney(value).replace('€ ', '')} €`;
}
