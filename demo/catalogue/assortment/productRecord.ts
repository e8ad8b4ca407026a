/*
 * Assembles the records in which the commerce server describes a product, one short and one full.
 * The short record joins basic data with price, delivery and promotions; the full one adds
 * pictures, energy labels, review figures and descriptions. A product's own exceptions are spread
 * last in both, so they win over whatever was computed.
 */
import { addDays, startOfToday } from 'date-fns';
import type { ProductAttributes } from '../../../src/features/catalogue/models/ProductAttributes';
import { createBaseRecord, getPicturePath, getWebPath, views } from './baseRecord.ts';
import { describeProduct } from './describeProduct.ts';
import { formatDiscount, getDiscount, toMoney } from './money.ts';
import { getHomeDeliveryCost, getStockLevel, isHeavy, type Product } from './product.ts';
import { listPromotions } from './promotions.ts';
import { countReviews } from './reviews.ts';

/** The number under which the service for rich content knows this retailer. */
export const distributor = '5120';

/** What stands beside crossed-out prices. */
export const priceCalculationLabel =
  'Il <strong>prezzo precedente</strong> è il più basso degli ultimi 30 giorni.';

/** What the commerce server knows about a product. */
export function createProductRecord(product: Product) {
  const { energyIcon } = createBaseRecord(product);
  // The exceptions are applied a second time at the end, because the fields added after the short
  // record would otherwise cover them. An exception that is explicitly undefined also replaces the
  // computed value.
  return {
    ...createShortRecord(product),
    images: listImages(product),
    highPicture: { url: getPicturePath(product) },
    priceCalculationLabel,
    rate: product.rating,
    numberOfReviews: countReviews(product),
    energyIconImages: energyIcon ? listZoomable(energyIcon) : [],
    energyLabelImages: energyIcon ? listZoomable(getPicturePath(product, 'energia')) : [],
    ...describeProduct(product),
    ...product.record,
  } satisfies Partial<ProductAttributes>;
}

/** The part of it that carts hold. */
export function createShortRecord(product: Product) {
  const { kind, group, department } = product;
  const base = createBaseRecord(product);
  // The picture and the thumbnail share this one object, so changing one in place would change the
  // other.
  const picture = { url: getPicturePath(product) };
  return {
    ...base,
    picture,
    thumb: picture,
    title: product.title,
    manufacturer: product.brand,
    url: getWebPath(product),
    productEan: product.ean,
    flixmediaCodeDistributor: distributor,
    productReviewAvgRating: 2 * product.rating, // of 10
    mainCategory: { code: kind.code, name: kind.name },
    categories: [department, group, kind].map(({ code, name }) => ({ code, name })),
    thumbnailUrl: base.primaryPromotionThumbnail,
    ...describePrice(product),
    ...describeDelivery(product),
    ...describePromotions(product),
    ...product.record,
  } satisfies Partial<ProductAttributes>;
}

const formats = ['product', 'zoom', 'thumbnail'] as const;

function listZoomable(url: string) {
  return [{ url, format: 'zoom' as const, galleryIndex: 0 }];
}

/**
 * Each view appears once per format under the same gallery index, which ties the sizes of one
 * picture together.
 */
function listImages(product: Product) {
  return views.flatMap((view, galleryIndex) =>
    formats.map(format => ({ url: getPicturePath(product, view), format, galleryIndex })),
  );
}

/**
 * Fields for a missing reference price are left out entirely, since spreading undefined adds
 * nothing. At 399 against a suggested 499 the discount is 20: the label says "-20%", the numeric
 * field holds -20 and the crossed-out one 20. A crossed-out price requires a suggested price.
 * Points are whole euros rounded down, so 49.99 earns 49.
 */
function describePrice({ price, suggestedPrice, priorPrice, isCrossedOut }: Product) {
  return {
    price: toMoney(price),
    isDiscounted: Boolean(suggestedPrice),
    ...(suggestedPrice && {
      originalPrice: toMoney(suggestedPrice),
      originalPriceLabel: 'Prezzo di listino',
      originalPriceDiscountPercentage: formatDiscount(price, suggestedPrice),
      discountPercentuage: -getDiscount(price, suggestedPrice),
    }),
    ...(priorPrice && {
      priorPrice: toMoney(priorPrice),
      priorPriceLabel: 'Prezzo precedente',
      priorPriceDiscountPercentage: formatDiscount(price, priorPrice),
    }),
    ...(isCrossedOut && {
      crossedOutPrice: toMoney(suggestedPrice!),
      crossedOutPriceDiscountPercentage: getDiscount(price, suggestedPrice!),
      includedOmnibus: true,
    }),
    loyaltyPoints: Math.floor(price),
    klarnaEnabled: price >= 35 && price <= 1500,
    paypalEnabled: price >= 30 && price <= 2000,
    applePayEnabled: true,
  };
}

/**
 * A heavy product costs the same to deliver at any price, so it never counts as free shipping.
 * Others pay 4.99 at 48.99 and nothing from 49 on. The variant spreads the delivery days: the
 * earliest is 2 to 4 days away and the latest 5 to 8, so the two can't cross. Variant 7 gives 3
 * and 8.
 */
function describeDelivery(product: Product) {
  const { price, stock, variant } = product;
  const homeDeliveryCost = getHomeDeliveryCost(price, isHeavy(product));
  return {
    stock: { stockLevelStatus: stock, stockLevel: getStockLevel(product) },
    leadTimeMin: addDays(startOfToday(), 2 + (variant % 3)).toISOString(),
    leadTimeMax: addDays(startOfToday(), 5 + (variant % 4)).toISOString(),
    homeDeliveryCost: toMoney(homeDeliveryCost),
    storeDeliveryCost: toMoney(0),
    freeShipping: homeDeliveryCost === 0,
  };
}

function describePromotions(product: Product) {
  // Flyers drop out here because they have no badge. Of the rest, the first in the promotions
  // table becomes the main one, so the order of that table matters. A discounted television above
  // 800 with a variant divisible by 3 shows the zero-rate offer first and the television offer
  // among the others.
  const [main, ...others] = listPromotions(product).filter(({ badge }) => badge);
  return {
    hasPromotion: Boolean(main),
    potentialPromotions: others.map(({ title, text }) => ({ title, description: text })),
    ...(main && {
      promotionName: main.title,
      promotionEndDate: main.ends,
      viewEndPromo: true,
      messageOnPDP: [
        `${main.text} <i class="icon-blue-question"></i>
        <span class="tooltip_templates">L'offerta vale fino a esaurimento delle scorte.</span>`,
      ],
    }),
  };
}
