/*
 * Draws a bundle as a slide with its products, its total price and a button that puts the whole
 * bundle in the cart. A tap on a product opens that product's page, except for the one whose page
 * is already open. The cart's code is loaded on the first need, and the outcome of adding is
 * passed on as a notification.
 */
import { html } from 'lit-html';
import { repeat } from 'lit-html/directives/repeat.js';
import { openCart } from '../../cart/controllers/loadCart';
import { openProductPage } from '../../catalogue';
import type { BannerProduct } from '../../catalogue/models/BannerProducts';
import type { Bundle } from '../../catalogue/models/Bundles';
import { __, AppView, type BaseViewOptions, money, pubsub } from '../../framework';
import { loadCode, whileBusy } from '../../shell';
import type { ServerAnswer } from '../../shell/views/notifications/messages';
import './BundleView.css';

interface BundleViewOptions extends BaseViewOptions<Bundle> {
  /** The product whose page shows the bundle. */
  openProductCode: string;
}

/**
 * Products are keyed by id, so a redraw moves the existing list items instead of filling them with
 * another product's data.
 */
const bundleSlide = (view: BundleView) => html`
  <ul>
    ${repeat(
      view.model.products.models,
      product => product.id,
      product => html`
        <li>
          <button
            ?disabled=${product.id === view.options.openProductCode}
            @click=${() => view.openProduct(product)}
          >
            <img src=${product.getProductImage()} alt="" loading="lazy"> ${product.get('title')}
          </button>
        </li>`,
    )}
  </ul>
  <p class="price">
    <b>${money(view.model.price.get('value')!)}</b> <small>${__('Iva Inclusa')}</small>
  </p>
  <button
    class="add-to-cart"
    aria-label=${__('Aggiungi al carrello')}
    @click=${() => view.onAddToCartClick()}
  >
    <i class="icon-cart"></i>
  </button>`;

/** Products that cost less together. */
export class BundleView extends AppView<Bundle> {
  declare model: Bundle;
  declare options: BundleViewOptions;

  constructor(options: BundleViewOptions) {
    super(options);
    // Limits quick repeated taps, which could otherwise add the same bundle more than once.
    this.debounce('onAddToCartClick');
  }

  addClass() {
    return 'bundle-slide';
  }

  onRender() {
    this.renderTemplate(bundleSlide(this));
  }

  openProduct(product: BannerProduct) {
    openProductPage(product, { state: this.state, analyticsList: 'bundle' });
  }

  async onAddToCartClick() {
    const cart = await loadCode(openCart);
    // Without a cart there is nothing to add to, so the tap ends here without a notification.
    if (!cart) return;
    const adding = cart.addBundledProducts(this.model.get('code'));
    // The answer is wrapped in an object because it may itself be empty. A missing wrapper then
    // means that nothing was completed, while a wrapper around an empty answer means success.
    const done = await whileBusy(adding.then(answer => ({ answer })));
    if (!done) return;
    // A message from the server takes precedence; the standard text appears only when the answer
    // is null or undefined.
    const message = (done.answer as ServerAnswer) ?? __('Prodotti aggiunti nel carrello');
    pubsub.trigger('notify', message);
  }
}
