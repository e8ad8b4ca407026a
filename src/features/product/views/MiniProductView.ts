import { html, nothing } from 'lit-html';
import { ButtonPayPalView } from '#buttons';
import { type BaseView, context, ImageView, money } from '#framework';
import { AccessibilityAriaLabelsValuesEnum } from '#shell';
import { type ButtonName, ProductPurchaseView } from './ProductPurchaseView';
import { type ProductSectionOptions, ProductSectionView } from './ProductSectionView';
import { ProductToolsView } from './ProductToolsView';
import './MiniProductView.css';

/** The ways to buy side by side, the plainest first. Only the page itself offers the wallet. */
class MiniPurchaseView extends ProductPurchaseView {
  protected listButtons() {
    return super
      .listButtons()
      .filter(name => name !== 'buttonApplePay')
      .reverse();
  }

  protected createButton(name: ButtonName) {
    if (name !== 'buttonPayPal') return super.createButton(name);
    const customClass = 'mini-product-button';
    return new ButtonPayPalView({ model: this.model, textOnly: true, customClass });
  }
}

/** All that is needed to buy, save, compare or share the product, in a small bar. */
export class MiniProductView extends ProductSectionView {
  /** Of the page below, in pixels. */
  coveredHeight = 0;
  private picture = new ImageView({
    src: this.model.getProductImage(),
    alt: AccessibilityAriaLabelsValuesEnum.MINI_PRODUCT_VIEW,
  });
  private tools: ProductToolsView;
  private purchase: MiniPurchaseView;
  private observer?: IntersectionObserver;

  constructor(options: ProductSectionOptions) {
    super(options);
    const { model } = this;
    this.tools = new ProductToolsView({ model });
    this.purchase = new MiniPurchaseView({ model });
    this.addSubView('image', this.picture.render());
    this.addSubView('tools', this.tools.render());
    this.addSubView('purchase', this.purchase.render());
  }

  addClass() {
    return 'mini-product-view';
  }

  onRender() {
    const { model, picture, tools, purchase } = this;
    picture.setSource(model.getProductImage());
    const bar = html`
      ${picture.el}
      <b class="price">${model.hasPrice() ? money(model.price.getSellingPrice()) : nothing}</b>
      ${tools.el} ${purchase.el}`;
    this.renderTemplate(bar);
  }

  onDestroy() {
    super.onDestroy();
    this.observer?.disconnect();
  }

  /** Shows itself while another view is out of sight, above what a column shows. */
  standInFor({ el }: BaseView, column: HTMLElement) {
    const follow = (entries: IntersectionObserverEntry[]) => {
      const { boundingClientRect, isIntersecting } = entries.at(-1)!;
      if (boundingClientRect.height === 0) return; // another tab is on show
      if (isIntersecting) this.hide();
      else this.show();
    };
    // What lies below the column counts as in sight.
    const rootMargin = '0px 0px 100000px';
    this.observer = new IntersectionObserver(follow, { root: column, rootMargin });
    this.observer.observe(el);
  }

  show() {
    this.toggle(true);
  }

  hide() {
    this.toggle(false);
  }

  private toggle(isShown: boolean) {
    this.el.classList.toggle('show', isShown);
    this.coveredHeight = isShown ? this.el.offsetHeight : 0;
    context.compareBar?.render(); // which stands above it
  }
}
