import { html, type TemplateResult } from 'lit-html';
import { __, PageView, type PageViewOptions } from '#framework';
import { createPageBar } from '#shell';
import type { Product } from '../../catalogue/models/Product';
import { MiniProductView } from './MiniProductView';
import './ProductDetailPage.css';

export interface ProductDetailPageOptions extends PageViewOptions<Product> {
  model: Product;
  /** "modal" in the panel of a tablet. */
  layout?: string;
  /** The class and the colour of the product's category. */
  classNameByCategory: string;
  primaryColor: string;
}

/** A page about one side of a product. It fills when the product is loaded. */
export abstract class ProductDetailPage extends PageView<Product> {
  declare options: ProductDetailPageOptions;
  declare model: Product;

  protected barColor = this.options.primaryColor;
  private miniProduct?: MiniProductView;

  constructor(options: ProductDetailPageOptions, title: string) {
    super(options);
    const { model, layout, classNameByCategory } = options;
    const bar = createPageBar(this, {
      layout,
      addClass: `product-detail-page-navigation-bar category-bar ${classNameByCategory}`,
      center: title,
    });
    this.addSubView('navigationBar', bar);
    if (layout !== 'modal' && this.hasMiniProduct()) {
      this.miniProduct = new MiniProductView({ model });
      this.addSubView('miniProductView', this.miniProduct.render());
    }
    this.listenTo(model, 'change', this.render);
  }

  protected kitClass() {
    return 'ui-page product-detail-page';
  }

  get listName() {
    return 'product';
  }

  onRender() {
    const content = this.getContent() ?? html`<p class="empty">${__(emptyText)}</p>`;
    this.renderTemplate(
      html`${this.miniProduct?.el} <div class="content overflow-scroll">${content}</div>`,
    );
  }

  /** Whether the small bar to buy the product stands above the content. */
  protected hasMiniProduct() {
    return true;
  }

  /** Nothing when the product says nothing about this side. */
  protected abstract getContent(): TemplateResult | undefined;
}

const emptyText = 'Per questo prodotto non ci sono ancora informazioni.';
