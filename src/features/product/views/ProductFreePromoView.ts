/*
 * Shows the product's `freePromoHtml` as a banner and hides itself when there is none. The address
 * that a tap opens comes from the model's `urlForFreePromoHtml`, not from the markup.
 */
import { openUrlOrAppActionUrl, readBanner, serverMarkup } from '#shell';
import { getCategoryLook } from './getCategoryLook';
import { type ProductSectionOptions, ProductSectionView } from './ProductSectionView';
import './ProductFreePromoView.css';

/** A banner for what comes with the product as a gift. A tap anywhere on it leads on. */
export class ProductFreePromoView extends ProductSectionView {
  preinitialize() {
    super.preinitialize();
    this.events = { click: 'onClickFreePromo' };
  }

  constructor(options: ProductSectionOptions) {
    super(options);
    this.debounce('onClickFreePromo');
  }

  addClass() {
    return 'product-free-promo';
  }

  onRender() {
    const { freePromoHtml } = this.model.attributes;
    // Hiding is enough when the text goes away: the old markup stays in the element until a later
    // render brings a new one.
    this.el.hidden = !freePromoHtml;
    if (freePromoHtml) this.renderTemplate(serverMarkup(freePromoHtml, readBanner));
  }

  onClickFreePromo(event: Event) {
    event.preventDefault();
    event.stopPropagation();
    const { state, model } = this;
    openUrlOrAppActionUrl(model.get('urlForFreePromoHtml'), { state, ...getCategoryLook(model) });
  }
}
