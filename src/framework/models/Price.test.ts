/*
 * Checks how a raw record becomes the attributes of a price, and which amount counts as the
 * selling price. The two tables call `parse` on a fresh `Price`; it returns plain attributes and
 * leaves the model as it was, so no case depends on another. The last test skips `parse` and sets
 * the amounts itself.
 */
import { expect, test } from 'vitest';
import { Price, type PriceSource } from './Price';

const euro = (value: number) => ({ currencyIso: 'EUR', value });

// Each row holds a title, the source that picks the reader, the record and the attributes to look
// for. A key that a reader leaves out keeps its default, but one it returns as undefined replaces
// it: a product without a price loses "EUR" that way. The percentage "-25.7" is cut to -25, then
// loses its sign.
test.each<[string, PriceSource, object, object]>([
  [
    'a product at its full price',
    'product',
    { isDiscounted: false, price: euro(1234.5), originalPrice: euro(2000) },
    {
      currency: '€',
      originalValue: 1234.5,
      originalValueInt: '1.234',
      originalValueDecimal: '50',
      discountedValue: 0,
      discountedValueInt: '0',
      discountedValueDecimal: '00',
      discountedPercentage: 0,
    },
  ],
  [
    'a reduced product',
    'product',
    {
      isDiscounted: true,
      price: euro(149.99),
      originalPrice: euro(199.99),
      discountPercentuage: '-25.7',
    },
    {
      isDiscounted: true,
      originalValue: 199.99,
      discountedValue: 149.99,
      discountedPercentage: 25,
    },
  ],
  [
    'a reduced product whose original price is missing',
    'product',
    { isDiscounted: true, price: euro(149.99), discountPercentuage: -25 },
    { isDiscounted: false, originalValue: 149.99, discountedValue: 0 },
  ],
  [
    'a product without a price',
    'product',
    {},
    { currencyIso: undefined, originalValue: 0, originalValueInt: '0', originalValueDecimal: '00' },
  ],
  ['a missing record', 'bundle', null as never, { originalValue: 0, currency: '€' }],
  ['an unknown kind of record', 'x' as never, { price: euro(9) }, { originalValue: 0 }],
  [
    'a search hit with a lower price that is not to be crossed out',
    'algolia',
    { currency: '€', originalPrice: 1099, discountedPrice: 699, discountPercentage: 36 },
    { isDiscounted: false, originalValue: 1099, discountedValue: 699, discountedPercentage: 36 },
  ],
  [
    'a reduced search hit',
    'algolia',
    { originalPrice: 1099, discountedPrice: 699, crossedOutPriceDiscountPercentage: 36 },
    { isDiscounted: true },
  ],
  [
    'a service of a cart line',
    'cartEntryService',
    { priceValue: euro(29.9), totalPrice: euro(59.8) },
    { originalValue: 29.9 },
  ],
  [
    'all services of a cart line',
    'cartEntryServiceTotal',
    { priceValue: euro(29.9), totalPrice: euro(59.8) },
    { originalValue: 59.8 },
  ],
  ['a delivery mode', 'deliveryMethod', { price: euro(6.99) }, { originalValue: 6.99 }],
  [
    'an order',
    'order',
    { order: { subTotal: euro(100), totalPrice: euro(106.99) } },
    { isDiscounted: false, originalValue: 100, discountedValue: 106.99 },
  ],
  [
    'a bundle',
    'bundle',
    { price: { value: 349, formattedValue: '€ 349,00' } },
    { value: 349, formattedValue: '€ 349,00', originalValueInt: '0' },
  ],
])('reads %s', (_case, source, record, expected) => {
  // Only the attributes a row names are compared; the others may hold anything.
  expect(new Price().parse(record, { source })).toMatchObject(expected);
});

// Amounts are rounded to whole cents before they are split, so 999.999 carries over into "1.000"
// and "00". 2.675 becomes 268 cents, where `toFixed(2)` alone would give "2.67".
test.each([
  [0.5, '0', '50'],
  [0.005, '0', '01'],
  [1.005, '1', '00'], // Stored just below the half cent.
  [2.675, '2', '68'],
  [999.999, '1.000', '00'],
  [1_000_000, '1.000.000', '00'],
  ['1234.5 €', '1.234', '50'],
])('writes %s as %s and %s', (originalPrice, whole, decimals) => {
  // This source passes its bare `originalPrice` on, so the text "1234.5 €" reaches the conversion
  // to a number unchanged.
  const price = new Price().parse({ originalPrice }, { source: 'algolia' });
  expect([price.originalValueInt, price.originalValueDecimal]).toEqual([whole, decimals]);
});

test('the customer pays the reduced amount when there is one', () => {
  const price = new Price().set({ originalValue: 100, discountedValue: 80 });
  expect(price.getSellingPrice()).toBe(80);
  // 0 means no reduction, so the original amount counts again.
  expect(price.set({ discountedValue: 0 }).getSellingPrice()).toBe(100);
});
