/*
 * Builds the buttons for one product in the constructor and puts their elements side by side on
 * render, in the order of the array. The compare and share creators may give undefined, and their
 * place then stays empty.
 */
import { nothing, render } from 'lit-html';
import { ButtonWishlistView } from '../../buttons';
import type { Product } from '../../catalogue/models/Product';
import type { BaseView } from '../../framework';
import { later } from '../../shell';
import { type ProductSectionOptions, ProductSectionView } from './ProductSectionView';
import './ProductToolsView.css';

type CreateButton = (options: { model: Product }) => BaseView | undefined;

const createCompareButton: CreateButton = later('buttons', 'NvtCompareButtonView');
const createShareButton: CreateButton = later('buttons', 'ButtonShareView');

/** Saves, compares and shares the product. On a phone the small bar of the page does. */
export class ProductToolsView extends ProductSectionView {
  private buttons: (BaseView | undefined)[];

  constructor(options: ProductSectionOptions) {
    super(options);
    const { model } = this;
    this.buttons = [
      new ButtonWishlistView({ model }),
      createCompareButton({ model }),
      createShareButton({ model }),
    ];
    // The cid serves as the name of the sub-view, so each button needs a distinct one. The buttons
    // are rendered here, and onRender only places their elements.
    for (const button of this.buttons) if (button) this.addSubView(button.cid, button.render());
  }

  addClass() {
    return 'product-tools';
  }

  onRender() {
    render(
      this.buttons.map(button => button?.el ?? nothing),
      this.el,
    );
  }
}
