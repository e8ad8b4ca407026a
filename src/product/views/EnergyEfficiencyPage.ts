/*
 * Shows a product's energy label with rows for its information sheets and manuals. Whether any
 * such document exists decides both the page title and the heading. While the page is in use it
 * hides a toolbar element that belongs to the shared tabs, so each way of leaving has to bring it
 * back.
 */
import { html, nothing } from 'lit-html';
import type { Product } from '../../catalogue/models/Product';
import { __, context } from '../../framework';
import { manualRow } from './manualRow';
import { ProductDetailPage, type ProductDetailPageOptions } from './ProductDetailPage';
import './EnergyEfficiencyPage.css';

/** The energy label, large enough to read, and the documents of the product. */
export class EnergyEfficiencyPage extends ProductDetailPage {
  constructor(options: ProductDetailPageOptions) {
    // Reads the model from the options because "this" can't be used before super() has run.
    super(
      options,
      hasDocuments(options.model) ? __('Scarica manuale') : __('Efficenza energetica'),
    );
  }

  addClass() {
    return 'energy-efficiency-page';
  }

  protected hasMiniProduct() {
    return false;
  }

  onRender() {
    super.onRender();
    this.showTabs(false); // the label takes all the room
  }

  onDeactivate(options?: { closeKeyboard?: boolean }) {
    this.showTabs(true);
    super.onDeactivate(options);
  }

  /**
   * Covers a page that is destroyed without being deactivated first; showing the tabs twice does
   * no harm.
   */
  onDestroy() {
    this.showTabs(true);
    super.onDestroy();
  }

  protected getContent() {
    const { model } = this;
    const { title, productFiches, manuals } = model.attributes;
    const subtitle = hasDocuments(model)
      ? __('Scarica il manuale del prodotto')
      : __("Visualizza l'efficenza energetica del prodotto");
    // Only the first zoom image is used; without one the label is left out and the documents
    // remain.
    const label = model.energyLabelImages.getZoom()[0]?.get('url');
    return html`
      <h1>${subtitle} <b>${title}</b></h1>
      ${label ? html`<img src=${label} alt=${__('Etichetta energetica')} loading="lazy">` : nothing}
      ${manualRow(__('Scheda informativa del prodotto'), productFiches)}
      ${manualRow(__('Scarica il manuale del prodotto'), manuals)}`;
  }

  private showTabs(isShown: boolean) {
    const tabs = context.tabs.el.querySelector<HTMLElement>('.js-only-to-hide-toolbar');
    // The empty string removes the inline style, so the stylesheet decides about the display
    // again.
    if (tabs) tabs.style.display = isShown ? '' : 'none';
  }
}

function hasDocuments({ attributes }: Product) {
  return Boolean(attributes.manuals?.length || attributes.productFiches?.length);
}
