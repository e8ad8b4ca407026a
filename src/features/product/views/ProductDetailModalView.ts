import { SidePanelModalView, type SidePanelModalViewOptions } from '#shell';
import type { DetailKey, EnableKey } from './details';
import { ProductDetailAccessoryMenuView } from './ProductDetailAccessoryMenuView';
import './ProductDetailModalView.css';

type CreatePage = SidePanelModalViewOptions['createPage'];

interface ProductDetailModalViewOptions extends SidePanelModalViewOptions {
  /** Which page it begins with. */
  detail: DetailKey;
  /** The pages that the menu leads to: all, unless given. */
  enableButtons?: EnableKey[];
}

/**
 * The pages about a product on a tablet, with a menu beside them. Triggers "change:detail" with the key
 * of the page that the shopper chooses there.
 */
export class ProductDetailModalView extends SidePanelModalView {
  private menu: ProductDetailAccessoryMenuView;

  constructor(options: ProductDetailModalViewOptions) {
    super(options);
    const { state } = this;
    const { detail: activeButton, enableButtons } = options;
    this.menu = new ProductDetailAccessoryMenuView({ state, activeButton, enableButtons });
    this.addSubView('productDetailAccessoryMenu', this.menu);
    this.listenTo(this.menu, 'change:detail', key => this.trigger('change:detail', key));
  }

  addClass() {
    return 'product-detail-modal';
  }

  onRender(rendered: boolean) {
    super.onRender(rendered);
    if (!rendered) this.el.append(this.menu.render().el);
  }

  /** Shows another page in place of all that is open. */
  setDetailPage(detail: DetailKey, createPage: CreatePage) {
    this.state.get('viewstack')!.clearStack();
    this.showPage(createPage);
    this.menu.setActiveButton(detail);
  }
}
