/*
 * Builds a detail page from an energy label image and two lists of documents. Whether the product
 * has any document decides the wording: the bar's title is settled once in the constructor, the
 * heading again at each render. `getContent` gives a template in every case, so the base class's
 * notice for empty pages doesn't appear here.
 */
import { html, nothing } from 'lit-html';
import { __ } from '#framework';
import type { Product } from '../../catalogue/models/Product';
import { manualRow } from './manualRow';
import { ProductDetailPage, type ProductDetailPageOptions } from './ProductDetailPage';
import './EnergyEfficiencyPage.css';

/** The energy label, large enough to read, and the documents of the product. */
export class EnergyEfficiencyPage extends ProductDetailPage {
  constructor(options: ProductDetailPageOptions) {
    super(
      options,
      hasDocuments(options.model) ? __('Scarica manuale') : __('Efficenza energetica'),
    );
  }

  addClass() {
    return 'energy-efficiency-page';
  }

  /** The label is as high as a phone. */
  get hidesTabs() {
    return true;
  }

  protected hasMiniProduct() {
    return false;
  }

  protected getContent() {
    const { model } = this;
    const { title, productFiches, manuals } = model.attributes;
    const subtitle = hasDocuments(model)
      ? __('Scarica il manuale del prodotto')
      : __("Visualizza l'efficenza energetica del prodotto");
    const label = model.energyLabelImages.getZoom()[0]?.get('url');
    return html`
      <h1>${subtitle} <b>${title}</b></h1>
      ${label ? html`<img src=${label} alt=${__('Etichetta energetica')} loading="lazy">` : nothing}
      ${manualRow(__('Scheda informativa del prodotto'), productFiches)}
      ${manualRow(__('Scarica il manuale del prodotto'), manuals)}`;
  }
}

/**
 * Stands outside the class because the constructor needs the answer for its `super` call, before
 * `this` exists. Empty lists count as none: no manuals and one fiche give true.
 */
function hasDocuments({ attributes }: Product) {
  return Boolean(attributes.manuals?.length || attributes.productFiches?.length);
}
