/*
 * Draws one bundle as a slide: its products as buttons, the price of them together and a button
 * that puts the whole bundle in the cart. The template only calls back; the view opens the
 * product's page, or loads the cart and adds the bundle by its code. Both the outcome and a
 * failure of the adding travel to changeCart as one promise.
 */
import { html } from 'lit-html';
import { repeat } from 'lit-html/directives/repeat.js';
import { __, AppView, type BaseViewOptions, money } from '#framework';
import { loadCode } from '#shell';
import { changeCart } from '../../cart/models/changeCart';
import { openCart } from '../../cart/models/loadCart';
import { openProductPage } from '../../catalogue';
import type { BannerProduct } from '../../catalogue/models/BannerProducts';
import type { Bundle } from '../../catalogue/models/Bundles';
import './BundleView.css';

interface BundleViewOptions extends BaseViewOptions<Bundle> {
  /** The product whose page shows the bundle. */
  openProductCode: string;
}

interface BundleSlide {
  bundle: Bundle;
  /** The product on whose page the slide stands. */
  openProductCode: string;
  onOpen(product: BannerProduct): void;
  onAddToCart(): void;
}

/**
 * The product whose page is already open gets a disabled button, as a tap would lead nowhere new.
 */
const bundleSlide = ({ bundle, openProductCode, onOpen, onAddToCart }: BundleSlide) => html`
  <ul>
    ${repeat(
      bundle.products.models,
      product => product.id,
      product => html`
        <li>
          <button ?disabled=${product.id === openProductCode} @click=${() => onOpen(product)}>
            <img src=${product.getProductImage()} alt="" loading="lazy"> ${product.get('title')}
          </button>
        </li>`,
    )}
  </ul>
  <p class="price">
    <b>${money(bundle.price.get('value')!)}</b> <small>${__('Iva Inclusa')}</small>
  </p>
  <button class="add-to-cart" aria-label=${__('Aggiungi al carrello')} @click=${onAddToCart}>
    <i class="icon-cart"></i>
  </button>`;

/** Products that cost less together. */
export class BundleView extends AppView<Bundle> {
  declare model: Bundle;
  declare options: BundleViewOptions;

  constructor(options: BundleViewOptions) {
    super(options);
    // A second quick tap must not add the bundle twice.
    this.debounce('onAddToCartClick');
  }

  addClass() {
    return 'bundle-slide';
  }

  onRender() {
    const slide = bundleSlide({
      bundle: this.model,
      openProductCode: this.options.openProductCode,
      onOpen: product => this.openProduct(product),
      onAddToCart: () => this.onAddToCartClick(),
    });
    this.renderTemplate(slide);
  }

  async onAddToCartClick() {
    const cart = await loadCode(openCart);
    // Without a cart nothing is added, and no notice is given here.
    if (!cart) return;
    const adding = cart.addBundledProducts(this.model.get('code'));
    // Not awaited: changeCart gets the promise itself. An answer of null or undefined becomes the
    // standard notice, while a message from the server goes on unchanged.
    changeCart(adding.then(answer => answer ?? __('Prodotti aggiunti nel carrello')));
  }

  private openProduct(product: BannerProduct) {
    openProductPage(product, { state: this.state, analyticsList: 'bundle' });
  }
}
