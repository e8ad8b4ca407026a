/*
 * Turns addresses into drawings. Each route reads a name or code, looks up what it stands for and
 * hands the result to sendDrawing, which also receives the empty result when nothing was found.
 */
import { Hono } from 'hono';
import { readName, sendDrawing } from '../sendDrawing.ts';
import type { PictureName } from './assortment/baseRecord.ts';
import { brands } from './assortment/brands.ts';
import { findProduct } from './assortment/catalogue.ts';
import { promotions } from './assortment/promotions.ts';
import { drawBanner, drawCategory } from './pictures/banners.ts';
import { frame } from './pictures/frame.ts';
import { drawBadge, drawBrand, drawEnergyIcon, energyClasses } from './pictures/marks.ts';
import { productPictures } from './pictures/productPictures.ts';

/** The pictures of the shop, drawn when they are asked for. */
export const pictures = new Hono()
  .get('/products/:code/:name', context => {
    const product = findProduct(context.req.param('code'));
    // A name without an entry gives undefined, which the optional call below passes on.
    const draw = productPictures[readName(context) as PictureName];
    return sendDrawing(context, product && draw?.(product));
  })
  .get('/categories/:name', context => sendDrawing(context, drawCategory(readName(context))))
  .get('/banners/:name', context => sendDrawing(context, drawBanner(readName(context))))
  .get('/energy/:name', context => {
    const letter = readName(context);
    // The lookup comes first, so drawEnergyIcon is called only for a letter that has an entry.
    return sendDrawing(context, energyClasses[letter] && drawEnergyIcon(letter));
  })
  .get('/promotions/:name', context => {
    const promotion = promotions.find(({ code }) => code === readName(context));
    // A promotion without a badge ends like an unknown one.
    return sendDrawing(context, promotion?.badge && drawBadge(promotion.badge));
  })
  .get('/brands/:name', context => {
    // The brands lie in several lists, which are searched as one, and the name has to match
    // exactly.
    const name = Object.values(brands)
      .flat()
      .find(brand => brand === readName(context));
    return sendDrawing(context, name && frame([0, 0, 200, 50], drawBrand(name)));
  });
