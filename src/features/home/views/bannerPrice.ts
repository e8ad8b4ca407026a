/*
 * Writes the price paragraph of a product; without a price, the text of writePrice stands there
 * alone, with no tax note.
 */
import { html, nothing } from 'lit-html';
import { __, money } from '#framework';
import type { BaseProduct } from '../../catalogue/models/BaseProduct';
import './bannerPrice.css';

/** What a product costs and, while it is reduced, what it did before. */
export const bannerPrice = (product: BaseProduct) => {
  if (!product.hasPrice()) return html`<p class="banner-price">${product.writePrice()}</p>`;
  // A reduced product with 20 and 50 here shows "-20%" and a struck-out 50 before its price.
  const { isDiscounted, discountedPercentage, originalValue = 0 } = product.price.attributes;
  return html`
    <p class="banner-price">
      ${
        isDiscounted
          ? html`<b class="discount">-${discountedPercentage}%</b> <s>${money(originalValue)}</s>`
          : nothing
      }
      <strong>${product.writePrice()}</strong>
      <small>${__('IVA inclusa')}</small>
    </p>`;
};
