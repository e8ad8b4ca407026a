import { html, nothing } from 'lit-html';
import type { BaseProduct } from '../../catalogue/models/BaseProduct';
import { bannerPrice } from './bannerPrice';
import './productSlide.css';

export interface ProductSlide {
  product: BaseProduct;
  picture: HTMLElement;
  stars?: HTMLElement;
  onOpen(): void;
}

/** One of several products of a banner. It fits its place, whether that is wide or high. */
export const productSlide = ({ product, picture, stars, onOpen }: ProductSlide) => html`
  <div class="product-slide">
    ${picture}
    <div class="texts">
      <button class="title" @click=${onOpen}>${product.get('title')}</button>
      ${stars ?? nothing}
      ${bannerPrice(product)}
    </div>
  </div>`;
