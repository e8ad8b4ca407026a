/*
 * Builds the product fields that several kinds of record have in common, and the paths under which
 * a product's pictures and page are found. Paths are made from the product code alone and nothing
 * checks that a file exists.
 */
import { getDiscount } from './money.ts';
import { getEnergyClass, isAppOnly, type Product } from './product.ts';
import { listPromotions } from './promotions.ts';

/** What the gallery of every product shows. */
export const views = ['fronte', 'ambiente', 'dettaglio', 'confezione'] as const;

export type PictureName = (typeof views)[number] | 'miniatura' | 'coupon' | 'energia';

/** What the commerce server and the hosted search write alike. */
export function createBaseRecord(product: Product) {
  const { code, price, suggestedPrice, preOrderUntil, has3dModel } = product;
  const energyClass = getEnergyClass(product);
  const promotions = listPromotions(product);
  // Only the first promotion with a badge supplies the flag, title and thumbnail, while canvas
  // lists them all. A product whose promotions have no badge therefore has hasPromotion 0 and a
  // filled canvas.
  const promotion = promotions.find(({ badge }) => badge);
  // Fields left undefined disappear once this is written as JSON. The {origin} in the model paths
  // is literal text, not a template value.
  return {
    code,
    imageUrl: getPicturePath(product, 'miniatura'),
    energyIcon: energyClass && `/online/_ui/energy/${energyClass}.png`,
    manufacturerName: product.brand,
    categoryNames_it: [
      { lvl1: product.department.name, lvl2: product.group.name, lvl3: product.kind.name },
    ],
    stockLevelStatus: product.stock,
    preOrder: Boolean(preOrderUntil),
    preOrderUntil,
    encryptActive: isAppOnly(product),
    chipLabel: suggestedPrice ? `Sconto ${getDiscount(price, suggestedPrice)}%` : undefined,
    canvas: promotions.map(canvas => ({ code: canvas.code, url: canvas.path })),
    hasPromotion: Number(Boolean(promotion)),
    promotionTitle: promotion?.title,
    primaryPromotionThumbnail: promotion && `/online/_ui/promotions/${promotion.code}.png`,
    arkit: has3dModel ? `{origin}/online/_ui/models/${code}.usdz` : undefined,
    arcore: has3dModel ? `{origin}/online/_ui/models/${code}.glb` : undefined,
  };
}

/**
 * Starts with a slash; callers that need a relative path cut it off.
 */
export function getPicturePath({ code }: Product, name: PictureName = 'fronte') {
  return `/online/_ui/products/${code}/${name}.png`;
}

/** The app finds the code behind the "pid". */
export function getWebPath({ code }: Product) {
  return `/prodotti/pid${code}/`;
}
