/*
 * Generates the products of a kind from its table entry, with lots drawn from a seed made of the
 * kind's code and the index. One drawn level steers both price and features, so dearer products
 * tend to have better values. Title, reference prices, stock and rating follow from the same
 * sequence of draws. Apart from pre-order dates, which count from today, a product comes out the
 * same at every start, as long as the order of the draws is kept.
 */
import { addDays, startOfToday } from 'date-fns';
import type { StockStatus } from '../../../src/features/catalogue/models/BaseProduct';
import { type FeatureName, features } from './features.ts';
import type { Department, Group, Kind } from './kinds.ts';
import type { Product, ProductFeature } from './product.ts';
import { createRandom, type Random } from './random.ts';

const modelNames = ['Vela', 'Onda', 'Brio', 'Zenit', 'Alba', 'Corsa', 'Lumen', 'Etna', 'Mira'];
const modelNumbers = ['2', '3', '5', '7', '9', 'Lite', 'Plus', 'Pro', 'Max'];
const discounts = [0.1, 0.15, 0.2, 0.25, 0.3, 0.4, 0.55];

export function makeProducts(department: Department, group: Group, kind: Kind) {
  const models = Object.keys(kind.models ?? {});
  // Known model codes go to the first indices; later ones find none and get a composed code. A
  // count smaller than the number of models would leave some out.
  return Array.from({ length: kind.count ?? 50 }, (_product, index) =>
    makeProduct({ department, group, kind }, index, models[index]),
  );
}

export function makeProduct(
  place: Pick<Product, 'department' | 'group' | 'kind'>,
  index: number,
  knownCode?: string,
): Product {
  const { kind } = place;
  // Every draw moves this generator on, so an added, removed or moved draw changes all that is
  // drawn after it for the product.
  const random = createRandom(`${kind.code} ${index}`);
  // Plain products are more common than good ones.
  const level = random.draw() ** 1.4;
  // A known code decides its brand by its first three letters. Only when no brand fits is one
  // drawn.
  const brand =
    kind.brands.find(name => knownCode?.startsWith(getPrefix(name))) ?? random.pick(kind.brands);
  const color = random.pick(kind.colors);
  const productFeatures = chooseFeatures(kind, level, random, kind.models?.[knownCode ?? '']);
  if (kind.colors.length > 1) productFeatures.push(describe('coloreProdotto', color));
  // Moves between the two prices by ratio, not by difference. From 100 to 1600 at level 0.5: 100 *
  // 16 ** 0.5 = 400, which is rounded to 399. The lower price must be above zero.
  const price = roundPrice(kind.prices[0] * (kind.prices[1] / kind.prices[0]) ** level);
  const stock = random.pick(stockStates);
  // The date lies 20 to 59 days ahead. Kinds without pre-orders skip this draw altogether.
  const preOrderUntil =
    kind.preOrders && random.chance(0.05)
      ? addDays(startOfToday(), 20 + (index % 40)).toISOString()
      : undefined;

  // Properties are evaluated from top to bottom and many of them draw, so their order here is part
  // of the result.
  return {
    ...place,
    code: knownCode ?? getPrefix(brand) + kind.code.slice(1) + String(index).padStart(2, '0'),
    ean: createEan(kind, index),
    title: `${brand} ${chooseModel(kind, random)} ${fillTitle(kind, productFeatures)}`,
    brand,
    color,
    variant: Math.floor(random.draw() * 100),
    features: productFeatures,
    price,
    ...chooseReferencePrices(price, random),
    stock: preOrderUntil ? 'inStock' : stock,
    isNew: Boolean(preOrderUntil) || random.chance(0.1),
    preOrderUntil,
    rating: preOrderUntil ? 0 : chooseRating(random),
    // The shop keeps more of what is wanted more.
    popularity: random.draw() ** (50 / (kind.count ?? 50)) * (stock === 'inStock' ? 1 : 0.4),
    has3dModel: Boolean(knownCode),
  };
}

/**
 * The repeats are weights: 16 of 20 entries make four products in five available.
 */
const stockStates: StockStatus[] = [
  ...new Array(16).fill('inStock'),
  'lowStock',
  'lowStock',
  'outOfStock',
  'noStock',
];

function getPrefix(brand: string) {
  // Bundle codes are taken apart at their hyphens, so these three characters must not contain one.
  return brand.slice(0, 3).toUpperCase();
}

function chooseModel(kind: Kind, random: Random) {
  if (kind.names) return random.pick(kind.names);
  return `${random.pick(modelNames)} ${random.pick(modelNumbers)}`;
}

/** The better the product, the later its values stand in their lists. */
function chooseFeatures(
  kind: Kind,
  level: number,
  random: Random,
  known: Partial<Record<FeatureName, number>> = {},
) {
  // A feature takes two draws even if its value is known or it stands in the title, so the draws
  // for the next ones don't shift.
  return Object.entries(kind.features).flatMap(([key, values]) => {
    const name = key as FeatureName;
    // Strays up to a quarter from the level. At level 0.5 a draw of 0.9 gives 0.7, and of four
    // values the third is taken, as 0.7 * 4 = 2.8. The cap of 0.99 keeps the index inside the
    // list.
    const place = Math.min(0.99, Math.max(0, level + (random.draw() - 0.5) * 0.5));
    const value = known[name] ?? values[Math.floor(place * values.length)]!;
    // Makers forget to tell something now and then, but never what stands in the title.
    const isForgotten = random.chance(0.08) && !kind.title.includes(`{${name}}`);
    return isForgotten ? [] : describe(name, value);
  });
}

function describe(name: FeatureName, choice: number | string): ProductFeature {
  const [label, unit]: [string, string?] = features[name];
  const value = choice.toLocaleString('it');
  return { name, label, value, unit, text: unit ? `${value} ${unit}` : value };
}

function fillTitle({ title, colors }: Kind, productFeatures: ProductFeature[]) {
  const template = colors.length > 1 ? `${title} {coloreProdotto}` : title;
  return template.replace(/\{(\w+)\}/g, (_placeholder, wanted) => {
    // Each placeholder must name a feature of the kind, or this fails. The colour is there because
    // it is added under the same condition as its placeholder.
    const { text } = productFeatures.find(({ name }) => name === wanted)!;
    // These words start a value but stand in mid-title: "Con filo" becomes "con filo".
    return text.replace(/^(A|Con|Senza) /, start => start.toLowerCase());
  });
}

function chooseReferencePrices(price: number, random: Random) {
  const discount = random.pick(discounts);
  // With a price of 399 and a discount of 0.2, 498.75 becomes 499; half the discount gives a prior
  // price of 439.
  const suggestedPrice = roundPrice(price / (1 - discount));
  const priorPrice = roundPrice(price / (1 - discount / 2));
  // Three of seven have no reference price. The crossed-out case must bring a suggested price,
  // because the price record formats it without checking.
  return random.pick([
    { isCrossedOut: false },
    { isCrossedOut: false },
    { isCrossedOut: false },
    { isCrossedOut: false, priorPrice },
    { isCrossedOut: false, suggestedPrice },
    { isCrossedOut: false, suggestedPrice, priorPrice },
    { isCrossedOut: true, suggestedPrice, priorPrice },
  ]);
}

/** Prices end just below a round one: 9,99, 149,00, 1.299,00. */
function roundPrice(price: number) {
  if (price < 100) return Math.round(price) - 0.01;
  return Math.round(price / 10) * 10 - 1;
}

function chooseRating(random: Random) {
  const hasReviews = random.chance(0.8);
  // One in five stays at 0, without reviews. The others lie between 3 and 4.9: a draw of 0.5 gives
  // 4.2.
  return hasReviews ? Math.round((3 + 1.9 * random.draw() ** 0.7) * 10) / 10 : 0;
}

/** Twelve digits that belong to the product alone, and one that proves them. */
function createEan(kind: Kind, index: number) {
  // Reads the code after its "C" in base 36, as it may contain letters. The index must stay below
  // 1000, or it would run into the numbers of the next kind.
  const number = Number.parseInt(kind.code.slice(1), 36) * 1000 + index;
  const digits = `80${String(number).padStart(10, '0')}`;
  const sum = [...digits].reduce(
    (total, digit, place) => total + Number(digit) * (place % 2 ? 3 : 1),
    0,
  );
  // For "C1101" and index 7 the digits are 800047953007 and the weighted sum is 81, so the last
  // digit is 9. The outer remainder turns a 10 into 0.
  return digits + ((10 - (sum % 10)) % 10);
}
