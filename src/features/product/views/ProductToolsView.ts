import { ButtonShareView, ButtonWishlistView, NvtCompareButtonView } from '#buttons';
import { type ProductSectionOptions, ProductSectionView } from './ProductSectionView';
import './ProductToolsView.css';

/** Saves, compares and shares the product. On a phone the small bar of the page does. */
export class ProductToolsView extends ProductSectionView {
  private buttons;

  constructor(options: ProductSectionOptions) {
    super(options);
    const { model } = this;
    this.buttons = [
      new ButtonWishlistView({ model }),
      new NvtCompareButtonView({ model }),
      new ButtonShareView({ ...model.toShare(), label: '' }),
    ];
    for (const button of this.buttons) this.addSubView(button.cid, button.render());
  }

  addClass() {
    return 'product-tools';
  }

  onRender() {
    this.renderTemplate(this.buttons.map(({ el }) => el));
  }
}
