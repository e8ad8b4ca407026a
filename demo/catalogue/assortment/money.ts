import type { Money } from '../../../src/features/catalogue/models/BaseProduct';

const amount = new Intl.NumberFormat('it-IT', {
  minimumFractionDigits: 2,
  maximumFractionDigits: 2,
  useGrouping: 'always',
});

/** Such as "€ 1.299,00". */
export function formatMoney(value: number) {
  return `€ ${amount.format(value)}`;
}

/** An amount as the commerce server writes it. */
export function toMoney(value: number): Money {
  return { currencyIso: 'EUR', formattedValue: formatMoney(value), priceType: 'BUY', value };
}

/** Such as "-25%". */
export function formatDiscount(price: number, referencePrice: number) {
  return `-${getDiscount(price, referencePrice)}%`;
}

/** In whole percent. */
export function getDiscount(price: number, referencePrice: number) {
  return Math.round((1 - price / referencePrice) * 100);
}
