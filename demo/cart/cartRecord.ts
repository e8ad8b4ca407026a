/*
 * Turns a cart into the record that the app receives, without changing the cart here. The sums are
 * worked out once and then feed the coupon values, the delivery costs and the totals. Lines,
 * promotions and delivery are described by helpers, whose results are merged into one flat object.
 * Entries are referred to by their place in listEntries, here as in the records of the lines, so
 * both must be built from the same state of the cart.
 */
import type { PromotionResult } from '../../src/features/cart/models/CartDiscounts';
import type { CartRecord } from '../../src/features/cart/models/CartRecord';
import { boxPicture } from './boxPicture.ts';
import type { Cart, Entry } from './carts.ts';
import { addUp, writeCents } from './cents.ts';
import { hasInstallation, listEntries, listPieces } from './contents.ts';
import type { Coupon } from './coupons.ts';
import { describeChosenMode, getHomeDeliveryPrice, hasOnlyHomeDelivery } from './deliveryModes.ts';
import { createLineRecord } from './lineRecord.ts';
import { listPromotions, type Promotion } from './promotions.ts';
import { describeSums, getCouponValues, getSums } from './sums.ts';

/** A cart as the commerce server tells it. */
export function createCartRecord(cart: Cart): CartRecord {
  const { code, guid, lines, coupons, store } = cart;
  // One item for each line or chosen companion, with its quantity, while services are left out. A
  // line of 2 with one service and one companion gives 3 units, 2 product entries and 3 items in
  // total.
  const pieces = listPieces(cart);
  const sums = getSums(cart);
  // Coupons count on what promotions leave of the products' price. The map is keyed by the coupon
  // objects themselves, so it has to be asked with the same objects that lie in the cart.
  const values = getCouponValues(coupons, sums.products - sums.promotions);
  const describe = (coupon: Coupon) => describeCoupon(coupon, values.get(coupon)!);
  const given = coupons.filter(({ isPresent }) => isPresent);
  // Whatever isn't a present counts as typed. The app gets the first of these as its voucher, and
  // the whole list as applied ones.
  const typed = coupons.filter(coupon => !given.includes(coupon));
  return {
    code,
    guid,
    entries: lines.map(line => createLineRecord(cart, line)),
    totalUnitCount: addUp(pieces, ({ quantity }) => quantity),
    productEntryNumber: pieces.length,
    totalItems: listEntries(cart).length,
    deliveryMode: describeChosenMode(cart),
    deliveryStore: store ?? null,
    cartContainsOnlyHomeDeliveryProducts: hasOnlyHomeDelivery(cart),
    isStoreServiceCart: false,
    containsFGASProduct: hasInstallation(cart),
    digitalReceipt: false,
    enableEReceipt: true,
    purchaseConditionsText:
      'Ho letto e accetto le <u class="js-info">condizioni generali di vendita</u> di Zelvaro.',
    fgasTooltipText:
      'Chi compra un climatizzatore deve indicare il proprio codice fiscale: lo comunichiamo alla banca dati dei gas fluorurati.',
    voucher: typed[0] ? { code: typed[0].code } : null,
    appliedVouchers: typed.map(describe),
    responsysVouchers: given.map(describe),
    orderDiscountsMessage: null,
    crossedOutPriceMessage: pieces.some(({ product }) => product.isCrossedOut)
      ? '* Prezzo consigliato dal produttore'
      : '',
    ...describePromotions(cart),
    ...describeSums(sums),
    ...describeHomeDelivery(cart, sums.delivery),
  };
}

/** What the standard delivery costs, also when another way was chosen. */
function describeHomeDelivery(cart: Cart, delivery: number) {
  const price = getHomeDeliveryPrice(cart);
  // Only what exceeds the standard price counts as a service: 1490 cents against 990 leave 500. A
  // delivery of 0 would give a negative amount, which the maximum turns into 0.
  return {
    deliveryProductCost: writeCents(price),
    deliveryServicesCost: writeCents(Math.max(0, delivery - price)),
    homeDeliveryCost: writeCents(price),
    pickUpPointDeliveryCost: writeCents(0),
  };
}

function describeCoupon({ code, text, name, discount }: Coupon, value: number) {
  // The percentage appears only while the coupon takes something off: 10 percent worth 500 cents
  // reads "10%", but worth 0 it stays blank, as do coupons of a fixed amount.
  return {
    code,
    voucherCode: text,
    name,
    valueFormatted: value > 0 && 'percent' in discount ? `${discount.percent}%` : '',
    appliedValue: writeCents(value),
  };
}

function describePromotions(cart: Cart) {
  const entries = listEntries(cart);
  const promotions = listPromotions(cart);
  // A promotion may lack isForOrder, which has to count as false: compared as undefined, it would
  // be in none of the four lists.
  const list = (isForOrder: boolean, isApplied: boolean) =>
    promotions
      .filter(other => Boolean(other.isForOrder) === isForOrder && other.isApplied === isApplied)
      .map(promotion => describePromotion(promotion, entries));
  return {
    appliedOrderPromotions: list(true, true),
    potentialOrderPromotions: list(true, false),
    appliedProductPromotions: list(false, true),
    potentialProductPromotions: list(false, false),
  };
}

function describePromotion(
  { code, title, message, isBundle, entries }: Promotion,
  all: Entry[],
): PromotionResult {
  // The numbers are found by identity, so a promotion must hold the cart's own entry objects. A
  // copy would get -1.
  return {
    description: message,
    consumedEntries: entries.map(entry => ({ orderEntryNumber: all.indexOf(entry) })),
    promotion: {
      code,
      title,
      promotionType: isBundle ? 'Pacchetto promozionale' : 'Promozione',
      boxImageUrl: isBundle ? boxPicture : undefined,
    },
  };
}
