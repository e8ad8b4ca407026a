/*
 * Turns the price of a product and its reference prices into a template, with a message in place
 * of the price if there is none.
 */
import { html } from 'lit-html';
import { __ } from '#framework';
import type { BaseProduct } from '../models/BaseProduct';
import { readReferencePrices } from '../models/referencePrices';
import './priceLines.css';

/** What a product costs, and what that is compared with, one below the other. */
export const priceLines = (product: BaseProduct) => {
  const { attributes, price } = product;
  const [whole, decimals] = price.splitSellingPrice();
  // With the currency "€" and a price split into "499" and "90", the amount is "€ 499" and the
  // small text ",90". Without a price the amount is empty and the message stands in the small
  // text.
  const [amount, rest] = product.hasPrice()
    ? [`${price.get('currency')} ${whole}`, `,${decimals}`]
    : ['', __('Prezzo non disponibile')];
  // The two paragraphs for these stay in the page in any case; lit-html writes nothing for a value
  // that is undefined.
  const references = readReferencePrices(attributes as object);
  return html`
    <p class="chip" ?hidden=${!attributes.chipLabel}>
      ${attributes.chipLabel} <i class="icon-heart"></i>
    </p>
    <p class="price">${amount}<small>${rest}</small></p>
    <p class="reference-price">
      ${references.priorPrice} <b>${references.priorPriceDiscountPercentageProvider}</b>
    </p>
    <p class="reference-price">
      ${references.suggestedPrice} <b>${references.suggestedDiscountPercentage}</b>
    </p>`;
};
