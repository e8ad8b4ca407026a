/*
 * Asks for products related to this one as soon as it is built, and stays hidden until an answer
 * brings some. The answer's sync event leads to loading the code of the strip, which is then added
 * once and bound to the same collection.
 */
import { html } from 'lit-html';
import { __ } from '#framework';
import { loadRecommendations } from '../../catalogue';
import { PrudSysProductToProducts } from '../../catalogue/models/PrudSysProductToProducts';
import { type ProductSectionOptions, ProductSectionView } from './ProductSectionView';
import './ProductRecommendationsView.css';

/** What else the shopper may like. The section is there once something was found. */
export class ProductRecommendationsView extends ProductSectionView {
  private products?: PrudSysProductToProducts;

  constructor(options: ProductSectionOptions) {
    super(options);
    this.el.hidden = true;
    const prudsysProductCode = this.model.get('code');
    const categoryProdCode = this.model.getCategoryId();
    // Without a category no request is made, and the section stays hidden for good.
    if (!categoryProdCode) return;
    this.products = new PrudSysProductToProducts([], { prudsysProductCode, categoryProdCode });
    // Listening starts before the fetch, so the answer can't be missed.
    this.listenTo(this.products, 'sync', this.showProducts);
    this.products.fetch();
  }

  addClass() {
    return 'product-recommendations';
  }

  private async showProducts() {
    const collection = this.products!;
    const code = await loadRecommendations().catch(() => {}); // the page does without them
    // The view may have been destroyed while the code was loading, and must not gain a subview
    // then.
    if (!code || this.destroyed) return;
    // Set again on each sync, so a later empty list hides the section once more.
    this.el.hidden = collection.length === 0;
    if (this.views.has('strip')) return; // it follows the list by itself
    const strip = new code.PrudSysProductToProductsView({ collection, state: this.state });
    this.addSubView('strip', strip);
    this.renderTemplate(html`<h2>${__('Scelti')} <b>${__('per te')}</b></h2> ${strip.render().el}`);
  }
}
