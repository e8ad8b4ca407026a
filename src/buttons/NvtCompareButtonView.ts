/*
 * Draws an icon button that tells whether a product is in the shared `comparedProducts`, and
 * changes that on a tap. A tap only changes the collection; the collection's events then redraw
 * the button. So two buttons for one product stay alike, whichever of them was tapped.
 */
import { html } from 'lit-html';
import { type BaseViewOptions, context } from '#framework';
import { AccessibilityAriaLabelsValuesEnum } from '#shell';
import type { BaseProduct } from '../features/catalogue/models/BaseProduct';
import { ButtonView } from './ButtonView';
import './NvtCompareButtonView.css';

export interface NvtCompareButtonViewOptions extends BaseViewOptions<BaseProduct> {
  model: BaseProduct;
}

/** Puts a product into the comparison, or takes it out again. */
export class NvtCompareButtonView extends ButtonView<BaseProduct, NvtCompareButtonViewOptions> {
  declare model: BaseProduct;

  private comparedProducts = context.collections.comparedProducts;

  constructor(options: NvtCompareButtonViewOptions) {
    super(options);
    // `reset` is needed beside `update`, since replacing the whole list doesn't fire `update`.
    this.listenTo(this.comparedProducts, 'update reset', this.render);
  }

  addClass() {
    return 'nvt-compare-button';
  }

  onRender() {
    const isCompared = this.isCompared();
    const { COMPARE_BUTTON_SELECTED, COMPARE_BUTTON_NOT_SELECTED } =
      AccessibilityAriaLabelsValuesEnum;
    this.el.classList.toggle('button-compare-active', isCompared);
    this.el.ariaLabel = isCompared ? COMPARE_BUTTON_SELECTED : COMPARE_BUTTON_NOT_SELECTED;
    const icon = isCompared ? 'nvt-icon-compare-active' : 'nvt-icon-compare';
    this.renderTemplate(html`<i class="compare-icon-item ${icon}" aria-hidden="true"></i>`);
  }

  /** Takes another product, and shows at once whether it is compared. */
  updateModel(product?: BaseProduct) {
    if (!product) return;
    this.model = product;
    // Before the first drawing it is enough to keep the model: the drawing to come reads it.
    if (this.rendered) this.onRender();
  }

  /** The list refuses what doesn't fit in, and says why. */
  protected onTap() {
    if (this.isCompared()) this.comparedProducts.remove(this.model);
    else this.comparedProducts.add(this.model);
  }

  private isCompared() {
    // Looks up by id, so another object for the same product counts as compared too.
    return this.comparedProducts.has(this.model.id);
  }
}
