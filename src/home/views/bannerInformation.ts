/*
 * Builds the template with title, price, stars and cart button for one product. The two views in
 * it become sub-views of the banner passed in, which also takes on the colour of the product's
 * parent category, if there is one.
 */
import { html, nothing } from 'lit-html';
import { ButtonCartView } from '../../buttons';
import type { Product } from '../../catalogue/models/Product';
import { __, type BaseView } from '../../framework';
import { AppRateView, getParentCategoryId } from '../../shell';
import { bannerPrice } from './bannerPrice';
import './bannerInformation.css';

/** What a banner tells of its one product, which goes into the cart from there. */
export function createInformation(banner: BaseView, product: Product, onOpen: () => void) {
  // The default covers only an undefined rate.
  const { title, rate = 0, numberOfReviews } = product.attributes;
  const category = getParentCategoryId(product.getCategoryId());
  if (category) banner.setCategoryColor(category);

  const stars = new AppRateView({ rate });
  const cart = new ButtonCartView({
    type: 'big',
    model: product,
    label: __('Acquista'),
    analyticsScreenName: 'home',
  });
  banner.addSubView('rate', stars);
  banner.addSubView('buttonCart', cart);
  // The title opens the product through `onOpen`, while the cart button works by its own view.
  // With 12 reviews "(12)" follows the stars; with 0 or none, nothing does.
  return html`
    <div class="banner-information">
      <button class="open" @click=${onOpen}>${title}</button>
      ${bannerPrice(product.price)}
      <p class="rating">${stars.render().el} ${numberOfReviews ? `(${numberOfReviews})` : nothing}</p>
      ${cart.render().el}
    </div>`;
}
