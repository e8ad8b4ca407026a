import { html, nothing } from 'lit-html';
import { __, money, type Price } from '#framework';
import './bannerPrice.css';

/** What a product costs and, while it is reduced, what it did before. */
export const bannerPrice = (price: Price) => {
  const { isDiscounted, discountedPercentage, originalValue = 0 } = price.attributes;
  return html`
    <p class="banner-price">
      ${
        isDiscounted
          ? html`<b class="discount">-${discountedPercentage}%</b> <s>${money(originalValue)}</s>`
          : nothing
      }
      <strong>${money(price.getSellingPrice())}</strong>
      <small>${__('IVA inclusa')}</small>
    </p>`;
};
