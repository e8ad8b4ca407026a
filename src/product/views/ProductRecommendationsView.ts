/*
 * Looks up other products by the code and category of the shown one and stays hidden until a sync
 * brings at least one. The constructor builds collection and strip and then starts the request;
 * the first render puts the heading and the strip's element in place.
 */
import { html, render } from 'lit-html';
import { PrudSysProductToProductsView } from '../../catalogue';
import { PrudSysProductToProducts } from '../../catalogue/models/PrudSysProductToProducts';
import { __ } from '../../framework';
import { type ProductSectionOptions, ProductSectionView } from './ProductSectionView';
import './ProductRecommendationsView.css';

/** What else the shopper may like. The section is there once something was found. */
export class ProductRecommendationsView extends ProductSectionView {
  constructor(options: ProductSectionOptions) {
    super(options);
    this.el.hidden = true;
    const { model, state } = this;
    const prudsysProductCode = model.get('code');
    const categoryProdCode = model.getCategoryId();
    // Without a category there is no request and no strip, so the section stays hidden.
    if (!categoryProdCode) return;
    const products = new PrudSysProductToProducts([], { prudsysProductCode, categoryProdCode });
    const strip = new PrudSysProductToProductsView({ collection: products, state });
    this.addSubView('strip', strip);
    this.listenTo(products, 'sync', () => {
      this.el.hidden = products.length === 0;
    });
    products.fetch();
  }

  addClass() {
    return 'product-recommendations';
  }

  onRender(rendered: boolean) {
    // The strip's element is placed once; the sync handler changes only the visibility afterwards.
    if (rendered) return;
    const strip = this.getSubView<PrudSysProductToProductsView>('strip');
    render(html`<h2>${__('Scelti')} <b>${__('per te')}</b></h2> ${strip?.render().el}`, this.el);
  }
}
