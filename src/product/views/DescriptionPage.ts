/*
 * Fills a product detail page with the description, which arrives as markup and therefore goes
 * through serverMarkup.
 */
import { html } from 'lit-html';
import { __ } from '../../framework';
import { ProductDetailPage, type ProductDetailPageOptions } from './ProductDetailPage';
import { serverMarkup } from './serverMarkup';

/** What the maker and the shop say about the product. */
export class DescriptionPage extends ProductDetailPage {
  constructor(options: ProductDetailPageOptions) {
    super(options, __('Descrizione'));
  }

  addClass() {
    return 'description-page';
  }

  /**
   * An absent or empty description gives undefined rather than an empty block.
   */
  protected getContent() {
    const { description } = this.model.attributes;
    return description
      ? html`<div class="description">${serverMarkup(description)}</div>`
      : undefined;
  }
}
