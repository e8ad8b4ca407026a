/*
 * Turns a product's reference prices into paragraphs of price and discount, using
 * `writeReferencePrices` for the wording.
 */
import { html } from 'lit-html';
import type { Product } from '../../catalogue/models/Product';
import { writeReferencePrices } from '../../catalogue/models/referencePrices';

/** What a price is compared with, where the server says what that is. */
export function referencePrices({ attributes }: Product) {
  const texts = writeReferencePrices(attributes);
  // A line needs both its label and its price: if either is missing or zero, no array results and
  // the filter drops it.
  const { priorPriceLabel, priorPrice, originalPriceLabel, originalPrice } = attributes;
  return [
    priorPriceLabel && priorPrice && [texts.priorPrice, texts.priorPriceDiscountPercentageProvider],
    originalPriceLabel &&
      originalPrice && [texts.suggestedPrice, texts.suggestedDiscountPercentage],
  ]
    .filter(line => Array.isArray(line))
    .map(([price, discount]) => html`<p class="reference-price">${price} <b>${discount}</b></p>`);
}
