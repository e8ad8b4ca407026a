/*
 * Builds the part of a banner that describes its one product, from the title down to the cart
 * button. The stars and the button become sub-views of the banner, while the texts are returned as
 * a template that the caller has to put into its own drawing.
 */
import { html, nothing } from 'lit-html';
import { ButtonCartView } from '#buttons';
import { __, type BaseView } from '#framework';
import { AppRateView, getParentCategoryId } from '#shell';
import type { Product } from '../../catalogue/models/Product';
import { bannerPrice } from './bannerPrice';
import './bannerInformation.css';

interface Information {
  product: Product;
  stars: HTMLElement;
  cartButton: HTMLElement;
  onOpen(): void;
}

const information = ({ product, stars, cartButton, onOpen }: Information) => {
  // A count of 0 or a missing one prints no brackets; 12 prints "(12)".
  const { title, numberOfReviews } = product.attributes;
  return html`
    <div class="banner-information">
      <button class="open" @click=${onOpen}>${title}</button>
      ${bannerPrice(product)}
      <p class="rating">${stars} ${numberOfReviews ? `(${numberOfReviews})` : nothing}</p>
      ${cartButton}
    </div>`;
};

/** What a banner tells of its one product, which goes into the cart from there. */
export function createInformation(banner: BaseView, product: Product, onOpen: () => void) {
  const category = getParentCategoryId(product.getCategoryId());
  // Without a parent category the banner keeps the colour it has.
  if (category) banner.setCategoryColor(category);

  const stars = new AppRateView({ rate: product.get('rate') ?? 0 });
  const cart = new ButtonCartView({
    type: 'big',
    model: product,
    label: __('Acquista'),
    analyticsScreenName: 'home',
  });
  // The names are fixed, so a banner has room for one such product.
  banner.addSubView('rate', stars);
  banner.addSubView('buttonCart', cart);
  const parts = { stars: stars.render().el, cartButton: cart.render().el };
  return information({ product, ...parts, onOpen });
}
